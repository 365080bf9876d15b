// What an Image node is, for widgets that are pictures too.
#pragma once
#include "engine/scene/canvas.h"
#include "engine/scene/data.h"
#include "engine/widgets.h"

struct ImageData : NodeData {
    WIDGET_DATA(ImageData, Image, NodeData)
    void draw(Canvas& canvas, const Transform& at, Color tint) override;
    void resized() override { fixed = true; }
    void show(std::string_view wanted);

    std::string picture;
    std::string standIn;                           // drawn while the picture is missing; empty: what its name tells
    Picture found;
    bool fixed = false;                            // its size was given and stays when the picture changes
    float insets[4] = {0, 0, 0, 0};                // left, top, right, bottom
    Rect region;                                   // only this part of the picture when it has a width
    bool isTitle = false;                          // of a window
    bool turned = false;                           // the region stands turned clockwise
};
