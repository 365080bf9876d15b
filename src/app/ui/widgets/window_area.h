// What the open windows take of the screen, for messages that float: beside it they cover neither a price nor a button.
#pragma once
#include <optional>
#include <string>

#include "app/manager/layers/LayerManager.h"
#include "engine/rects.h"

inline Vec2 placeOverHud(const Panel& message) {       // as its row says
    const PanelRow* row = LayerManager::getComponentByName(message.name);
    return row ? row->def.align.value_or(PanelAlign()).position() : Vec2{};
}

inline std::optional<Rect> windowArea() {
    std::optional<Rect> area;
    for (const std::string layer : {"center_layer", "top_layer", "tips_layer"})
        for (const Node& panel : LayerManager::getLayerByName(layer).layer.children()) {
            if (!panel.visible() || !LayerManager::getComponentByName(panel.name())) continue;
            if (layer == "tips_layer" && !panel.name().starts_with("Panel_prompt")) continue;  // questions stand among the messages
            const Rect box = panel.worldBox();
            area = around(area.value_or(box), box);
        }
    return area;
}

// The top of the boxes with a cross that lie over the HUD within this area; nothing where there are none.
inline std::optional<float> topOfBoxes(const Rect& area) {
    std::optional<float> top;
    for (const Node& box : LayerManager::getLayerByName("board_layer").layer.children()) {
        if (!box.visible() || !box.child("btn_close")) continue;
        const Rect place = box.worldBox();
        if (overlap(place, area)) top = std::max(top.value_or(place.y), place.y + place.h);
    }
    return top;
}
