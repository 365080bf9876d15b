// What a list says while it has nothing. The words stand beside it in the layout, and in its middle on the screen:
//
//     <List name="list_log"> ... </List><None of="list_log" text="还没有捐献记录"/>
//
// Com_listView and Com_TableView call this by themselves. It is for grids that are filled by a number of cells, and for lists
// that a window fills item by item.
#pragma once
#include "engine/scroll.h"

void sayIfEmpty(const ScrollView& list, bool empty);
