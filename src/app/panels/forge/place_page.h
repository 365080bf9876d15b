// A page of the forging window on which each place of a set of equipment has a level: the places on both sides, the selected one
// in the middle, and a box that tells what the whole set gives. The level belongs to the place, not to what is worn there.
// (Places that must be activated first and show their sets beside them are those of ui/raising/place_level_page.h.)
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "app/ui/window.h"

struct SuitWording {                               // in this order
    Key heading = "strengthens_suit";              // its blanks: a tier's title, and how many places reach it
    Key title = "tips", attributes = "magicId1", values = "magicPar1";         // fields of a tier's row
};

struct PlaceSet {                                  // in this order
    const char* layout;
    const char* picture;                           // behind the page, perhaps yet to be fetched
    Key names = "qianghuaTitle";                   // the text that names the places
    std::vector<int> places = {0, 2, 5, 4, 9, 8, 1, 3, 7, 6, 10, 11};          // in the order in which a page looks through them
    SuitWording suit = {};
    bool selectsAtTouch = false;                   // already when the finger comes down
};

class PlacePage : public Panel {
public:
    explicit PlacePage(PlaceSet set) : set_(std::move(set)) {}
    Node init(const Value& args) override;

protected:
    // ---- What a page tells

    virtual Value levelAt(int place) const = 0;    // nothing: it was never raised
    virtual std::string labelOf(int place) const = 0;
    virtual Value suits() const = 0;               // the tiers of the whole set
    virtual int checkItemIndex() const = 0;        // the place to begin with
    virtual void setData() = 0;                    // draws the selected place

    // ---- What it may use

    void initPanel();                              // all anew, from the place to begin with
    void clickItem(int place);
    void showLabel(int place) const;
    // The selected place's attributes now and at the next level. Without a next row it is at the top: all of "lay_step" hides.
    struct Attributes {
        Value ids, values;
    };
    void showStep(const Attributes& now, const std::optional<Attributes>& next, const MyUtil::AttrStyle& style = {}) const;

    Node slotOf(int place) const { return widget.find("img_item_" + std::to_string(place)); }
    const std::vector<int>& places() const { return set_.places; }
    int selected() const { return selected_; }

private:
    void showSuitPanel() const;

    const PlaceSet set_;
    int selected_ = 0;
};
