// What can be won, as large icons with their names, in lines that stand in the middle of their list.
//
//     <Prizes name="list"/>                       showPrizes(widget.get("list"), row["rewardPar"]);
#pragma once
#include "engine/node.h"

// The items in any form of MyUtil::itemsOf. The list keeps its size and scrolls what does not fit.
void showPrizes(Node list, const Value& items);
// So many in a line. The list takes the size of its lines, or hides; the lists of its parent stand one above the other in its middle.
void showPrizeLines(Node list, const Value& items, int perLine);
