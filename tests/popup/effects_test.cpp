// Effects by name, the count of levels, and the looks that nodes take on for a while.
#include "app/manager/EffectManager.h"
#include "app/manager/ShaderManager.h"
#include "client_test.h"
#include "engine/shading.h"

// Starts effects by name, counts levels in the level-up panel and puts shader looks on a node,
// then checks what is visible as step() moves the time on. The effects and the level count run
// inside an entered game at level 50, and level changes arrive as events. The shader tests need
// just a started client and one image in the scene, whose present look is read back through
// Shading::of. Looks pile up on a node, so the order in which they are put on and taken off
// decides which one is seen.
class ScreenEffects : public ClientTest {
protected:
    ScreenEffects() { enterGame({{"lv", 50}}); }
};

TEST_F(ScreenEffects, MostNeedAWindow) {
    // No window is open yet, so this effect does not start, and neither does an unknown name. The
    // same call works below once a panel is open, while taskFinish needs none.
    EffectManager::showEffect("xianbanUp");
    EffectManager::showEffect("nothing");
    EXPECT_FALSE(EffectManager::isPlayingEffect());
    EffectManager::showEffect("taskFinish");
    EXPECT_TRUE(shown("__effect470022"));
    EXPECT_FLOAT_EQ(shown("taskFinish").worldBox().centre().y, View::centre().y + 190);
    open("Panel_sys_desc", {{"desc", "?"}});
    EffectManager::showEffect("xianbanUp");
    EXPECT_TRUE(shown("__effect470039"));
}

TEST_F(ScreenEffects, LevelsAreCountedOneByOneThenGo) {
    auto isOpen = [] { return LayerManager::isPanelOpened("Panel_level_up"); };
    // An event marked is_sub is not counted and must not bring up the panel.
    net().dispatchEvent(EVENT_LEVEL_CHANGE, {{"is_sub", true}});
    EXPECT_FALSE(isOpen());
    // Three events in the same moment must still be shown as three numbers, one after the other.
    for (int i = 0; i < 3; ++i) net().dispatchEvent(EVENT_LEVEL_CHANGE, {{"is_sub", false}});
    std::string seen;
    for (int frame = 0; frame < 60; ++frame) {
        step(0.02);
        // A number is noted when it differs from the end of what was seen, so the string grows
        // from "1" to "12" to "123" however many frames each stays. An empty text adds nothing,
        // since every string ends with it.
        if (std::string number = textOf("txt_level"); !seen.ends_with(number)) seen += number;
    }
    EXPECT_EQ(seen, "123");
    // The panel is still open, so counting goes on at 4 and its stay begins anew: it is there
    // after 1.1 seconds and gone after 1.7.
    net().dispatchEvent(EVENT_LEVEL_CHANGE, {{"is_sub", false}});           // it stays for another one
    step(1.1);
    EXPECT_EQ(textOf("txt_level"), "4");
    EXPECT_TRUE(isOpen());
    step(0.6);
    EXPECT_FALSE(isOpen());
}

class Shaders : public ClientTest {
protected:
    Shaders() {
        startClient();
        scene::root().add(node);
    }
    std::string look() {
        // The look is used as an index, so the names must keep the order of its values.
        constexpr const char* kNames[]{"plain", "ice", "grey", "outline", "colour", "mixed", "blurred", "dark"};
        auto shading = Shading::of(node);
        return shading ? kNames[shading->look] : "none";
    }
    Image node = Image::create("button");
};

TEST_F(Shaders, ComeOffInAnyOrder) {
    using namespace ShaderManager;
    unUseShader(node);
    EXPECT_EQ(look(), "none");
    useShader(kShaderManager_Type_Ice, false, node);
    useShader(kShaderManager_Type_Gray, false, node);
    // Putting on ice a second time adds no second layer: one removal by type leaves grey alone.
    useShader(kShaderManager_Type_Ice, false, node);
    unUseShaderByType(kShaderManager_Type_Ice, node);
    EXPECT_EQ(look(), "grey");
    unUseShader(node);
    EXPECT_EQ(look(), "none");
    for (ShaderType type : {kShaderManager_Type_Dark, kShaderManager_Type_Blur}) useShader(type, false, node);
    // Without a type it takes off the look put on last, here the blur, and the dark one beneath
    // shows again.
    unUseShader(node);
    EXPECT_EQ(look(), "dark");
    unUseAllShader(node);
    EXPECT_EQ(look(), "none");
}

TEST_F(Shaders, HaveNames) {
    node.setOpacity(100);
    // The name is the number of the type as text. Setting it also brings the opacity from 100 back
    // to 255, and a name that is no known type takes the look off.
    MyUtil::setSpriteShader(node, std::to_string(kShaderManager_Type_Blur));
    EXPECT_EQ(look(), "blurred");
    EXPECT_EQ(node.opacity(), 255);
    MyUtil::setSpriteShader(node, "other");
    EXPECT_EQ(look(), "none");
}

TEST_F(Shaders, OfAnAtlasShareTheirValues) {
    using namespace ShaderManager;
    // With the atlas flag both nodes use one set of values, so a texture set through one is seen
    // on the other. Without it each keeps its own.
    for (bool atlas : {true, false}) {
        Image other = Image::create("button");
        useShader(kShaderManager_Type_Ice, atlas, other);
        useShader(kShaderManager_Type_Ice, atlas, node, {"IceTexture", "Other"}, [](const std::vector<Uniform>& uniforms) {
            // A name that the shader does not have still reaches the callback, in the order asked
            // for, with the location -1.
            EXPECT_EQ(uniforms[1].location, -1);
            for (const Uniform& uniform : uniforms) setUniformTextureParam(uniform.node, uniform.location, "yellow1.png");
        });
        EXPECT_EQ(Shading::of(node)->texture, "yellow1.png");
        EXPECT_EQ(Shading::of(other)->texture == "yellow1.png", atlas);
    }
}
