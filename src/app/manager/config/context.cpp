/*
 * Keeps the program's one Context, built at the first call and handed out by reference, so a
 * connection made once is seen everywhere.
 */
#include "app/manager/config/context.h"

namespace GameConfigManager {

Context& context() {
    static Context context;
    return context;
}

}  // namespace GameConfigManager
