/*
 * Shows or hides the words that belong to a list and centres them on it.
 */
#include "app/ui/widgets/empty_list.h"

#include "engine/actions.h"

void sayIfEmpty(const ScrollView& list, bool empty) {
    constexpr double kPatience = 0.3, kFade = 0.15;            // seconds; most lists are empty until their answer comes
    Node words = list.parent().child("none_of_" + list.name());
    if (!words) return;
    // Only hidden words start the fade, so repeated calls while empty don't restart it.
    if (empty && !words.visible()) words.setOpacity(0).run(act::sequence({act::delay(kPatience), act::fadeIn(kFade)}));
    words.setVisible(empty).setPosition(list.parent().toLocal(list.worldBox().centre()));
}
