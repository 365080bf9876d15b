// What cannot be used yet is grey, and can always be undone.
#pragma once
#include <optional>

#include "app/const/Const.h"
#include "app/ui/widgets/UIRichText.h"

namespace MyUtil {

// Any widget, with all that is in it. A text or rich text keeps its look from before.
void setGray(Node widget, bool gray);
void setAllGray(Node widget, bool gray);           // its direct children
void setGray2(Node node, std::optional<bool> gray);            // any kind, with all that is in it
void setSpriteGray(Node sprite, std::optional<bool> gray, int opacity = 100);
void setTxtGray(Text text, bool gray);
void setRichTxtGray(UIRichText text, bool gray);   // back again, it shows the text that it had when it turned grey

void setButtonEnable(Node button, bool enabled);   // off: grey, and takes no taps

Text checkTextColor(Text text, bool condition);   // a soft green or red; the bright ones are metTint() in myutil/colored.h

}  // namespace MyUtil
