// Blessing the worn weapon with luck oil: once, or once a second up to a chosen luck.
#include "app/manager/TipsManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/ui/window.h"

// Sends each blessing through use(), whether it comes from the button, the timer or the confirmed
// prompt. The answer first writes the new luck into the worn weapon's data, and blessed() then
// redraws the panel and decides about the loop. A loop therefore starts only after a first
// ordinary oil was answered with a luck still below the target, not when the button is pressed.
class Panel_xingyun : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_xingyun.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg3"), "imgbg/bg_xingyun1.jpg", true);
        MyUtil::setItemInfo(widget.get("img_item1"), {.id = kSuperOil, .is_bind = 0, .clickCall = [this] { offerSuperOil(); }});
        showWeapon();
        showOils();
        // Only the oil counts follow item changes. The weapon is read once, so armed_ keeps its
        // value from the opening.
        on(EVENT_ITEM_CHANGE, [this] { showOils(); });

        target_ = CountPicker(widget.get("lay_target"), {.most = kMostLuck, .typing = false});
        automatic_ = widget.get<CheckBox>("btn_zidong");
        MyUtil::bindText2CheckBox(automatic_);
        widget.get("btn_Use").onClick([this] { use(Ordinary); });
        widget.get("btn_Stop").onClick([this] { setLooping(false); });
        return widget;
    }

private:
    enum Oil { Ordinary, Super };
    static constexpr char kOil[] = "I2600010", kSuperOil[] = "I2600011";
    static constexpr int kMostLuck = 9, kLuckRises = 470042;

    static Value weapon() { return net().getItemInfo(ItemConst::equipIndex, ItemConst::WEAPON); }
    static int held(const char* oil) { return net().getItemCountById(ItemConst::packgeIndex, oil); }

    void showWeapon() {
        Value worn = weapon();
        armed_ = bool(worn);
        widget.get("img_show").setVisible(armed_);
        widget.get("img_desc").setVisible(!armed_);
        if (!worn) return;
        auto showTip = [worn] { TipsManager::show(worn["id"], worn); };
        MyUtil::setItemInfo(widget.get("img_item2"), {.id = worn["id"], .is_bind = worn["isBinded"].i(), .clickCall = showTip});
        showLuck(net().getPlayerValue(Const::attr_Lucky).i());
    }

    void showLuck(int luck) {
        luck_ = luck;
        widget.get<Text>("txt_xingyun").set(std::to_string(luck));
    }

    void showOils() const {
        MyUtil::checkTextColor(widget.get<Text>("txt_costnum").set(formatText("%d/1", {held(kOil)})), held(kOil) >= 1);
        widget.get<Text>("txt_itemNum").set(formatText("x%d", {held(kSuperOil)}));
    }

    void offerSuperOil() {
        if (held(kSuperOil) == 0) return TipsManager::show(kSuperOil);
        PromptManager::showPrompt(LangConst("popu_equipzhufu"), whileOpen([this] { use(Super); }), {}, {{"check", Const::LUCKY_SUPER}});
    }

    void use(Oil oil) {
        if (!armed_) return net().showErrTxt("穿戴装备才可进行祝福");
        // The target binds ordinary oil only; super oil is used whatever the target says.
        bool towardsTarget = oil == Ordinary && automatic_.selected();
        // Checked again at each step of the loop: with target 5 and luck 5 the timer stops and no
        // oil is spent.
        if (towardsTarget && target_.count() <= luck_) {
            setLooping(false);
            return net().showErrTxt("目标幸运值与您当前幸运值相同或更低，无法自动使用");
        }
        if (oil == Super && isAsking()) {          // for a step of the loop
            superWaits_ = true;
            return;
        }
        bool starts = towardsTarget && !loop_;     // the answer to a step of the loop never takes it up again after a stop
        // Looks the weapon up afresh when the answer arrives and needs nothing from the panel; an
        // empty weapon slot or an empty answer leaves the data as it was.
        auto storeAnswer = [](const Value& answer) {
            if (Value worn = weapon(); worn && answer) worn.set("zhufuLv", answer["intValue"]);
        };
        auto drawAnswer = [this, starts](const Value& answer) {
            if (answer) blessed(answer["intValue"].i(), starts);
            useWaiting();
        };
        // A refusal must also call useWaiting(), or a super oil confirmed in the meantime would
        // stay pending.
        ask(C_2026_IntIdMsg, {{"intValue", oil}}, {.store = storeAnswer, .draw = drawAnswer, .refused = [this](int) { useWaiting(); }});
    }

    void useWaiting() {
        // The flag is cleared before use() runs, since use() may set it again. Being a flag, it
        // turns several confirmations during one wait into a single use.
        if (std::exchange(superWaits_, false)) use(Super);
    }

    void blessed(int luck, bool startsLoop) {
        // With target 7, a first answer of 5 starts the timer and a later 7 stops it. An answer to
        // super oil can stop the loop too, but never starts it.
        if (automatic_.selected()) {
            if (luck >= target_.count()) setLooping(false);
            else if (startsLoop) setLooping(true);
        }
        // Must precede showLuck(), which overwrites the old luck compared here.
        if (luck > luck_) MyUtil::showBinEffect(kLuckRises, widget.get("img_item2"), {.loop = 1});
        showLuck(luck);
        showOils();
    }

    void setLooping(bool on) {
        // The old timer goes first, so two loops never run side by side; loop_ is 0 while none
        // runs.
        widget.stopTimer(loop_);
        loop_ = on ? widget.every(1, [this](double) { use(Ordinary); }) : 0;
        widget.get("btn_Use").setVisible(!on);
        widget.get("btn_Stop").setVisible(on);
    }

    CountPicker target_;
    CheckBox automatic_;
    bool armed_ = false;                           // a weapon was worn at the opening
    int luck_ = 0;
    int loop_ = 0;                                 // its timer
    bool superWaits_ = false;                      // a super oil was confirmed while an answer was awaited
};
PANEL(Panel_xingyun);
