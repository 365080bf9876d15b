// Error messages and broadcasts.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(errorMsgs, "ErrorMsg", loader);
TABLE(gameTvMsgs, "TvMsg", lazy);

inline void loadErrorMsgCfg() { errorMsgs.loadOnce(); }
inline constexpr Row  getErrorById{errorMsgs};
inline constexpr Find getErrorByCodeId{errorMsgs, "code"};          // by the server's error code
inline Value getErrorIdByCode(const Value& code) { return getErrorByCodeId(code)["id"]; }
inline constexpr Row  getTvMsg{gameTvMsgs};

}  // namespace GameConfigManager
