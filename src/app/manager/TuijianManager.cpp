#include "app/manager/TuijianManager.h"

namespace TuijianManager {

void initData() {}

}  // namespace TuijianManager
