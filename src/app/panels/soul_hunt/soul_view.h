// How a soul is shown, wherever it is.
#pragma once
#include <functional>

#include "app/myutil/effects.h"
#include "app/panels/soul_hunt/edition.h"

namespace SoulView {

// The item's icon with the effect of its quality.
void showIcon(Node image, const Value& itemId, const MyUtil::EffectOptions& effect, bool big = false);
void showPortrait(Node holder, const Value& itemId);           // large, on the ground of its quality: <SoulPortrait/>
Value valueOf(const Value& magic);                 // of an entry {attribute, value} or {attribute, lowest, highest}

Value greenButton(std::string_view text, std::function<void()> call);      // of a tip
void openTip(const SoulEdition& edition, const Value& itemId, int level, const Value& actions = {});

// <SoulFragments/>
void bindFragments(Node panel, const SoulEdition& edition);
void showFragments(Node panel, const SoulEdition& edition);

}  // namespace SoulView
