// Node trees from layout files: "uilayout/UI_x.xml" serves the names "UI_x.csb" and "uilayout/UI_x.csb".
//
// An element is a widget, its attributes are the widget's properties, its children stand in it:
//
//   <Window title="幻宠" w="960" h="560" flow="row">
//     <List name="list_view" w="260"><Item h="84"><Image name="img_head" w="64" h="64"/><Text name="txt_name"/></Item></List>
//     <Box><Node name="node_effect" w="420" h="320"/><Text name="txt_cost"/><Button name="btn_level" text="激活"/></Box>
//   </Window>
//
// ELEMENTS
//   Window     frame with a title ("txt_title"; title="x.png" is a picture, "img_title") and a cross ("btn_close"); close="no"
//              leaves the cross out, frame="tip", "panel" ... takes another surface of the skin, frame="none" no frame
//   Box        holds children and takes the room that a row leaves; picture="panel" lays a ground under them
//   Node       the same as large as its children, or as w and h: also the empty place that the code fills
//   Image      picture="img_x.png"; insets="left top right bottom" keeps borders unstretched. The surfaces of the skin
//              (skin.h lists them) are pictures too: "cell", "item.4", "icon.coin". standIn="poster" is drawn while the
//              picture is missing; "null" is nothing
//   Color      a plain area: color="#000000B4"
//   Text       text="..." ("\n" breaks the line), size="20", color, align="left|centre|right", font (a file, or "title"),
//              outline="1" or "#000000 2", underline, spacing (between lines). With w it is one line that shrinks to fit;
//              wrap="yes" breaks lines at w, or at the width of the column. In a row, a text that the code fills needs w
//   RichText   text, size, color, align, spacing; the text may hold <font color=''>, <br/>, <img/>, <a href=''>, <u>
//   Button     text, size and color of the text, picture ("button.primary", "button.danger", "tab" ...), pressed,
//              bright="no" (grey, yet takes taps); for tabs states="tab.png tab1.png", their art while others are chosen and
//              while it is chosen itself
//   CheckBox   text, selected, picture ("radio")
//   Bar        percent, picture ("bar.red", "bar.blue", "bar.green"), radial, reverse
//   Slider     percent
//   Edit       text, placeholder, size, max (characters), numeric, password, multiline (give it h)
//   Scroll     scrolls its children; horizontal, scrollbar="no", picture
//   List       scrolls items. Its first Item is the model that the code copies: the list starts empty. horizontal, gap, pad,
//              scrollbar, picture="list"
//   Table      the same for long lists, of which only the visible rows exist
//   Page       each child is a page; an Item is the model of what stands on them
//   Space      pushes its neighbours apart, or takes w and h
//   Anything else is looked for among the templates.
//
// PLACE. Children follow each other in reading order, in the middle of their parent, and sizes follow the content. So
// most windows need few sizes and no positions.
//   flow       column (default), row (default of an Item), grid (columns="4", else as many as fit) or stack (one on the
//              other; default in images, buttons, bars)
//   gap, pad   between children ("8", in a grid also "8 4"), and around them ("8", "x y" or "left top right bottom")
//   align      where the children stand when there is more room: "left", "right", "top", "bottom", "left top" ...; "spread"
//              puts the room between them. Centre is the default, left in an Item
//   w, h       points, or a share of the parent ("50%")
//   grow       its share of the room that a row or column leaves: "1". Without any, lists take it, then boxes in a row
//   at         out of the flow, at an edge or corner: "right top", "bottom", "centre"; x and y move it from there
//   x, y       out of the flow: where its lower left corner stands, y up; with anchor="0.5 0.5" where that point stands
// All of this happens once, when the file is loaded. What the code moves, hides or fills later moves nothing else, until
// Layout::arrange() is called for what holds it.
//
// EVERY ELEMENT also knows name, tag, z, anchor, scale ("0.8" or "-1 1"), rotation, opacity (0-255), color, visible,
// touch (takes taps), swallow, gray, clip and flip ("x", "y" or "xy"). Yes and no are written "yes" and "no", or 1 and 0. A color is
// "#RRGGBB", "#RRGGBBAA" or one of the skin's names: "label" and the "value" beside it, "title", "gold", "dim", "good", "bad".
//
// TEMPLATES are elements of your own, for all files from "uilayout/common.xml" and the files that it names with
// <Include file="templates/ui/maps.xml"/> (look there first), or from the head of one:
//   <Template name="Cost"><Node flow="row"><Image picture="$icon" w="28" h="28"/><Text name="txt_cost" text="$text"/></Node></Template>
//   <Cost name="lay_cost" icon="img_gmoney.png" text="0"/>
// "$x" is the attribute x of the place that uses it. All other attributes there, and children, go to the template's first
// element.
//
// An unknown element or attribute, a value that can't be read and children that don't fit are reported with file and line.
#pragma once
#include "engine/node.h"

namespace Layout {

// An empty node, and a report, when there is no such file or it does not parse.
Node load(std::string_view path);
Node parse(std::string_view xml, std::string_view path = "layout");
bool exists(std::string_view path);

// Places all that is in a node anew, after the code has hidden, shown or filled some of it: hidden elements take no room, and
// texts the room that they need. The node may be the layout itself, an element of it, or a cell of a list. The layout, a cell
// and what stands out of the flow grow or shrink with their content unless their size was given; else the size stays.
void arrange(Node node);

}  // namespace Layout
