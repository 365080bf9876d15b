// What is decided when a package is built.
#pragma once

namespace BuildSettings {

inline bool storeReview = false;                   // the package for a store's review; game::isTempForbidden() tells it

}  // namespace BuildSettings
