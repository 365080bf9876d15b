// Pictures by name, also those that are fetched from the operator's server when they are first shown.
#pragma once
#include "core/value.h"
#include "engine/widgets.h"

namespace MyUtil {

// Loads a picture; an image takes the picture's own size unless "noSz" says otherwise. Without the file it keeps the size
// of the layout, and the skin draws a stand-in. Nothing happens without a node or a name.
Node loadTextureToVirutalSize(Node view, const Value& name, bool noSz = false);
void loadBtnTextureToVirutalSize(Node button, const Value& name, bool noSz = false);
Node loadBigTexture(Node view, const Value& name, bool noSz = false);          // a large picture below "uiimage/"
Node loadMoneyTexture(Node view, std::string_view kind);                        // "vcoin", "bcoin" or "gold"

// A path with "/" that is not on the device is fetched first; until it comes the view is hidden.
void downAndLoadTexture(Node view, const Value& path, bool noSz = false);
void downLoadTextureLeftTopAlign(Node view, const Value& path, const Value& y = {});

void showActiveLoading(Node parent, bool on);      // a turning mark while something is on its way

}  // namespace MyUtil
