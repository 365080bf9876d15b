#include "app/scenes/scene.h"

class SceneUpdate : public Scene {
    void init(Node) override {}
};
SCENE(SceneUpdate);
