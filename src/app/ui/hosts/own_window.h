// For a page of 900x570 that links and NPCs also open without its host: then it gets a window of its own.
//
//     if (host.empty()) widget = inOwnWindow(widget, "UI_yaoqianshu_frame.csb");
#pragma once
#include "app/manager/layers/LayerManager.h"

// The frame's layout holds an empty node "layer" of the page's size.
inline Node inOwnWindow(Node page, std::string_view frame) {
    Node window = LayerManager::LoadWidget(frame);
    window.get("layer").add(page).setAnchor({0, 0}).setPosition(0, 0);
    return window;
}
