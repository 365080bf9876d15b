#include "app/manager/TuijianManager.h"

namespace TuijianManager {

void initData() {}
void updateTuijianState() {}
void trrigerBylV() {}

}  // namespace TuijianManager
