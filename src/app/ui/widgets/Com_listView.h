// A list or grid of cells, filled from a list of values:
//
//     Com_listView list(widget.get("list_pet"), pets, {.spaceX = 4}, [](Node cell, const Value& pet, int index) {
//         cell.get<Text>("txt_name").set(pet["name"]);
//     });
//     list.addSelectListener([this](Node cell, const Value& pet) { showPet(pet); }).setSelected(1);
//
// The cells are copies of the first Item of the list's layout, or of "itemModel". As many as fit stand in a row; a grid
// stands in the middle of the list. They stay when the data change, with all that was put on them, so a render function
// makes what it needs once and fills it afterwards. A number as data makes so many cells: slots, stars. It may take fewer
// parameters than it is given, and a cell by its kind: [](Com_item cell, const Value& item) { ... }.
#pragma once
#include <optional>

#include "core/callback.h"
#include "engine/scroll.h"

// A node that turns into a handle of its kind where one is asked for.
class Cell : public Node {
public:
    explicit Cell(const Node& node) : Node(node) {}
    template <class T> requires(std::derived_from<T, Node> && !std::same_as<T, Node> && !std::same_as<T, Cell>) operator T() const { return as<T>(); }
};
using CellCall = Callback<void(Cell cell, const Value& item, int index)>;

struct ListOptions {                               // in this order
    Node itemModel;                                // a widget to copy, such as Com_item::create()
    int repeatX = 0, repeatY = 0;                  // there are at least repeatX x repeatY cells; those without data are blank
    std::optional<float> spaceX, spaceY;           // between the cells of a row, and between the rows; else the gap of the layout
    bool hideTailItem = false;                     // blank cells are hidden
    bool isHideChild = false;                      // with hideFunc: their children are hidden before it is called
    bool showItemBg = false;                       // rows alternate, as in rank tables
    Callback<void(Cell cell)> hideFunc = {};       // blanks a cell; else only its ground stays
    bool delayRender = false;                      // what does not show yet is built a few cells a frame
    bool fadeIn = true;                            // when it changes in an open window
    Vec2 offset = {};                              // of each cell in its row
    std::optional<bool> scrollbar = {};
    bool clickSound = false;
    std::string titleColor = {};                   // of cells that are buttons
    std::optional<bool> isUpDown = {};             // scrolls up and down, or sideways; else as the layout says
    int jumpToRow = 0;                             // the row to show first
    Node skillModel = {};                          // a second model, kept out of sight for copySkillModel()
};

class Com_listView : public ListView {
public:
    WIDGET(Com_listView, ListView)
    // On a list that has one already, it takes the place of that one.
    Com_listView(Node list, const Value& data, ListOptions options, CellCall render, std::function<void()> finished = {});
    Com_listView(Node list, const Value& data, CellCall render) : Com_listView(list, data, {}, std::move(render)) {}

    const Com_listView& setData(const Value& data) const;
    Value getData() const;
    const Com_listView& refresh() const { return setData(getData()); }             // all cells anew
    const Com_listView& setDataNoRefresh(const Value& data) const;                 // the cells stay as they are
    const Com_listView& updateIndexData(const Value& item, int index) const;       // another element, and its cell anew

    // At most one cell is selected; a tap selects. Cells with the ground "cell", buttons that are tabs and items show it
    // by themselves. The listeners also run when the cell was selected before. -1 or 0 selects none.
    const Com_listView& addSelectListener(CellCall selected, CellCall unselected = {}) const;
    const Com_listView& setSelected(int index) const;
    const Com_listView& markSelected(int index) const;                             // without the listeners
    const Com_listView& checkSelected(Node cell, int index) const;                 // gives the cell the look that it should have
    int getSelected() const;                                                       // -1: none

    std::vector<Node> getItems() const;                                            // all cells, also blank ones
    Node getItemAtIndex(int index) const;
    Node getItemByIndex(int index) const { return getItemAtIndex(index); }
    Node getRowWightByIndex(int index) const;  // the row that holds it; the cell itself when it is alone
    int getItemNums() const;                                                       // cells with data
    Size getItemSize() const;
    Node copySkillModel() const;                                                   // for a render function to put into its cell
    Node getView() const { return *this; }

    const Com_listView& setHideFunc(Callback<void(Cell)> blank) const;
    const Com_listView& setRendererFinish(std::function<void()> finished) const;
    // Told as the view scrolls and when the cells change: whether it stands at its end, and at its start.
    const Com_listView& addScrollEndListener(std::function<void(bool)> atEnd, bool horizontal = false,
                                             std::function<void(bool)> atStart = {}) const;
    const Com_listView& jumpToIndex(int index) const;                              // until it can be seen
    const Com_listView& jumpToHorizontalIndex(int index) const { return jumpToIndex(index); }
    const Com_listView& jumpToItem(int index, Vec2 viewAnchor, Vec2 itemAnchor) const;
    const Com_listView& jumpToPercent(float share) const;                          // 0 to 1
    const Com_listView& jumpToTop() const { return jumpToPercent(0); }
    float getScrollHeight() const { return offset(); }
    const Com_listView& moveListBy(float points, float, double seconds) const;     // back to an offset of getScrollHeight()
    const Com_listView& setNoMove(bool on) const {
        setScrollable(!on);
        return *this;
    }

    void clean() const { setData({}); }
    void reset() const;                                                            // leaves an empty list node
};

using Com_listTable = Com_listView;                // the same for grids, chats and bags
