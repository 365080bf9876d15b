// The primordial spirit: activating and raising it, and the daily challenge of the heart demon.
#include "app/control/task/TaskControl.h"
#include "app/manager/config/yuanshen.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/role/role_parts.h"
#include "app/ui/answers.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Const;
using namespace GameConfigManager;

namespace {

// The refusal in openEquipment() spells level 30 out as stage 3, star 10, so the number and that
// text must change together.
constexpr int kTopLevel = 100, kEquipmentLevel = 30;

int level() { return net().getPlayerValue(net_yuanshen_lv).i(); }

// Today's next challenge: free for a full bar of energy, and once those are used, for diamonds.
struct Challenge {
    // Later members are worked out from this one, and members are initialised in the order of
    // their declaration, so it must stay first. The values are a snapshot: take a new Challenge
    // for each draw or tap.
    int used = net().getPlayerValue(net_yuanshen_times).i();
    int freeLeft = getYuanShenConstByKey("count").i() - used;
    Value entry = util::splitList(getYuanShenConstByKey("gold")[used + 1], ",");       // its number and its price; empty after the last
    double energy = playerValue(net_yuanshen_energy);
    double fullEnergy = getYuanShenConstByKey("maxnengliang").num();

    bool isOver() const { return entry.empty(); }
    // With 2 free challenges and 2 used, freeLeft is 0 and the third entry gives the price; if
    // there is no third entry, the day is over instead.
    bool isPaid() const { return freeLeft <= 0 && !isOver(); }
    // A paid challenge counts as a full bar whatever the energy, and so does a full amount of 0,
    // which could not be divided by. Otherwise 150 of 600 gives 25, and energy beyond the full
    // amount gives more than 100, which is still ready.
    double bar() const {
        if (isOver()) return 0;
        return isPaid() || fullEnergy <= 0 ? 100 : 100 * energy / fullEnergy;
    }
    bool isReady() const { return bar() >= 100; }
    std::string energyText() const { return numberText(energy) + "/" + numberText(fullEnergy); }

    std::string text() const {
        if (isOver()) return "本日次数已用完";
        return isPaid() ? formatText("消耗%s钻石可直接挑战", {entry[2]}) : "今日剩余挑战次数：" + colored(freeLeft, kMetColor);
    }
};

// Activation, at level 0, takes money and xianli; later levels take the spirit's experience. There
// the needed amount is plain white, and the colour of the held amount tells whether it suffices.
std::string costText(const Value& row) {
    if (level() == 0)
        return "升级消耗元宝:" + colored(row["money"], hasMoney(row["money"])) +
               "<br/>升级消耗仙力:" + colored(row["xianli"], hasXianli(row["xianli"]));
    return "消耗元神修为:" + colored(row["needConst"].num(), "#FFFFFF") +
           "<br/>拥有元神修为:" + colored(playerValue(net_yuanshen_exp), reaches(net_yuanshen_exp, row["needConst"]));
}

std::string attributeText(const Value& row) {
    constexpr size_t kBasic = 3;
    std::string text;
    for (size_t i = 1; i <= row["magicId"].size(); ++i) {
        // Attributes 1 to 3 get the basic colours and later ones are blue. magicId and magicPar
        // run in step, both counted from 1.
        MyUtil::AttrStyle style{
            .color = i <= kBasic ? "#B38650" : "#379AFF", .value_color = i <= kBasic ? "#CBBBA7" : "#379AFF", .colon = ":     "};
        util::addPart(text, "<br/>", MyUtil::getMagicAttrTxt(row["magicId"][i], row["magicPar"][i], style));
    }
    return text;
}

void explainEnergy(const Challenge& challenge) {
    std::string desc = "元神能量：" + colored(challenge.energyText(), kMetColor) + "<br/>元神能量说明：<br/>" +
                       "击杀600级及以上BOSS可获得元神能量，能量积满后可挑战心魔，" + colored("组队在同地图击杀共享能量", kMetColor);
    LayerManager::open("Panel_sys_desc", {{"desc", desc}});
}

// Closes the window by name, because this free function also serves as the prompt's callback and
// has no panel to call.
void faceHeartDemon() {
    net().enterMap("m82501");
    LayerManager::close("Panel_role_yuanshen");
}

void startChallenge() {
    constexpr int kChancesFrom = 9;
    Challenge challenge;
    // Paid is tested before ready, because isReady() is true for a paid challenge too and would
    // enter the map without asking.
    if (challenge.isPaid()) {
        // entry[1] is the number of the coming challenge, so for the third the question says 9 - 3
        // = 6 chances.
        std::string question = "此操作要消耗" + challenge.entry[2].str() + "钻石，今日还剩" +
                               std::to_string(kChancesFrom - challenge.entry[1].i()) + "此挑战机会，是否继续？";
        PromptManager::showPrompt(question, faceHeartDemon, {}, {{"ofToday", true}});
    } else if (challenge.isReady()) {
        faceHeartDemon();
    } else if (challenge.freeLeft > 0) {
        explainEnergy(challenge);
    }
}

}  // namespace

class Panel_role_yuanshen : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("ui_role_yuanshen2.csb");
        MyUtil::downAndLoadTexture(widget.get("img_beijing"), "imgbg/img_yuanshen_bg.jpg");
        MyUtil::bindHelp(widget.get("btn_shuoming"), "yuanshen");
        MyUtil::showBinEffect(Role::kInvitingGlow, widget.get("btn_jihuo"));
        widget.get<UIRichText>("txt_desc").setString(LangConst("yuanshen_desc"));
        for (const char* button : {"btn_jihuo", "btn_lvup"}) widget.get(button).onClick([this] { raise(); });
        widget.get("btn_zhuangbei").onClick([this] { openEquipment(); });
        widget.get("btn_tiaozhan").onClick(startChallenge);
        on(EVENT_ATTRIBUTE_CHANGE,
           ifChanged({net_yuanshen_lv, net_yuanshen_exp, net_yuanshen_energy, net_yuanshen_times}, [this] { updateUI(); }));
        updateUI();
        return widget;
    }

private:
    void updateUI() {
        bool active = level() > 0;
        // Level 0 has its row as well, which supplies the cost of activation.
        Value row = getGameYuanshenUpLvByLv(level());
        bool top = row["lv"].i() >= kTopLevel;
        for (const char* part : {"btn_jihuo", "img_weijihuo_1", "img_weijihuo_1_0"}) widget.get(part).setVisible(!active);
        for (const char* part : {"lay_star", "img_dengjie", "_lb11", "txt_attr", "txt_desc", "img_tz_bg"})
            widget.get(part).setVisible(active);
        widget.get("img_spirit").setGray(!active);
        widget.get("btn_lvup").setVisible(active && !top);
        widget.get("yimanji_1").setVisible(top);
        widget.get<UIRichText>("txt_cost").setString(costText(row)).setVisible(!top);
        if (!active) return;

        MyUtil::loadTextureToVirutalSize(widget.get("img_dengjie"), row["dengJie"].str() + "jie.png");
        lightStars(widget.get("lay_star"), std::max(1, row["starLv"].i()));
        widget.get<UIRichText>("txt_attr").setString(attributeText(row));
        showModel(row);
        showChallenge();
    }

    void showModel(const Value& row) {
        Value models = PlatformManager::getPlatformId() == "uq" && row["resIdUQ"] ? row["resIdUQ"] : row["resId"];
        // The job counts from 0 and the list from 1.
        Value model = models[playerValue(net_job) + 1];
        // exchange() stores the new effect and hands back the old one. An unchanged effect plays
        // on; without this test it would start again at each redraw, and a change of energy is
        // enough to cause one.
        if (model == std::exchange(model_, model)) return;
        Node place = widget.get("node_modle");
        place.removeChildren();
        MyUtil::showBinEffect(model, place);
    }

    void showChallenge() {
        constexpr int kReadyGlow = 470270;
        Challenge challenge;
        widget.get<UIRichText>("txt_challenge").setString(challenge.text());
        widget.get<Text>("txt_pro").set(challenge.isOver() || challenge.isPaid() ? "" : challenge.energyText());
        widget.get<ProgressBar>("node_jindu").setPercent(static_cast<float>(challenge.bar()));
        Button button = widget.get<Button>("btn_tiaozhan");
        button.setBright(challenge.isReady());
        // Redraws are frequent, so the glow is added only if the button has none yet, and taken
        // away once the challenge is no longer ready.
        if (!challenge.isReady()) MyUtil::removeBinEffectFrom(button);
        else if (!MyUtil::hasBinEffect(button)) MyUtil::showBinEffect(kReadyGlow, button);
    }

    // Activation and raising are the same request, activation being the step from 0 to 1. That is
    // why level 1 after the answer is the case that refreshes the task.
    void raise() {
        auto store = [] {
            if (level() == 1) TaskControl::refreshYuanShenTask();
        };
        ask(C_2008_NULL, {}, {.store = store, .draw = [this] { updateUI(); }});
    }

    void openEquipment() {
        if (level() < kEquipmentLevel) return net().showErrTxt("元神3阶10星开启装备！");
        close();
        LayerManager::open("Panel_yuanshen_zhuangbei");
    }

    Value model_;                                  // the effect that plays
};
PANEL(Panel_role_yuanshen);
