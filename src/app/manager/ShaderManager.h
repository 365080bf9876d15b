// Looks that a picture or text takes on for a while: frozen, grey, outlined ... They stack: taking one off brings back what
// lay under it, in whatever order they go.
//
//     ShaderManager::useShader(kShaderManager_Type_Ice, true, sprite, {"IceTexture"}, [](const auto& uniforms) {
//         ShaderManager::setUniformTextureParam(uniforms[0].node, uniforms[0].location, "shaderMaterial/yellow1.png");
//     });
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/node.h"

enum ShaderType {
    kShaderManager_Type_Test,
    kShaderManager_Type_Ice,
    kShaderManager_Type_Gray,
    kShaderManager_Type_OutLine,
    kShaderManager_Type_ChangeColor,
    kShaderManager_Type_MixTexture,
    kShaderManager_Type_Blur,
    kShaderManager_Type_Dark
};

namespace ShaderManager {

// Nodes of an atlas share one program of each type, and with it the values of its uniforms. A location is -1 for a name that
// the program does not have.
struct Uniform { Node node; std::string key; int location; };
void useShader(ShaderType type, bool atlas, Node node, const std::vector<std::string>& names = {},
               std::function<void(const std::vector<Uniform>&)> call = {});
void unUseShader(Node node);                       // the last one
void unUseShaderByType(ShaderType type, Node node);
void unUseAllShader(Node node);

// Of the program that the node shows now.
void setUniformFloatParam(Node node, int location, double value);
inline constexpr auto setUniformIntParam = setUniformFloatParam;
void setUniformVec3Param(Node node, int location, const Value& value);         // a colour {x, y, z}, each from 0 to 1
inline constexpr auto setUniformVec2Param = setUniformVec3Param, setUniformVec4Param = setUniformVec3Param;
void setUniformTextureParam(Node node, int location, std::string_view picture);

}  // namespace ShaderManager

namespace MyUtil {

// Opaque, and drawn by the program that atlases share under this name: a type's number. Without one it looks as it is. This
// lies outside the stack.
void setSpriteShader(Node sprite, std::string_view name);

}  // namespace MyUtil
