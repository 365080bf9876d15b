#include "app/manager/TuijianManager.h"

namespace TuijianManager {

void initData() {}
void trrigerBylV() {}

}  // namespace TuijianManager
