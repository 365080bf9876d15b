// Short effects that mark an outcome, by name, and what shows that the player rose by a level.
//
//     EffectManager::showEffect("xianbanUp");     // over the open windows; the names stand in EffectManager.cpp
#pragma once
#include <cstdint>
#include <string_view>

#include "app/myutil/effects.h"

namespace EffectManager {

void init();
void dispose();

void showEffect(std::string_view name);
bool isPlayingEffect();

// The same effects on a widget, and four in the colours of qualities: 0x00FF00, 0xD271FF, 0xFFA500 and 0xFF0000.
Image showBinEffect(Node widget, std::string_view name, std::optional<MyUtil::EffectOptions> options = {}, std::function<void()> ended = {});
Image showColorEffect(Node widget, uint32_t color, const MyUtil::EffectOptions& options = {}, std::function<void()> ended = {});
uint32_t getColorCode(std::string_view kind);      // "green", "purple", "orange" or "red"; else white
void removeBinEffectFrom(Node widget);

}  // namespace EffectManager
