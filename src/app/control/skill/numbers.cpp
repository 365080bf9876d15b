// The numbers that float from those who are struck. A letter before a number is a word of its font: "b-380" reads "暴击-380".
#include <cmath>

#include "app/const/Const.h"
#include "app/control/skill/parts.h"
#include "app/server_days.h"
#include "app/ui/art/number_font.h"
#include "core/random.h"
#include "engine/actions.h"
#include "native/world/avatars.h"

using namespace Const;

namespace SkillControl {

namespace {

// Shows what a blow did as numbers that rise from the figure and remove themselves. showNumbers
// goes through the parts of a hit and gives them to a Volley, which spaces them in time and picks
// the look by whose side is struck. The plain part goes through plainLook instead. Both ways end
// in one of two animations, which get their label from placeNumber. The height of each label
// depends on the one placed before it, and the special ones swing left and right by turns through
// parts.
constexpr char kOwnLoss[] = "uifont/diaoxue.fnt", kPlain[] = "uifont/shanghai.fnt", kPet[] = "uifont/pet.fnt";
constexpr char kCritical[] = "uifont/baoji.fnt", kDeadly[] = "uifont/zhimingyiji.fnt", kSuppressed[] = "uifont/yazhi.fnt";
constexpr char kNoHarm[] = "uifont/teshu.fnt", kNoElementHarm[] = "uifont/yuansuTeShu.fnt";
constexpr char kEnchant[] = "uifont/fumo.fnt", kRebirth[] = "uifont/zhuanshiFont.fnt";
constexpr char kGreen[] = "uifont/yuansuFontLv.fnt", kRed[] = "uifont/yuansuFontHong.fnt";
constexpr char kCyan[] = "uifont/yuansuFontQing.fnt", kPurple[] = "uifont/yuansuFontZi.fnt";

float between(int low, int high) { return static_cast<float>(randomInt(low, high)); }

// Numbers that come together, as the player's and his pet's, or those of two who stand side by side, start one above the other, so
// far apart that they stay so however high each jumps.
float lineFor(Vec2 place) {
    constexpr double kTogether = 250;              // ms
    constexpr int kLines = 3;
    constexpr float kLine = 56;
    constexpr Size kBeside{110, 60};
    // Kept between calls and shared by all figures. A new number is compared with the one just
    // before it, not with earlier ones.
    static struct {
        Vec2 place;
        double at = 0;
        int line = 0;
    } last;
    const double now = game::getTime();
    const Vec2 away = place - last.place;
    const bool together = std::abs(away.x) < kBeside.w && std::abs(away.y) < kBeside.h && std::abs(now - last.at) < kTogether;
    // Four numbers in one place within the time start at heights 0, 56, 112 and 0 again.
    last = {place, now, together ? (last.line + 1) % kLines : 0};
    return static_cast<float>(last.line) * kLine;
}

// Over the figure and all around it, still unseen.
Node placeNumber(const Avatar& avatar, std::string_view font, const std::string& text) {
    constexpr int kOverAll = 10000;
    constexpr float kHeight = 150, kOverName = 36;
    Node sprite = avatar.getSprite();
    // A figure that is not in the scene has no parent to hold the label; callers get an empty node
    // and must test it.
    if (!sprite.parent()) return {};
    // Hung beside the figure and not on it, so the number does not follow when the figure walks
    // on.
    Node label = sprite.parent().add(NumberFont::create(font, text), sprite.z() + kOverAll, "damage").setDrawnOver(NetCC::view());
    float height = label.kind() == Text::kKind ? avatar.getCurHeight() + kOverName : kHeight;      // painted figures are smaller
    // The scale of 0 hides the label until its actions begin. lineFor moves on with each call and
    // so must be asked once for each label.
    return label.setPosition(sprite.position() + Vec2{TILE_CENTER_WIDTH, height + lineFor(sprite.position()) + between(0, 20)}).setScale(0);
}

// The numbers of one blow, each a moment after the one before.
class Volley {
public:
    Volley(const Avatar& avatar, Sides sides) : avatar_(avatar), sides_(sides) {}

    // True when it showed in its own font: the main role's losses all look alike.
    bool special(double amount, const char* font, const char* letter) {
        if (amount <= 0) return false;
        if (sides_.ownTarget) ownLoss(amount);
        else handle_notify_injury_special(avatar_, font, letter + numberText(-amount), next());
        return !sides_.ownTarget;
    }

    // The cases are tried in order: a loss of the main role, then a blow by his pet, then the
    // element's own font.
    void element(double amount, const char* font, const char* letter) {
        if (amount <= 0) return;
        if (sides_.ownTarget) ownLoss(amount);
        else if (sides_.ownPetAttacker) handle_notify_injury(avatar_, kCyan, "c" + numberText(-amount), next());
        else handle_notify_injury(avatar_, font, letter + numberText(-amount), next());
    }

    void word(const char* font, const char* letter) { handle_notify_injury(avatar_, font, letter, next()); }
    // Hands over the current delay without moving it on, so a number after this one begins at the
    // same moment and is kept apart by its line.
    void plain(const Value& hit, double change) { play_hp_text(hit, change, avatar_, sides_, delay_); }

private:
    static constexpr double kFirst = 100, kApart = 200;        // ms
    // Gives the present delay and sets the next: 100, then 300, then 500.
    double next() { return std::exchange(delay_, delay_ + kApart); }
    void ownLoss(double amount) { handle_notify_injury(avatar_, kOwnLoss, numberText(-amount), next()); }

    Avatar avatar_;
    Sides sides_;
    double delay_ = kFirst;
};

struct Look {
    const char* font = nullptr;                    // none: no number
    std::string text;
    bool special = false;
};

Look plainLook(int result, double change, Sides sides) {
    std::string amount = numberText(change);
    // For the plain losses the pet counts as the player's side, though Volley looks at the main
    // role alone.
    bool ownSideStruck = sides.ownTarget || sides.ownPetTarget;
    switch (result) {
        case Attack_SUCCESS:
        case Attack_CRIT:
            // A gain or a zero shows nothing for an ordinary or a critical blow.
            if (change >= 0) return {};
            // Decided before the critical look, so a critical blow against one's own side looks
            // like any other loss.
            if (ownSideStruck) return {kOwnLoss, amount};
            if (sides.ownPetAttacker) return {kPet, "c" + amount};
            return result == Attack_CRIT ? Look{kCritical, "b" + amount, true} : Look{kPlain, amount};
        // This look is the same for everyone, but the stronger animation is kept for the main
        // role's own blows.
        case Attack_ZHUOYUE: return {kDeadly, "z" + amount, sides.ownAttacker};
        case Attack_MISS: return {kNoHarm, ownSideStruck ? "s" : "w"};
        case Attack_MIANYI: return {kNoHarm, "M"};
        case Attack_YAZHI: return {kSuppressed, "y" + amount, !sides.ownTarget};
        case Attack_FANSHANG: return {kOwnLoss, amount};
        default: return {};
    }
}

size_t playHpTextCount() {
    // Labels that have ended test as false; they are swept out here, so the count covers those
    // still showing.
    std::erase_if(parts.othersNumbers, [](const Node& label) { return !label; });
    return parts.othersNumbers.size();
}

}  // namespace

Node handle_notify_injury(const Avatar& avatar, std::string_view font, const std::string& text, double delay) {
    Node label = avatar.getDressSprite(0) ? placeNumber(avatar, font, text) : Node();
    if (!label) return {};
    // The number drifts away from where the figure looks: to the left when it faces right.
    bool facesRight = avatar.NetAttr(net_dir).i() < DIR_DOWN;
    Vec2 drift{between(70, 100) * (facesRight ? -1.f : 1.f), between(0, 20)};
    // Fading takes 0.3 + 0.2 + 0.5 seconds, as long as the jump of one second, so the number is
    // gone when it lands. A change to one calls for a change to the other.
    Action fading = act::sequence({act::quartOut(act::fadeIn(0.3)), act::delay(0.2), act::quartIn(act::fadeOut(0.5))});
    Action swelling = act::sequence(
        {act::sineIn(act::scaleTo(0.2, 1.2f)), act::sineOut(act::scaleTo(0.2, 1.f)), act::quartIn(act::scaleTo(0.5, 0.5f))});
    Action jumping = act::jumpBy(1, drift, between(60, 90));
    // It has to start unseen, since it waits out its delay before it fades in.
    label.setOpacity(0);
    label.run(act::sequence({act::delay(delay / 1000), act::together({fading, swelling, jumping}), act::removeSelf()}));
    return label;
}

Node handle_notify_injury_special(const Avatar& avatar, std::string_view font, const std::string& text, double delay) {
    Node label = placeNumber(avatar, font, text);
    if (!label) return {};
    // Each special number flips the side for the next, whichever figure it belongs to.
    bool left = std::exchange(parts.nextGoesLeft, !parts.nextGoesLeft);
    Vec2 drift{between(55, 100) * (left ? -1.f : 1.f), between(10, 50)};
    Action swelling = act::sequence({act::sineIn(act::scaleTo(0.25, 1.5f)), act::sineIn(act::scaleTo(0.1, 1.3f))});
    // After its delay it lives 1.15 seconds: 0.35 to swell, 0.5 to stand and 0.3 to fade.
    label.run(act::sequence({act::delay(delay / 1000), act::together({swelling, act::moveBy(0.1, drift)}), act::delay(0.5),
                             act::fadeOut(0.3), act::removeSelf()}));
    return label;
}

// Numbers of the main role, struck or striking, are shown without a limit. Those between others
// are dropped when the screen is crowded, and their special ones are neither held back nor
// counted.
void play_hp_text(const Value& hit, double change, const Avatar& avatar, Sides sides, double delay) {
    constexpr size_t kCrowded = 15;
    Look look = plainLook(hit["attackResult"].i(), change, sides);
    if (!look.font) return;
    if (look.special) handle_notify_injury_special(avatar, look.font, look.text, delay);
    else if (sides.ownAttacker || sides.ownTarget) handle_notify_injury(avatar, look.font, look.text, delay);
    else if (playHpTextCount() <= kCrowded) parts.othersNumbers.push_back(handle_notify_injury(avatar, look.font, look.text, delay));
}

// The order of the calls is the order in which the numbers appear. The result says whether an
// enchantment showed in its own font, so it is false when the main role is the one struck.
bool showNumbers(const Value& hit, const Losses& losses, const Avatar& avatar, Sides sides, Tile target) {
    struct Enchantment { Key amount; const char *font, *letter; };
    static constexpr Enchantment kElements[]{
        {"fengfumo", kGreen, "f"}, {"huofumo", kRed, "f"},        {"bingfumo", kCyan, "f"},
        {"leifumo", kPurple, "f"}, {"superysfumo", kPurple, "c"}, {"ysfumo", kPurple, "F"},
    };
    // Goes by place with losses.shields: the first shield's loss takes the first font.
    static constexpr const char* kShieldFonts[]{kGreen, kRed, kCyan, kPurple};
    Volley volley(avatar, sides);

    // One number shows the sum, but the second part alone does not count as an enchantment: 0 and
    // 50 show 50 and leave this false.
    bool enchanted = volley.special(hit["fuMoHp"].num() + hit["ddfm"].num(), kEnchant, "f") && hit["fuMoHp"].num() > 0;
    volley.special(hit["qiege"].num(), kEnchant, "q");
    if (double spirit = hit["yuanshenHp"].num(); spirit > 0) {
        volley.special(spirit, kEnchant, "Y");
        List effects;
        effects.push(List{2, 402047, 200, 500});
        playSkillEffect(effects, hit["id"], 0, target.x, target.y);
    }
    volley.special(hit["heroFamDamage"].num(), kPurple, "l");
    volley.special(hit["heroTD"].num(), kEnchant, "s");
    // The number is shown inside the condition, so it must be asked for each kind even after one
    // has set the flag.
    for (const Enchantment& kind : kElements)
        if (volley.special(hit[kind.amount].num(), kind.font, kind.letter)) enchanted = true;

    bool critical = hit["ysbaoji"].i() != 0;
    // Shield losses are negative, and element expects a positive amount: -40 is handed on as 40
    // and ignored if it comes out as zero or less.
    for (size_t i = 0; i < losses.shields.size(); ++i) volley.element(-losses.shields[i], kShieldFonts[i], critical ? "b" : "g");
    volley.element(hit["ysHp"].num(), kPurple, critical ? "Y" : "y");
    if (hit["mianyi"].i() > 0) volley.word(kNoElementHarm, "m");
    if (hit["gedang"].i() > 0) volley.word(kNoElementHarm, "g");

    // A plain change of 0 is let through for results that show a word, such as a miss; a gain is
    // not. With no plain change at all, immunity alone still gets its word.
    if (losses.plain ? *losses.plain <= 0 : hit["attackResult"] == Attack_MIANYI) volley.plain(hit, losses.plain.value_or(0));
    volley.special(hit["zhuanshiHp"].num(), kRebirth, "z");
    return enchanted;
}

void play_fs_text(const Value& message) {
    handle_notify_injury_special(CCGhostManager::getPixesAvatarByID(message["strValue2"]), kEnchant, "F-" + message["strValue3"].str());
}

}  // namespace SkillControl
