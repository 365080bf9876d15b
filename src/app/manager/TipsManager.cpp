#include "app/manager/TipsManager.h"

namespace TipsManager {
void show(const Value&, const Value&, const Value&, bool) {}
void showTips(const Value&, const Value&) {}
}  // namespace TipsManager
