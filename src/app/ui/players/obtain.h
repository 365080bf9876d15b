// How a new companion arrives: a bar fills, and then a pop-up shows it. The layouts are an <ObtainBar/> and an <ObtainPopup/>.
#pragma once
#include "app/ui/panel.h"

class ObtainBar : public Panel {
public:
    explicit ObtainBar(std::string layout) : layout_(std::move(layout)) {}
    Node init(const Value& args) override;

protected:
    ProgressBar bar_;

private:
    std::string layout_;
};

class ObtainPopup : public Panel {
public:
    explicit ObtainPopup(std::string layout) : layout_(std::move(layout)) {}
    Node init(const Value& args) override;
    void onUpdate(const Value& args) override;     // a further arrival takes the place of the one that shows

protected:
    virtual void show(Node stage, const Value& args) = 0;      // on the empty "effect_pet"

private:
    std::string layout_;
};
