// What plain and element demon subduing share: the artefact with its stars, the present and the next level, and the price.
#pragma once
#include "app/ui/attributes/attribute_column.h"
#include "app/ui/panel.h"

class SubduingPage : public Panel {
public:
    Node init(const Value& args) override;

protected:
    SubduingPage(std::string layout, std::string help) : layout_(std::move(layout)), help_(std::move(help)) {}

    virtual int level() const = 0;
    virtual Value rowAt(int level) const = 0;
    virtual AttributeLine lineOf(const Value& attribute, const Value& value) const = 0;
    virtual std::string standIn() const = 0;       // for the artefact's effect
    virtual bool isOpen() const { return true; }   // else it waits to be activated
    virtual void showOwnParts(const Value& row) = 0;
    virtual void handleLevelUPClicked() = 0;

    // "celebrates": a rise by one stage since the last drawing has its effect.
    void handleLevelChange(bool celebrates = false);

private:
    void showArtefact(const Value& row);
    void showLevel(const char* column, const char* ratioLine, const Value& row) const;
    void showCost(const Value& row) const;

    std::string layout_, help_;
    std::string artefact_;                         // the effect and the stand-in that show
    int stage_ = 0;
};
