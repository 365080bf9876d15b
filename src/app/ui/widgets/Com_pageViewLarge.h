// A list that is shown page by page, for rank boards. On a Page of the layout, whose first Item is the cell to copy.
#pragma once
#include "app/ui/widgets/Com_listView.h"

class Com_pageViewLarge : public PageView {
public:
    WIDGET(Com_pageViewLarge, PageView)
    // Of the options count itemModel, repeatX x repeatY (the cells of a page), spaceX, spaceY, hideTailItem, showItemBg and hideFunc.
    Com_pageViewLarge(Node view, const Value& data, ListOptions options, CellCall render);

    const Com_pageViewLarge& setData(const Value& data) const;
    const Com_pageViewLarge& addSelectListener(CellCall selected) const;
    const Com_pageViewLarge& setSelected(int index) const;
    const Com_pageViewLarge& addHideFunc(Callback<void(Cell)> blank) const;
};
