#include "app/myutil/map_conditions.h"

namespace MyUtil {

JoinConditions getMapJoinConditions(const Value&) { return {}; }

}  // namespace MyUtil
