// The battle pet: its grades and stars, its look and manner of fighting, and the ultimate evolution with its free trial.
// Opened with {use_id = the item that was just used} or {is_max = true} for the ultimate view.
#include "app/AppUtil.h"
#include "app/UserConfig.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/SoundManager.h"
#include "app/manager/TipsManager.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/skills.h"
#include "app/manager/config/welfare.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/myutil/current_map.h"
#include "app/panels/pets/pet_figure.h"
#include "app/server_days.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/gear/show_box.h"
#include "app/ui/sales/offer_item.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/window.h"
#include "engine/actions.h"

using namespace GameConfigManager;

namespace {

constexpr int kLastOrdinary = 70, kUltimateGrade = 8;
constexpr int kFollows = 0, kAttacks = 1;
constexpr char kParalysisItem[] = "I4200001", kSpeedItem[] = "I4201001";

const Value& pet() { return net().getHeroInfo(); }
int level() { return pet()["lv"].i(); }
double trial() { return pet()["experienceAOETime"].num(); }    // 0 never used, -1 used up, else its end in ms
Value ownRow() { return getHeroByLv(pet()["lv"]); }

// The answer may have gone with the line, and then the next request pays for the evolution. By connectionsEnded: over which line.
UntilLogout<int> trialAskedOver{-1}, lastStarAskedOver{-1};
bool mayBeGranted(int askedOver) { return askedOver >= 0 && askedOver != net().connectionsEnded; }

bool canShowTiyan() { return game::getSvrOpenDay() == 2 || game::getSvrOpenDay() == 3; }

// The tower's tasks bring money, unless the player is at them already.
bool checkIsGetTowerTask() {
    auto isAccepted = [](Key task) { return TaskControl::getTaskById(task)["status"] == Const::TASK_STATE_ACCEPTED; };
    return (isAccepted("Tzs1001") || isAccepted("T10101310")) && !isOnTowerMap();
}

std::vector<std::string> attributesOf(const Value& row) {
    auto range = [](const Value& pair) { return pair[1].str() + "-" + pair[2].str(); };
    std::string paralysis = MyUtil::percentText(row["magicPar"][5][1]);
    if (pet()["mabi"].num() > 0) paralysis += formatText("+%d%%", {getMaBiItemAddRate()});
    return {row["magicPar1"][2][1].str(), range(row["magicPar1"][1]), row["magicPar"][1][1].str(), range(row["magicPar"][3]), paralysis};
}

void showGroupParalysis() {
    constexpr int kGroupParalysis = 300002;
    const Value row = getSkill(kGroupParalysis, 1);
    LayerManager::open("Panel_skill_tips",
                       {{"isJpg", true}, {"skill_lv", row["lv"]}, {"skill_id", row["id"]}, {"smallicon", row["smallicon"]}});
}

}  // namespace

class Panel_pet : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_pet_pet.csb");
        MyUtil::downAndLoadTexture(widget.get("img_petbg"), "imgbg/bg_pet.jpg", true);
        gainHome_ = widget.get("attr_item").position();
        return widget;
    }

    void onOpen(const Value&) override {
        on(EVENT_PET_CHANGE, [this](const Value& event) { handlePetInfoChange(event); });
        on(EVENT_DAY_UPDATE, [this] { changeUIShowBast(); });      // the free trial ends with its days
        on(EVENT_ATTRIBUTE_CHANGE,
           ifChanged({Const::attr_money, Const::attr_gold, Const::attr_bind_gold}, [this] { updateCost(ownRow()); }));
        on(EVENT_JINRITUIJIAN_CZTH_CHANGE, [this](const Value& event) {
            if (event["id"] == Const::Activity_Czth_cwsl) checkShenLiBtn();
        });
        bindControls();
        bindItems();
        if (level() >= kLastOrdinary) RedNodeManager::checkQH();
    }

    void onUpdate(const Value& args) override {
        if (!setPetUI()) return;
        if (args["is_max"] && level() == kLastOrdinary) show_index_ = kUltimateView;
        changeUIShowBast();
        const Value open_use = args["use_id"];
        if (open_use == kParalysisItem || open_use == kSpeedItem)
            flyItemToButton(widget.get("action_node"), open_use, widget.get(open_use == kParalysisItem ? "btn_mabi" : "btn_speed"));
    }

private:
    enum View { kGradeView = 1, kUltimateView = 2 };
    bool inGradeView() const { return show_index_ == kGradeView; }

    // Controls ---------------------------------------------------------------------------------------------------

    void onTap(const char* button, std::function<void()> call) const {
        widget.get(button).onClick([call = std::move(call)] {
            SoundManager::playClickSound();
            call();
        });
    }

    void bindControls() {
        onTap("btn_left", [this] { setPetLevelShow(--show_level_); });
        onTap("btn_right", [this] { setPetLevelShow(++show_level_); });
        for (auto [button, mode] : {std::pair{"btn_state_1", kAttacks}, {"btn_state_2", kFollows}})
            onTap(button, [mode = mode] {
                if (pet()["attackType"].i() != mode) net().changePetAttackType();
            });
        onTap("btn_pet_shengji", [this] { upgrade(); });
        onTap("btn_fight", [this] { fight(); });
        look_ = ShowBox(widget.get<CheckBox>("check_se"),
                        {
                            .isOn = [this] { return pet()["resId"] == show_level_; },
                            .ask = [this](bool) { net().sendPbMsg(C_1175_IntIdMsg, {{"intValue", show_level_}}); },
                            .label = widget.get("img_huanhua"),
                            .locksWhenOn = true,
                        });
    }

    // What the player has shows its tip, what not the offer that sells it.
    void bindItems() const {
        auto bind = [this](const char* button, const char* item, const char* offer, std::function<bool()> has) {
            widget.get(button).onClick([=, page = widget] { has() ? TipsManager::show(item) : openCzth(page, offer); });
        };
        using namespace Const;
        bind("btn_mabi", kParalysisItem, Activity_Czth_MaBi, [] { return pet()["mabi"].num() >= 1 || isCzthClaimed(Activity_Czth_MaBi); });
        bind("btn_speed", kSpeedItem, Activity_Czth_cjgs,
             [] { return pet()["attackSpeedItem"].num() >= 1 || isCzthClaimed(Activity_Czth_cjgs); });
        bind("btn_shenli", "I4203002", Activity_Czth_cwsl, [] { return net().mChongWuShenLi; });
        widget.get("btn_atk").onClick([] { TipsManager::show("I4203001"); });
        widget.get("img_qunma").onClick(showGroupParalysis);
    }

    void upgrade() {
        if (level() == kLastOrdinary) {
            show_index_ = inGradeView() ? kUltimateView : kGradeView;
            changeUIShowBast();
        } else if (!hasMoney(ownRow()["needmoney"]) && checkIsGetTowerTask()) {
            LayerManager::open("Panel_totower");
        } else if (level() == kLastOrdinary - 1) {
            earnLastStar();
        } else {
            ask(C_1176_NULL, {});
        }
    }

    void earnLastStar() {
        const auto send = [this] {
            if (ask(C_1176_NULL, {}, {.refused = [] { lastStarAskedOver = -1; }})) lastStarAskedOver = net().connectionsEnded;
        };
        if (!mayBeGranted(lastStarAskedOver)) return send();
        const Value price = getHeroByLv(kLastOrdinary)["needmoney"];
        PromptManager::showPrompt(
            formatText("上次升级可能已经成功，重新登录即可确认。<br/>若已满星，再次升级将花费%d钻石终极进化，仍要继续吗？", {price}),
            whileOpen(send));
    }

    // The same request takes the free trial and pays for the evolution.
    void fight() {
        if (inGradeView()) net().sendPbMsg(C_1173_NULL);
        else if (offersTrial() != widget.get("txt_tiyan").visible()) changeUIShowBast();       // its days have ended meanwhile
        else if (game::getSvrOpenDay() > 1) evolve();
        else net().showError("e_heroup1");
    }

    void evolve() {
        const bool free = offersTrial();
        if (ask(C_1176_NULL, {}, {.refused = [] { trialAskedOver = -1; }}) && free) trialAskedOver = net().connectionsEnded;
    }

    void handlePetInfoChange(const Value& event) {
        enum { kAttackMode = 1, kLevel, kLook, kStatus };
        switch (event["bType"].i()) {
            case kAttackMode: return setFightState(pet()["attackType"].i());
            case kLevel: return levelChanged();
            case kLook: return look_.update();
            case kStatus: return handleStateChange();
        }
    }

    void levelChanged() {
        if (!setPetUI()) return;
        const bool onTrial = trial() > 0;
        const bool atTop = !getHeroByLv(level() + 1);
        if (atTop) show_index_ = kGradeView;       // the button that leads back has gone
        changeUIShowBast();
        if (!atTop && !onTrial) {
            constexpr int kLevelUp = 470039;
            MyUtil::showBinEffect(kLevelUp, widget.get("img_bg_petup"), {.offset = {0, 200}, .loop = 1});
        }
        showHeroDemonAction();
    }

    // What follows from the level --------------------------------------------------------------------------------

    bool setPetUI() {
        const Value row = ownRow();
        if (!row) {
            net().showErrTxt("未获取宠物");
            LayerManager::close(name);             // the window stays
            return false;
        }
        show_level_ = row["jieji"].i();
        lightStars(widget.get("Panel_star"), row["star"].i());
        setFightState(pet()["attackType"].i());
        widget.get("btn_mabi").setGray(pet()["mabi"].num() < 1);
        widget.get("btn_speed").setGray(pet()["attackSpeedItem"].num() < 1);
        widget.get("img_qunma").setGray(pet()["aoe"].num() < 1 && trial() <= 0);

        const Value next = getHeroByLv(level() + 1);
        showAttributes("txt_now", row);
        showAttributes("txt_next", next);
        for (const char* node : {"txt_cost", "txt_cost_tip"}) widget.get(node).setVisible(next && level() != kLastOrdinary);
        widget.get("btn_pet_shengji").setVisible(bool(next));
        widget.get("img_max").setVisible(!next);
        if (next) updateCost(row);
        return true;
    }

    void showAttributes(const std::string& column, const Value& row) const {
        for (int line = 1; const std::string& value : attributesOf(row)) {
            const std::string number = std::to_string(line++);
            widget.get(column + "_name_" + number).setVisible(bool(row));
            widget.get<Text>(column + "_value_" + number).set(value).setVisible(bool(row));
        }
    }

    void updateCost(const Value& row) const {
        const bool diamonds = row["needType"].i() != 0;
        const bool held = diamonds ? hasDiamonds(row["needmoney"]) : hasMoney(row["needmoney"]);
        for (const char* label : {"txt_cost_tip", "txt_cost_tip_0"}) widget.get<Text>(label).set(diamonds ? "消耗钻石：" : "消耗元宝：");
        for (const char* amount : {"txt_cost", "txt_cost_0"}) widget.get<Text>(amount).set(row["needmoney"]).setColor(metTint(held));
    }

    void showHeroDemonAction() const {
        auto attackAt = [](int level) { return getHeroByLv(level)["magicPar"][3][1].num(); };
        const Node gain = widget.get("attr_item");
        const Text value = gain.get<Text>("txt_value").set("+" + numberText(attackAt(level()) - attackAt(level() - 1)));
        gain.get("img_up").setX(value.x() + value.textSize().w + 10);
        auto pulse = [](float scale) { return act::sineOut(act::scaleTo(0.08, scale)); };
        constexpr double kLeaving = 0.21;
        gain.stopAllActions();
        gain.setPosition(gainHome_ - Vec2{200, 0}).setScale(0.9f).setOpacity(255).setVisible(true);
        Action leave = act::together({act::moveBy(kLeaving, {300, 100}), act::scaleBy(kLeaving, {0.1f, 0.1f}), act::fadeOut(kLeaving)});
        Action arrive = act::sineOut(act::moveTo(0.15, gainHome_));
        gain.run(act::sequence({arrive, pulse(1.2f), pulse(0.9f), pulse(1), act::delay(2), leave, act::hide()}));
    }

    // The two views ----------------------------------------------------------------------------------------------

    void changeUIShowBast() {
        const bool grades = inGradeView();
        const Node label = widget.get("img_bg_shengjie");
        if (!grades) showWordedArt(label, "pet_8return.png", "返回");
        else if (level() == kLastOrdinary) showWordedArt(label, "img_shengjie.png", "升阶");
        else showWordedArt(label, "img_shengji.png", "升级");
        showWordedArt(widget.get("img_7jie"), grades ? "petWord.png" : "pet_8dialog.png",
                      grades ? "七阶满星可终极进化" : "终极进化，习得群体麻痹");
        for (const char* node : {"img_dengjie", "img_qunma", "btn_left", "btn_right", "btn_mabi", "btn_speed", "check_se", "btn_state_1",
                                 "btn_state_2", "Panel_star"})
            widget.get(node).setVisible(grades);
        setHeroBuff();
        handleStateChange();
        setPetLevelShow(grades ? show_level_ : kUltimateGrade);
        updateTiYanUI();
        checkMaxRedPoint();
    }

    void setPetLevelShow(int grade) {
        const int ownGrade = ownRow()["jieji"].i();
        const Value row = grade == ownGrade ? ownRow() : getHeroByGrade(grade);
        look_.update();
        showWordedArt(widget.get("img_petname"), formatText("petName%d.png", {grade}), row["name"].str());
        showTierArt(widget.get("img_dengjie"), grade);
        if (!row["bigResId"].same(show_id_)) showPetFigure(widget.get("node_model"), row);
        show_id_ = row["bigResId"];
        MyUtil::setButtonEnable(widget.get("btn_left"), show_level_ > 1);
        MyUtil::setButtonEnable(widget.get("btn_right"), show_level_ < ownGrade);
        checkShenLiBtn();
    }

    void checkShenLiBtn() const {
        constexpr int kSoldFromDay = 8;
        const bool has = net().mChongWuShenLi;
        const bool sold = inGradeView() && level() >= kLastOrdinary && game::getSvrOpenDay() >= kSoldFromDay;
        widget.get("btn_shenli").setGray(!has).setVisible(has || sold);
    }

    void setHeroBuff() const {
        const Value buff = BuffManager::getBuffByTemplateId(net().mId, "heroAttackBUff");
        const bool works = buff["count"].num() > 0;
        const Node button = widget.get("btn_atk").setGray(!works).setVisible(buff && inGradeView() && level() >= kLastOrdinary);
        button.get<Text>("text").set(buff["count"].str() + "/" + buff["data"]["count"].str()).setVisible(works);
    }

    void setFightState(int mode) const {
        auto show = [this](const char* button, const std::string& art, const char* words, bool current) {
            showWordedArt(widget.get(button).get("img_words"), art + (current ? "1.png" : ".png"), words, current ? "tab.selected" : "tab");
        };
        show("btn_state_1", "btnselfAttack", "主动", mode == kAttacks);
        show("btn_state_2", "btnFllowAttack", "跟随", mode != kAttacks);
    }

    void showFightButton(const char* art, const char* words) const { showWordedArt(widget.get("btn_fight").get("img_words"), art, words); }

    void handleStateChange() const {
        if (!inGradeView()) return;
        if (pet()["status"] == Const::HERO_ATTACK) showFightButton("btnSleep.png", "休息");
        else showFightButton("btnGo.png", "出战");
    }

    // The trial --------------------------------------------------------------------------------------------------

    bool offersTrial() const { return !inGradeView() && canShowTiyan() && trial() == 0 && !mayBeGranted(trialAskedOver); }

    void updateTiYanUI() const {
        const bool offered = offersTrial();
        widget.get("cost_lay").setVisible(!inGradeView() && !offered && ownRow()["needmoney"]);
        widget.get("txt_tiyan").setVisible(offered);
        if (offered) showFightButton("btn_tiyan.png", "免费体验");
        else if (!inGradeView()) showFightButton("pet_8zhongji.png", "终极进化");
        updateTiYanTxt();
    }

    void updateTiYanTxt() const {
        const double left = trial() > 0 ? trial() / 1000 - net().getServerTimeSecond() : 0;
        const Node label = widget.get("txt_time").setVisible(left > 0 && inGradeView());
        if (left <= 0) return MyUtil::stopCountDown(label);
        auto write = [](double seconds) { return LangConst("recyledesc4") + "\n" + AppUtil::formatTimer(seconds, AppUtil::kClock); };
        MyUtil::showCountDown(label, left, write, [label] { label.setVisible(false); });
    }

    // At the last ordinary level a dot leads to the ultimate view: once a day, and on the trial's days until it is used.
    void checkMaxRedPoint() const {
        constexpr char kSeenOn[] = "hero_max_flag";
        const std::string today = AppUtil::getDay(net().getServerTimeSecond());
        if (!inGradeView()) {
            UserConfig::setConf(kSeenOn, today);
            UserConfig::save();
        }
        const bool due = level() == kLastOrdinary;
        const bool invites = canShowTiyan() ? trial() == 0 : UserConfig::getConf(kSeenOn).str() != today;
        RedNodeManager::showRed(widget.get("btn_pet_shengji"), due && inGradeView() && invites);
        RedNodeManager::showRed(widget.get("btn_fight"), due && offersTrial(), {-100, 0});
        RedNodeManager::checkPetRedPoint();
    }

    View show_index_ = kGradeView;
    int show_level_ = 1;                           // the grade that is looked at
    Value show_id_;                                // of the model on the stage
    ShowBox look_;
    Vec2 gainHome_;
};
PANEL(Panel_pet);
