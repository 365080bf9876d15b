// What the plain and the element supernatural powers share: a wheel of nine points around a tenth, two levels and two costs.
#pragma once
#include "app/ui/attributes/attribute_column.h"
#include "app/ui/panel.h"

class PowerWheelPage : public Panel {
public:
    Node init(const Value& args) override;

protected:
    static constexpr int kCentre = 10;             // the star that is the disc in the middle
    explicit PowerWheelPage(std::string layout) : layout_(std::move(layout)) {}

    virtual int level() const = 0;
    virtual Value rowAt(int level) const = 0;
    virtual AttributeLine lineOf(const Value& attribute, const Value& value) const = 0;
    virtual void showOwnParts(const Value& row) = 0;           // among them the title and the pictures of the stars
    virtual void showCost(int kind, const Value& amount, bool isMet) = 0;      // one of Const::consum...
    virtual void upgrade() = 0;

    void handleLevelChange(bool hasRisen = false);
    Text showCostLine(const char* line, const std::string& amount, bool isMet) const;      // answers the amount's text

    static std::string shareOf(const Value& row, size_t position);     // of that attribute of "magicId2", as a percentage

private:
    void showWheel(const Value& row) const;
    void showLevel(const char* column, const Value& row) const;
    void showCosts(const Value& row);

    std::string layout_;
};
