#include "app/manager/FunManager.h"

namespace FunManager {

bool checkIsOpen(const std::string&, const Value&) { return true; }
bool canOpenPanel(const std::string& panel) { return panel == "Panel_hd_sclb_base"; }

}  // namespace FunManager
