/*
 * Changes the program that a node is drawn with and remembers what it replaced. A node gets a
 * Stack on first use, whose entries hold the program from before and the one put on in its place.
 * useShader adds an entry; the unUse functions take entries off and set the program that then lies
 * on top. The uniform setters write into the program that the node shows at that moment, so for an
 * atlas node a change reaches the others that share it.
 */
#include "app/manager/ShaderManager.h"

#include <algorithm>
#include <map>
#include <memory>

#include "engine/shading.h"

namespace ShaderManager {

namespace {

using Program = std::shared_ptr<Shading>;          // what the engine draws with, and its uniforms

struct TypeRow {                                   // by type
    Shading::Look look;
    std::string_view uniform, amount = {};         // the names of a colour or texture, and of a number
    float usual = 0;                               // of the number
};
// Indexed by ShaderType, so the rows must keep the order of that enum.
constexpr TypeRow kTypes[]{
    {Shading::Plain, ""},
    {Shading::Ice, "IceTexture"},
    {Shading::Gray, ""},
    {Shading::OutLine, "OutLineColor", "OutLineWidth", 2},
    {Shading::ChangeColor, "Color"},
    {Shading::MixTexture, "MixTexture", "MixShare", 0.5f},
    {Shading::Blur, "", "BlurRadius", 2},
    {Shading::Dark, "", "DarkShare", 0.55f},
};

int locationOf(ShaderType type, std::string_view name) {
    enum { Nowhere = -1, OfUniform, OfAmount };
    // Rows without a uniform hold an empty name, which an empty argument would match.
    if (name.empty()) return Nowhere;
    if (name == kTypes[type].uniform) return OfUniform;
    return name == kTypes[type].amount ? OfAmount : Nowhere;
}

Program build(ShaderType type) {
    return std::make_shared<Shading>(Shading{kTypes[type].look, Color::hex(0xFFDE78), {}, kTypes[type].usual});
}

Program programOf(ShaderType type, bool atlas) {
    // Keeps the shared programs until the client ends, with the uniform values last written to
    // them.
    static std::map<ShaderType, Program> shared;
    if (!atlas) return build(type);
    Program& program = shared[type];
    if (!program) program = build(type);
    return program;
}

struct Entry { ShaderType type; Program earlier, own; };
struct Stack { std::vector<Entry> entries; };      // it ends with its node

Program current(Node node, int location) { return location < 0 ? nullptr : Shading::of(node); }

// The fraction is cut off: 0.5 gives 127.
uint8_t channel(const Value& share) { return static_cast<uint8_t>(std::clamp(share.num(), 0.0, 1.0) * 255); }

}  // namespace

void useShader(ShaderType type, bool atlas, Node node, const std::vector<std::string>& names,
               std::function<void(const std::vector<Uniform>&)> call) {
    if (!node) return;
    Program own = programOf(type, atlas);
    Stack* stack = node.part<Stack>();
    if (!stack) stack = &node.attach<Stack>();
    // Reads the program in place before the next line replaces it.
    stack->entries.push_back({type, Shading::of(node), own});
    Shading::set(node, own);
    if (names.empty() || !call) return;
    std::vector<Uniform> uniforms;
    for (const std::string& name : names) uniforms.push_back({node, name, locationOf(type, name)});
    // Comes after the new program is set, as the setters write to whatever the node shows.
    call(uniforms);
}

void unUseShader(Node node) {
    Stack* stack = node.part<Stack>();
    if (!stack || stack->entries.empty()) return;
    Shading::set(node, stack->entries.back().earlier);
    stack->entries.pop_back();
}

void unUseShaderByType(ShaderType type, Node node) {
    Stack* stack = node.part<Stack>();
    if (!stack || stack->entries.empty()) return;
    auto& entries = stack->entries;
    Program below = entries.front().earlier;       // what lies under the entry: those that stay close the gaps
    // From the bottom up. With ice below grey, taking off ice gives grey's entry the program from
    // under the ice, and the node goes on showing grey; taking off grey ends with ice.
    for (Entry& entry : entries) {
        entry.earlier = below;
        if (entry.type != type) below = entry.own;
    }
    std::erase_if(entries, [type](const Entry& entry) { return entry.type == type; });
    Shading::set(node, below);
}

void unUseAllShader(Node node) {
    Stack* stack = node.part<Stack>();
    if (!stack || stack->entries.empty()) return;
    // The oldest entry knows what the node had before its first look.
    Shading::set(node, stack->entries.front().earlier);
    stack->entries.clear();
}

void setUniformFloatParam(Node node, int location, double value) {
    if (Program program = current(node, location)) program->amount = static_cast<float>(value);
}

void setUniformVec3Param(Node node, int location, const Value& value) {
    if (Program program = current(node, location)) program->color = {channel(value["x"]), channel(value["y"]), channel(value["z"])};
}

void setUniformTextureParam(Node node, int location, std::string_view picture) {
    if (Program program = current(node, location)) program->texture = picture;
}

}  // namespace ShaderManager

void MyUtil::setSpriteShader(Node sprite, std::string_view name) {
    if (!sprite) return;
    // Stays null when the name is not the number of a type; "2" gives the shared grey program.
    ShaderManager::Program program;
    for (int type = kShaderManager_Type_Test; type <= kShaderManager_Type_Dark; ++type)
        if (name == std::to_string(type)) program = ShaderManager::programOf(static_cast<ShaderType>(type), true);
    sprite.setOpacity(255);
    Shading::set(sprite, program);
}
