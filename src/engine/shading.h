// Other ways to draw a node's own picture or text: frozen, outlined, blurred ... Its children stay as they are.
#pragma once
#include <memory>
#include <string>

#include "engine/node.h"

struct Shading {
    enum Look : uint8_t { Plain, Ice, Gray, OutLine, ChangeColor, MixTexture, Blur, Dark };
    Look look = Plain;
    Color color;                                   // of an outline, or the new colour
    std::string texture;                           // a picture that the ice shows, or that is mixed in
    float amount = 0;                              // pixels of an outline or blur; the share of darkness or of the mixed picture
    friend bool operator==(const Shading&, const Shading&) = default;

    static std::shared_ptr<Shading> of(Node node);             // null: as it is
    static void set(Node node, std::shared_ptr<Shading> shading);          // several nodes may share one
};
