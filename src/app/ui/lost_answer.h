// Said in the init of a window that stands alone, this closes it when the line is back and has taken the answer to its ask(). It is for
// those that would go on offering what is paid by then, or name the price before: only the answer tells what the next purchase costs.
// The others stay open, and the window of a page closes by itself.
//
//     closeIfUnanswered(*this);                  // each draw costs more than the last
#pragma once

class Panel;

void closeIfUnanswered(const Panel& window);
