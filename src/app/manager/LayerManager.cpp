#include "app/manager/LayerManager.h"

namespace LayerManager {

static Value openPanels = Record{};                // name -> arguments

void open(std::string_view panel, const Value& args) { openPanels.set(panel, args ? args : Record{}); }
void close(std::string_view panel) { openPanels.remove(panel); }
bool isPanelOpened(std::string_view panel) { return openPanels.has(panel); }

}  // namespace LayerManager
