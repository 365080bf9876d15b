// One screen of the client from edge to edge: the steps of the login, and the game itself.
//
//     class SceneWaiting : public Scene { void init(Node root) override { ... } };
//     SCENE(SceneWaiting);
//
// GAMEAPP::enterScene shows scenes by name. A scene lives as long as its root node.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/node.h"

class Scene {
public:
    virtual ~Scene() = default;
    virtual void init(Node root) = 0;              // builds it below the root of the screen

    // What whoever enters a scene may say right after. The scene reads it when it is built, before the next frame.
    void setAutoLogin(bool on) { autoLogin = on; }
    void setAutoEnter(bool on, std::string_view roleId = {}) {
        autoEnter = on;
        autoRole = roleId;
    }

protected:
    bool autoLogin = true;                         // SceneWaiting: start the SDK's login without being asked
    bool autoEnter = false;                        // SceneSelectServer: go on with the last server
    std::string autoRole;                          // and with this character
};

namespace Scenes {
using Maker = std::shared_ptr<Scene> (*)();
std::shared_ptr<Scene> create(std::string_view name);   // null for an unknown one
struct Entry { Entry(const char* name, Maker maker); };
}

#define SCENE(Class) static const Scenes::Entry scene_##Class(#Class, []() -> std::shared_ptr<Scene> { return std::make_shared<Class>(); })
