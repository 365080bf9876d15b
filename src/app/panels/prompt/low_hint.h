// A hint that slides up over the game and that the player can silence until the next login.
#pragma once
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "engine/actions.h"

class LowHint : public Panel {
public:
    explicit LowHint(const char* layout, int type) : layout_(layout), type_(type) {}

    Node init(const Value&) override {
        widget = LayerManager::LoadWidget(layout_);
        widget.get<CheckBox>("check_box").onChange([type = type_](bool on) {
            on ? PromptManager::addNoPrompt(type) : PromptManager::delNoPrompt(type);
        });
        Panel::on(EVENT_MAP_ENTER, [this] { close(); });         // the enemy was there
        return widget;
    }

    void onOpen(const Value&) override {
        constexpr float kRise = 300;
        widget.setY(widget.y() - kRise);
        widget.run(act::moveBy(0.5, {0, kRise}));
    }

    static PanelAlign place() { return {{0.5f, 0}, {0.5f, 0}, {0, 180}}; }

private:
    const char* layout_;
    int type_;
};
