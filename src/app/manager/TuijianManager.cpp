#include "app/manager/TuijianManager.h"

namespace TuijianManager {

void initData() {}
void updateTuijianState() {}
void forceRefresh() {}
void trrigerBylV() {}

}  // namespace TuijianManager
