// Places the children of layout elements: sizes grow from the content upwards, places are given from the parent down.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/node.h"

namespace flow {

enum class Way { Column, Row, Grid, Stack, Own };  // Own: a list places its items itself, they only get their sizes
enum class Side { Start, Middle, End, Spread };    // left or top, centre, right or bottom

struct Length {                                    // points, or a share of the parent's room
    float points = -1, share = -1;
    bool given() const { return points >= 0 || share >= 0; }
};

struct Part {
    Node node;
    Length w, h;
    bool item = false;                             // may be the model of a list
    bool hugs = false;                             // its size follows its children, else it has one of its own
    float line = 0;                                // of a text: one that is still empty has room for a line
    Size size;                                     // found by measure(), settled by place()

    // Its place in the parent.
    enum Where { Flow, Point, Edge } where = Flow; // in the flow, by x and y, or at an edge
    Vec2 offset;
    bool anchored = false;                         // x and y tell where the anchor stands, not the corner
    Side edgeX = Side::Middle, edgeY = Side::Middle;
    bool outside = false;                          // the edge is that of the parent, not of its padded room
    float grow = 0;
    enum Fill { No, Spare, First };                // takes what is left in a row or column: when nobody else does, or before such
    Fill fillX = No, fillY = No;
    bool stretches = false;                        // as deep as the row or column

    // Its children.
    Way way = Way::Column;
    Vec2 gap;
    float left = 0, top = 0, right = 0, bottom = 0;
    Side alignX = Side::Middle, alignY = Side::Middle;
    int columns = 0;
    bool scrolls = false, horizontal = false;      // there is room for more than it shows
    std::vector<Part> children;

    std::function<void(const Node&, float width)> wrap;        // a text that breaks its lines at the width it gets
    std::function<void(const Node&, Side)> lean;   // a text that begins, ends or has its middle where it stands
    std::function<void(const Node&, Size)> inner;  // tells a scroll view what its children take
    std::function<std::string()> source;           // for reports while the file is there: its name and the line

    // For arrange()
    int number = 0;                                // in the order of the file
    Size natural;                                  // of a part without children, before it was placed
    bool placed = false, hidden = false;           // hidden ones take no room
    bool listWide = false, listHigh = false;       // it is an item as wide, or as high, as its list
};

void measure(Part& part, float width = -1);        // width: what the parent has for it, when that is known
void place(Part& part, Size size);
bool arrange(Part& root, const Node& node);        // what is in the node anew, after changes; false when it is none of the parts

}  // namespace flow
