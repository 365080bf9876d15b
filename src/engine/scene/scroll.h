// What scrolling views are: a clipped area with one node inside that holds the children and moves.
#pragma once
#include "engine/scene/data.h"
#include "engine/scroll.h"

struct ScrollData : NodeData {
    WIDGET_DATA(ScrollData, ScrollView, NodeData)
    ScrollData() { anchor = {0, 0}, clip = touchable = true; }
    ScrollData(const ScrollData& other)
        : NodeData(other),
          ground(other.ground),
          innerWanted(other.innerWanted),
          horizontal(other.horizontal),
          scrollable(other.scrollable),
          scrollbar(other.scrollbar),
          offset(other.offset) {}

    NodeData& addTarget() override { return inner && !addsBeside ? *inner : *this; }
    void childAdded(NodeData& child) override { (inner ? model : inner) = &child; }
    void childGone(NodeData& child) override;
    void settle() override;
    void resized() override { setInner(innerWanted); }
    bool takeOver(const Touch& touch) override;
    void touched(const Touch& touch) override;
    bool wheel(float notches) override;
    void frame(double seconds) override;
    void draw(Canvas& canvas, const Transform& at, Color tint) override;
    void drawOver(Canvas& canvas, const Transform& at, Color tint) override;
    struct Rest { float at; double seconds; };
    virtual Rest rest(float wanted, double /*speed*/) { return {wanted, 1.25}; }   // where and when a throw ends that would end here

    float length() const { return horizontal ? size.w : size.h; }
    float range() const;                           // the largest offset
    void setInner(Size wanted);                    // it is never smaller than the view
    void moveTo(float points);
    void glideTo(float points, double seconds);
    void stop();

    NodeData *inner = nullptr, *model = nullptr;   // its own children; the model is hidden
    std::string ground;                            // a picture behind it
    Size innerWanted;
    bool horizontal = false, scrollable = true, scrollbar = true, addsBeside = false;
    float offset = 0, told = 0;                    // from the top or the left end; as it was at the last event
    Handler<> onScroll;

private:
    void follow(const Touch& touch);               // from this point on
    void drag(const Touch& touch);
    void letGo(const Touch& touch);
    float along(const Touch& touch) const;         // grows as the finger pushes the content on
    void placeInner();
    void tell();

    bool dragging = false;
    float finger = 0, moved = 0;                   // moved: since fingerTime
    double fingerTime = 0, speed = 0;              // points a second
    double glideSeconds = 0, glided = 0;           // of a movement to a place, and those that are over
    float glideFrom = 0, glideEnd = 0;
    double bright = 0;                             // seconds that the scroll bar still stands out
};

namespace scene {
// A scrolling widget with its inner node.
template <class Widget> Widget makeScroll(std::unique_ptr<ScrollData> data, Size size, bool horizontal) {
    data->size = size;
    data->horizontal = horizontal;
    ScrollData& view = *data;
    Node node = adopt(std::move(data));
    node.add(Node::create("inner"));
    view.setInner({});
    return Widget(node.id());
}
}  // namespace scene
