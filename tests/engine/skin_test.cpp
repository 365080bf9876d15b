/*
 * Draws pictures and compares their pixels, and checks which drawing an item's name leads to. draw
 * renders a frame, saves it and loads it back into picture, which bright and differences then
 * read. Pixels therefore show the state at the last draw, and a change to the scene needs another
 * one. The scene is 750 high with y upwards while the picture counts y downwards, so a node 100
 * high at y 0 fills rows 650 to 749.
 */
#include "engine/skin.h"

#include <SDL_image.h>

#include <sstream>

#include "engine/files.h"
#include "engine/layout.h"
#include "engine/scene/item_drawings.h"
#include "engine/scene_fixture.h"

class SkinTest : public SceneTest {
protected:
    void draw() {
        View::frame();
        std::string path = testing::TempDir() + "skin.png";
        ASSERT_TRUE(View::savePicture(path));
        // The picture of the previous draw is freed first; SDL accepts null here, as on the first
        // call.
        SDL_FreeSurface(picture);
        picture = IMG_Load(path.c_str());
        ASSERT_TRUE(picture);
    }
    void TearDown() override {
        SDL_FreeSurface(picture);
        SceneTest::TearDown();
    }
    int bright(int x, int y) {                     // sum of red, green and blue; y down
        // Rows are stepped by pitch, which may be larger than width times pixel size. The sum of
        // three bytes runs from 0 to 765.
        auto* pixel = static_cast<uint8_t*>(picture->pixels) + y * picture->pitch + x * picture->format->BytesPerPixel;
        return pixel[0] + pixel[1] + pixel[2];
    }
    // How many pixels of an area differ clearly from those of another.
    int differences(int x, int otherX, int y, int w, int h, bool mirrored = false) {
        // A pixel counts when the two sums are more than 12 apart. With mirrored the second area
        // is read from right to left, so an area compared with itself must be symmetrical.
        int count = 0;
        for (int row = y; row < y + h; ++row)
            for (int i = 0; i < w; ++i) count += std::abs(bright(x + i, row) - bright(otherX + (mirrored ? w - 1 - i : i), row)) > 12;
        return count;
    }
    SDL_Surface* picture = nullptr;
};

// Wide surfaces are put together from pieces; no seam, gap or wrong end may show at any width.
TEST_F(SkinTest, SurfacesAreWholeAtEveryWidth) {
    for (float width : {12.f, 30.f, 75.f, 276.f, 277.f, 600.f, 1031.f}) {
        Node button = root.add(Image::create("button"));
        // From y 700 to 740 means picture rows 10 to 49, so row 30 runs through the middle.
        button.setSize({width, 40}).setAnchor({0, 0}).setPosition(10, 700);
        draw();
        int w = static_cast<int>(width);
        // Equal halves rule out a wrong end, a bright middle rules out a gap, and a black pixel
        // just past the edge shows that nothing sticks out.
        EXPECT_EQ(differences(10, 10, 10, w, 40, true), 0) << width;
        EXPECT_GT(bright(10 + w / 2, 30), 100) << width;
        EXPECT_EQ(bright(10 + w, 30), 0) << width;
        button.remove();
    }
}

// Art that carries words is replaced by something that says them; icons show what the game knows of them.
TEST_F(SkinTest, AShadeLiesBehindItsDialogsFrameAndOtherChildrenBeforeIt) {
    Node dialog = root.add(Image::create("button")).setSize({100, 40}).setAnchor({0, 0}).setPosition(10, 700);
    Node cover = dialog.add(ColorLayer::create(Color::hex(0), {100, 40})).setAnchor({0, 0});
    // Both values are below 0, yet only the cover at -101 goes behind the dialog's own frame. At
    // -1 it still hides the frame with black.
    for (auto [z, hidesFrame] : {std::pair{-101, false}, {-1, true}}) {
        cover.setZ(z);
        draw();
        EXPECT_EQ(bright(60, 30) == 0, hidesFrame) << z;
    }
}

TEST_F(SkinTest, StandInsSayWhatTheirPictureSays) {
    Skin::explainPictures([](std::string_view name) { return name == "U7.png" ? Skin::Meaning{"剑", 0} : Skin::Meaning{}; });
    float x = 0;
    for (const char* name : {"btn_jihuo.png", "btn_zzz.png", "U7.png", "U8.png"}) {
        root.add(Image::create(name)).setSize({100, 100}).setAnchor({0, 0}).setPosition(x, 0);
        x += 100;
    }
    draw();
    // The explainer is set for the whole skin, not for this test, and would otherwise answer in
    // later ones.
    Skin::explainPictures(nullptr);
    EXPECT_GT(differences(0, 100, 650, 100, 100), 200);
    EXPECT_GT(differences(200, 300, 650, 100, 100), 200);
}

TEST_F(SkinTest, AnEmblemsNameIsLeftOutWhereItWouldBeUnreadable) {
    float x = 0;
    for (const char* name : {"emblem:red sword 攻击", "emblem:red sword -"}) {
        root.add(Image::create(name)).setSize({100, 100}).setAnchor({0, 0}).setPosition(x, 0);
        x += 100;
    }
    draw();
    EXPECT_GT(differences(0, 100, 650, 100, 100), 200);
    // Half of 1134 by 750, so each emblem shrinks to 50 pixels and begins at row 325. Without
    // their names the two look the same.
    View::resize({567, 375});
    draw();
    EXPECT_EQ(differences(0, 50, 325, 50, 50), 0);
}

TEST(ItemDrawings, AnItemIsDrawnAsWhatItsNameEndsIn) {
    struct Case { const char *name, *surface, *character; };
    // Grades, levels and bracketed additions do not count as the ending: 飞升项链·三阶 is drawn as a
    // necklace. An amount in front becomes the character, as 100万 does. The last case ends in the
    // first byte of an unfinished UTF-8 character, which must be dropped.
    const Case cases[] = {
        {"永恒战甲", "glyph.armour", ""},
        {"永恒肩甲", "glyph.pauldron", ""},                    // the longer ending
        {"飞升项链·三阶", "glyph.necklace", ""},
        {"武器开天石", "glyph.stone", "武"},
        {"玄兵精华(小)", "glyph.drop", "玄"},
        {"100万元宝（绑定）", "icon.ingot", "100万"},
        {"元宝", "icon.ingot", ""},
        {"600级等级丹", "glyph.pill", "等"},
        {"绿色元素宝石10级", "glyph.gem", "绿"},
        {"5级", "", "级"},
        {"称号·富甲天下", "glyph.medal", "富"},
        {"生肖·鼠·一阶", "glyph.frame_disc", "鼠"},
        {"元神·阴玄·二阶", "glyph.frame_moon", "玄"},
        {"白骨夫人·卓越", "glyph.frame_card", "白"},
        {"猛攻之魂·卓越", "glyph.ghost", "猛"},                 // a grade, but no card
        {"初级开光石", "glyph.stone", "开"},
        {"天枢符文·力", "glyph.rune", "枢力"},
        {"火灵十阶+", "glyph.flame", "火"},
        {"十阶", "", "十"},
        {"", "", ""},
        {"·\xE7", "", "·"},
    };
    for (const Case& item : cases) {
        const ItemDrawing drawn = ItemDrawing::of(item.name);
        EXPECT_EQ(drawn.surface, item.surface) << item.name;
        EXPECT_EQ(drawn.character, item.character) << item.name;
    }
}

TEST(ItemDrawings, EveryDrawingOfTheListExists) {
    // The two files are joined as they are, so the first must end in a line break, or the first
    // skill would hang on the last item's line.
    std::istringstream list(Files::read("res/items.txt").value() + Files::read("res/skills.txt").value());
    for (std::string line; std::getline(list, line);) {
        // The drawing is the first word, or the whole line when there is no space. Names of at
        // most one byte are skipped.
        const std::string drawing = line.substr(0, line.find(' '));
        if (drawing.size() > 1) EXPECT_TRUE(Skin::has(drawing) || Skin::has("glyph." + drawing)) << drawing;
    }
}

TEST_F(SkinTest, ALayoutMayNameTheStandInOfAPicture) {
    Node row = root.add(Layout::parse(R"(<Node flow="row" gap="0">
        <Image picture="banner" w="300" h="100"/><Image name="kept" standIn="banner" w="300" h="100"/>
        <Image name="unseen" standIn="null" w="300" h="100"/></Node>)"));
    row.setAnchor({0, 0}).setPosition(0, 0);
    // Neither picture exists. "kept" must then look exactly like the banner beside it at x 0, and
    // "unseen", which covers x 600 to 900, must stay black.
    for (const char* name : {"kept", "unseen"}) row.get<Image>(name).load("imgbg/missing.jpg");
    draw();
    EXPECT_GT(bright(150, 700), 60);
    EXPECT_EQ(differences(0, 300, 650, 300, 100), 0);
    EXPECT_EQ(bright(750, 700), 0);
}
