#include "app/myutil/flights.h"

namespace MyUtil {

void runRMBAction(const Value&) {}

}  // namespace MyUtil
