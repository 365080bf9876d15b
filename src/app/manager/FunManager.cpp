/*
 * Answers as if each system were open: both checks return true, the triggers do nothing and a
 * system's row comes back as an empty value.
 */
#include "app/manager/FunManager.h"

namespace FunManager {

void initData() {}
bool isOpenById(const Value&) { return true; }
bool checkIsOpen(const std::string&, const Value&, bool) { return true; }
// LayerManager::open asks this only after checkIsOpen has refused.
bool canOpenPanel(const std::string& panel) { return panel == "Panel_hd_sclb_base"; }
void triggerByTask(const Value&, int) {}
void triggerByLv(int) {}
void triggerByFamilyLv(int) {}
void triggerByYuanSu() {}
void triggerByOpenDay() {}
void showNewOpenSys() {}
void sysClose(const Value&) {}
void triggerByActivity(const Value&) {}
void triggerBySpecial() {}
void triggerByHuaShen() {}
void triggerByHuaYu() {}
void openAllSystem() {}
void forceOpen(const Value&) {}
void openKflsSys() {}
Value getOpenByDataId(const Value&) { return {}; }

}  // namespace FunManager
