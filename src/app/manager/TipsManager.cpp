#include "app/manager/TipsManager.h"

namespace TipsManager {
void show(const Value&, const Value&, const Value&, bool) {}
}  // namespace TipsManager
