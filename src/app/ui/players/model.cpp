/*
 * Shows an effect on a stage and puts a still picture in where the effect's art is missing.
 * hasArt() decides this at the moment of each call, so art that arrives later shows up only with
 * the next call. The grade text and the button's shine stand on their own.
 */
#include "app/ui/players/model.h"

#include <algorithm>

#include "app/myutil/numbers.h"
#include "app/myutil/textures.h"
#include "app/util.h"
#include "native/art/sheets.h"

bool hasArt(const Value& effect) { return CCCacheManager::has("effect/" + effect.str() + ".png"); }

void showModel(Node place, const Value& effect, const std::string& standIn, const MyUtil::EffectOptions& options, float largest) {
    place.removeChildren();
    MyUtil::showBinEffect(effect, place, options);
    if (hasArt(effect)) return;
    // The largest square that fits: a place of 300 x 340 with a limit of 190 gives 190, and one of
    // 120 x 340 gives 120.
    const float side = std::min({place.width(), place.height(), largest});
    Node picture = place.add(Image::create().setSize({side, side}), 1, "img_art");
    MyUtil::loadTextureToVirutalSize(picture, standIn).setPosition(place.width() / 2, place.height() / 2);
}

void showStandIn(Node figure, const Value& effect, const std::string& picture) {
    constexpr float kSide = 104, kInset = 30, kHeight = 70;
    // Removed even when the new effect has art, or the picture of the former one would stay.
    figure.removeChild("img_art");
    if (!hasArt(effect))
        figure.add(Image::create(picture), 1, "img_art").setSize({kSide, kSide}).setPosition(figure.width() - kInset, kHeight);
}

std::string uprightGrade(int grade, const char* unit) {
    std::string text = MyUtil::getDengJiePath(grade, {.grade = unit, .ten = "十", .hundred = "百"});
    int digit = 0;
    // No numeral contains an ASCII digit, so a later round cannot touch what an earlier one wrote.
    for (const char* numeral : {"一", "二", "三", "四", "五", "六", "七", "八", "九"})
        util::replaceAll(text, std::to_string(++digit), numeral);
    return text;
}

void showAffordable(Node button, bool affordable, float scale) {
    constexpr int kShine = 470017;
    // Removing first keeps repeated calls from stacking shines and clears the shine when the price
    // is no longer held.
    MyUtil::removeBinEffectFrom(button);
    if (affordable) MyUtil::showBinEffect(kShine, button, {.scale = scale});
}
