// What has risen: a line for each attribute, which slides in and flies off, and the gain of power, which counts up.
#include <algorithm>
#include <cmath>

#include "app/manager/config/heros.h"
#include "app/panels/hud/centre/art.h"
#include "app/server_days.h"
#include "app/ui/art/number_font.h"
#include "app/ui/widgets/window_area.h"
#include "app/ui/window.h"
#include "engine/actions.h"
#include "engine/view.h"

using namespace Const;

namespace {

// The second font also marks the lines that addToBatch() puts last.
constexpr char kFont[] = "uifont/shuxing.fnt", kPetFont[] = "uifont/fumo.fnt";

// The name is a key of "text_attr" in kTextKeys, and the very characters to draw in kLetters.
struct Named {
    int attribute;
    std::string_view name;
};
// clang-format off
constexpr Named kTextKeys[]{                       // of the text "text_attr"
    {attr_DefBJ, "kangbaoji_zl"},          {attr_BJ, "baoji_zl"},
    {attr_BS, "baojishanghai_zl_a"},       {attr_ResBJ, "baojimianshang_zl"},
    {attr_hero_damage, "petshanghai"},     {attr_FatalDef, "kangzhiming_nozl"},
    {attr_FMLevel, "qiegeDamage_zl_a"},    {attr_IgnoreDef, "ignoreDefense_zl"},
    {attr_BestLoot, "bestLoot"},           {attr_DamageAdd, "appendHarmLv_zl"},
    {attr_Hit, "mingzhong_zl"},            {net_maxneijia, "neijia_zl_a"},
    {attr_NeiJiaSub, "neijiamianshang_zl"}, {attr_NeiJiaRe, "neijiaRecovery_zl_a"},
    {attr_AtkSpeed, "attackSpeed_zl"},     {attr_Dodge, "shanbi_zl"},
    {attr_DamageSub, "appendRedHarmLv_zl"}, {net_maxhp, "hp_zl_a"},
    {attr_Recover, "hpRecovery_zl_a"},     {attr_HolyDamage, "shensheng_zl_a"},
    {attr_Lucky, "lucky_zl"},              {net_speed, "moveSpeed_zl_a"},
    {attr_Potion, "hpYaoRecovery_zl"},     {attr_FatalBlow, "zhiming_zl"},
    {attr_beigong, "beigong_zl"},          {attr_qiege_damage, "qiegeDamage_zl_a"},
    {attr_feisheng_attack, "feiShengAttack_zl_a"}, {attr_feisheng_defense, "feishengDefense_zl_a"}};
constexpr Named kLetters[]{                        // which the font draws as a whole word
    {attr_attack_feng, "R"},    {attr_attack_huo, "]"},    {attr_attack_bing, "("},    {attr_attack_lei, "j"},
    {attr_jianshang_feng, "T"}, {attr_jianshang_huo, "a"}, {attr_jianshang_bing, ")"}, {attr_jianshang_lei, "k"},
    {attr_zengshang_feng, "V"}, {attr_zengshang_huo, "d"}, {attr_zengshang_bing, "*"}, {attr_zengshang_lei, "o"},
    {attr_baoshang_feng, "O"},  {attr_baoshang_huo, "W"},  {attr_baoshang_bing, "!"},  {attr_baoshang_lei, "e"},
    {attr_defanse_ys, "u"},     {attr_through_ys, "t"},    {attr_gedang_ys, "v"},      {attr_baoji_ys, "q"},
    {attr_baoji_dikang_ys, "r"}, {attr_beigong_ys, "<"},   {attr_zhuansheng_attack, ";"}, {attr_zhuansheng_defense, ":"}};
// clang-format on

struct Range {
    // Both ends share one line, which linesOf() builds. They are in neither table above, so
    // getAttrFontText() makes no second line of them.
    int low, high;
    std::string_view textKey;
};
constexpr Range kRanges[]{{attr_MinAtk, attr_MaxAtk, "mixAttack_zl_a"}, {attr_MinDef, attr_MaxDef, "mixDefense_zl_a"}};

struct Line {
    std::string name, value;
    std::string_view font = kFont;
};

std::string rangeText(double low, double high) { return "+" + numberText(low) + "-" + numberText(high); }

// A gain below 1 is a share and is shown in percent, cut to two decimals: 0.025 becomes
// floor(250.005) / 100 = 2.5. The tiny addend keeps a share that is stored a hair too low from
// losing its last digit to floor().
std::string gainText(double gain) {
    if (gain >= 1) return "+" + numberText(gain);
    return "+" + numberText(std::floor((gain + 0.0000005) * 10000) / 100) + "%";
}

double subduingDamage(const Value& level) { return GameConfigManager::getFumoByLv(level.i())["magicPar1"][3][1].num(); }

// Gives no line for an attribute that neither table knows. The letters are looked up first and
// need no text from LangConst.
std::optional<Line> getAttrFontText(int attribute, const Value& change) {
    double gain = gainOf(change);
    if (auto letter = std::ranges::find(kLetters, attribute, &Named::attribute); letter != std::end(kLetters))
        return Line{std::string(letter->name), gainText(gain)};
    auto key = std::ranges::find(kTextKeys, attribute, &Named::attribute);
    if (key == std::end(kTextKeys)) return {};
    std::string name = LangConst["text_attr"][key->name].str();
    if (attribute == attr_hero_damage) return Line{name, rangeText(gain, gain), kPetFont};
    // This attribute is a level, so its own difference says little to the player: what is shown is
    // the damage of the new level less that of the old. The test for a gain has to come after it.
    if (attribute == attr_FMLevel) gain = subduingDamage(change["newValue"]) - subduingDamage(change["oldValue"]);
    if (gain <= 0) return {};
    return Line{name, gainText(gain)};
}

// The ranges come last, and addToBatch() keeps the end of a list that is too long, so they outlast
// single attributes. One changed end is enough for a line.
std::vector<Line> linesOf(const Value& changes) {
    std::vector<Line> lines;
    for (const auto& [attribute, change] : changes.fields())
        if (std::optional<Line> line = getAttrFontText(static_cast<int>(attribute.number()), change)) lines.push_back(*line);
    for (const Range& range : kRanges) {
        Value low = changes[range.low], high = changes[range.high];
        if (low || high) lines.push_back({LangConst["text_attr"][range.textKey].str(), rangeText(gainOf(low), gainOf(high))});
    }
    return lines;
}

// Two shows run side by side, the lines and the power count, each with its flag. Whichever ends
// last closes the panel: removeLine() for the lines, endCount() for the count.
class Panel_attr : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_attr.csb");
        power_ = widget.get("box_fight");
        model_ = widget.get("item_model");
        on(EVENT_PANEL_OPENED, [this] { findPlace(); });
        return widget;
    }

    // What one deed changes comes in several messages; those that follow each other closely make one batch.
    void onUpdate(const Value& args) override {
        constexpr double kBatchMs = 140;
        double now = game::getTime();
        double fight = args["fight"].num();
        // The time is measured from the last message that brought lines, so messages at 0, 100 and
        // 200 ms are one batch. A later one starts with an empty list.
        if (runTime_ && now - *runTime_ > kBatchMs) attr_list_.clear();
        else clearAllAction();

        findPlace();
        if (!args["attrInfo"].empty()) {
            addToBatch(linesOf(args["attrInfo"]));
            // Nothing to tell, such as when attributes only fell: the panel closes without having
            // shown anything.
            if (attr_list_.empty() && fight <= 0) return close();
            // Needed for a new batch too, whose old lines may still be on the screen:
            // showInAction() skips a name it finds there, and the old value would stay.
            clearAllAction();
            showInAction();
            runTime_ = now;
        }
        if (fight > 0) countPower(fight);
    }

private:
    // Beside the windows, where there is room, else within them; above a box over the HUD.
    void findPlace() const {
        constexpr float kRim = 24;                 // of the lines' ground, left of the widget
        const std::optional<Rect> windows = windowArea();
        const float left = View::origin().x, beside = windows ? windows->x - left : 0;
        // Back to the usual place first, since the shifts below are relative to it and would add
        // up from call to call.
        widget.setPosition(placeOverHud(*this));
        // With windows that start 400 from the left edge and a widget 300 wide, it goes to 200,
        // the middle of the strip.
        if (beside >= widget.width()) return void(widget.setX(left + beside / 2));
        const Rect usual = widget.worldBox();
        // Only ever moved to the right, until the lines' ground begins inside the windows.
        if (windows) widget.setX(widget.x() + std::max(0.f, windows->x + kRim - usual.x));
        else if (const std::optional<float> top = topOfBoxes(usual)) widget.setY(widget.y() + *top - usual.y);
    }

    void addToBatch(const std::vector<Line>& lines) {
        constexpr size_t kMost = 5;
        attr_list_.insert(attr_list_.end(), lines.begin(), lines.end());
        // The oldest lines go first: with seven in the batch the first two are dropped.
        if (attr_list_.size() > kMost) attr_list_.erase(attr_list_.begin(), attr_list_.end() - kMost);
        // Lines in the pet font go below the others; within each group the order stays.
        std::ranges::stable_partition(attr_list_, [](const Line& line) { return line.font == kFont; });
    }

    void countPower(double gain) {
        constexpr float kDigitWidth = 29;
        Text number = power_.get<Text>("txt_value");
        // Counts on from the number the label shows at this moment. From 0, a gain of 1234 starts
        // at 124 and ends at 1234.
        double from = numberOf(number.text());
        double to = from + std::ceil(gain);
        if (from == 0) number.set(from = std::ceil(to / 10));  // it never reads "+0"
        // Stopping the actions also calls off a close that endCount() has put on this node, which
        // would otherwise cut the new count short.
        power_.setVisible(true).stopAllActions();
        // Placed by the length of the final number, so the arrow stands still while digits are
        // added: four characters put it 4 * 29 + 10 = 126 to the right.
        power_.get("img_up").setX(number.x() + static_cast<float>(numberText(to).size()) * kDigitWidth + 10);
        fight_running_ = true;
        MyUtil::runNumber(number, from, to, {.seconds = 0.7, .steps = 10, .ended = [this] { endCount(); }});
    }

    void endCount() {
        fight_running_ = false;
        if (!item_running_) return close();
        // Normally removeLine() closes the panel before this does: five lines are gone about 2.3
        // seconds after they began. This close is for when it has not.
        power_.run(act::sequence({act::delay(3), act::call([this] { close(); })}));
    }

    void showInAction() {
        constexpr float kTop = 193, kPitch = 49, kWay = 200;
        item_running_ = true;
        for (size_t index = 0; index < attr_list_.size(); ++index) {
            // Lines are found by their name, so of two entries with the same name the first in the
            // list is shown. The later one leaves its row free.
            if (widget.child(attr_list_[index].name)) continue;
            auto row = static_cast<float>(index);
            Node line = createOnAttr(attr_list_[index]);
            // Starts 200 left of its place, which the slide below makes up for. Rows go down from
            // 193, so the third stands at 95.
            line.setScale(0.9f).setPosition(model_.x() - kWay, kTop - kPitch * row);
            auto swell = [](float scale) { return act::sineOut(act::scaleTo(0.08, scale)); };
            line.run(act::sequence(
                {act::delay(0.2 * row), act::show(), act::sineOut(act::moveBy(0.15, {kWay, 0})), swell(1.2f), swell(0.9f), swell(1)}));
            lines_.push_back(line);
        }
        // The timer of an earlier message would send the new lines off too soon.
        widget.stopTimer(exit_);
        // Five lines set off 1.05 seconds from now, the first 0.2 later still, at 1.25. By then
        // the fifth, which starts at 0.8 and moves for 0.39, has come to rest.
        exit_ = widget.after(0.05 + 0.2 * static_cast<double>(attr_list_.size()), [this] { showOutAction(); });
    }

    void showOutAction() {
        constexpr double kSeconds = 0.21;
        Action flyOff = act::together({act::moveBy(kSeconds, {300, 100}), act::scaleTo(kSeconds, 0.1f), act::fadeOut(kSeconds)});
        // The count starts at 1, so that even the top line waits 0.2 seconds; the others follow
        // from top to bottom at the same interval.
        for (int number = 1; const Node& line : lines_)
            line.run(act::sequence({act::delay(0.2 * number++), flyOff, act::callWith([this](Node gone) { removeLine(gone); })}));
    }

    void removeLine(Node line) {
        std::erase(lines_, line);
        line.remove();
        if (!lines_.empty()) return;
        item_running_ = false;
        // While the power still counts, the panel stays; endCount() then finds item_running_ false
        // and closes it at once.
        if (!fight_running_) close();
    }

    // Takes the lines off but leaves attr_list_ and both flags, so that showInAction() can build
    // the same batch again with its new lines.
    void clearAllAction() {
        for (const Node& line : std::exchange(lines_, {})) line.remove();
        power_.stopAllActions();
    }

    Node createOnAttr(const Line& line) const {
        // The node bears the name of its line, by which showInAction() tells what is already on
        // show.
        Node made = widget.add(model_.clone(), 0, line.name);
        Node name = MyUtil::replaceNodeByNode(NumberFont::create(line.font, line.name), made.get("txt_name"));
        Node value = MyUtil::replaceNodeByNode(NumberFont::create(line.font, line.value), made.get("txt_value"));
        MyUtil::arrangeInRow({name, value, made.get("img_up")});
        return made;
    }

    Node power_, model_;
    // What the current batch says; it outlives the nodes in lines_, which are made anew for each
    // message.
    std::vector<Line> attr_list_;
    std::vector<Node> lines_;                      // on the screen, from the top
    // Empty until the first lines have been shown.
    std::optional<double> runTime_;                // ms
    int exit_ = 0;                                 // timer
    bool fight_running_ = false, item_running_ = false;
};

// One of each kind: a whole number, a share that reads as percent, a letter of the font and a
// range from 35 to 70, with a gain of power beside them.
Value sample() {
    Record changes;
    for (auto [attribute, gain] :
         {std::pair<int, double>{net_maxhp, 12000}, {attr_BJ, 0.025}, {attr_attack_huo, 80}, {attr_MinAtk, 35}, {attr_MaxAtk, 70}})
        changes.set(attribute, {{"oldValue", 0}, {"newValue", gain}});
    return {{"attrInfo", changes}, {"fight", 1234}};
}

}  // namespace

PANEL(Panel_attr, .layerLv = 4, .align = PanelAlign{.offset = {-160, 20}}, .openNoSound = 1, .closeNoDelay = true, .sample = sample);
