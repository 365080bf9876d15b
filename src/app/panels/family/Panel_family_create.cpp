// Founds a guild. The conditions only inform: the server decides.
#include "app/editions.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/family/guild.h"
#include "app/ui/widgets/follow_purse.h"

using GameConfigManager::getGameFamilyconst;

// Collects a guild name and sends the request to found the guild. The typed name moves from the
// box to name_ when input ends, and found reads it from there, not from the box. The level, the
// recharge total and the diamonds are compared just to colour their lines, and none of them holds
// back the request.
class Panel_family_create : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_banghui_chuangjian.csb");
        input_ = widget.get<EditBox>("Panel_1").onEvent([this](std::string_view event) { editName(event); });
        widget.get("Button_1").onClick([this] { found(); });
        showConditions();
        return widget;
    }

private:
    static const char* stateOf(bool met) { return met ? "(已达成)" : "(未达成)"; }

    void showConditions() const {
        Value level = getGameFamilyconst("jianbangdengji");
        Value cost = getGameFamilyconst("familycumgold");
        bool highEnough = playerValue(Const::net_level) >= level.num();
        widget.get<UIRichText>("txt_xuqiu").setString(LangConst("family14", level, metColor(highEnough), stateOf(highEnough)));
        widget.get<UIRichText>("txt_xiaohao").setString(rechargeLine());
        // The text is given as a function rather than a string, so that its colour can be worked
        // out anew when the diamonds change.
        followWords(widget.get("txt_xiaohao2"), [cost] { return "消耗" + colored(cost, hasDiamonds(cost)) + "钻石"; });
    }

    static std::string rechargeLine() {
        constexpr double kDiamondsOfYuan = 100;
        double need = getGameFamilyconst("familyczgold").num();
        bool met = net().getRechargeRmb().num() >= need;
        std::string state = colored(stateOf(met), met);
        // The first edition that matches decides the line. The first two state the need in
        // diamonds; the last return converts it, so 1000 becomes 10 yuan.
        if (game::isTW()) return formatText("2.需要累計儲值%s鑽石%s", {need, state});
        if (game::isEqualPid("pqd")) return formatText("2.需要累计充值%s钻石%s", {need, state});
        if (game::isForbiddenRecharge()) return "2.需要消耗 1000 钻石";
        return formatText("2.需要累计充值%s元%s", {need / kDiamondsOfYuan, state});
    }

    // The name stands in a text over the box, and in the box only while it is typed.
    void editName(std::string_view event) {
        Text label = widget.get<Text>("txt_minchen1");
        if (event == "began") {
            input_.set(name_);
            label.setVisible(false);
        } else if (event == "return") {
            // The name is saved before the box is emptied; otherwise it would be lost, or the box
            // and the label would show it twice.
            name_ = input_.text();
            input_.set("");
            label.set(name_).setColor(Color::hex(0xFAE9C4)).setVisible(true);
        }
    }

    void found() {
        // Guards against an empty name alone; any other text goes to the server as typed.
        if (name_.empty()) return net().showErrTxt("请输入正确的帮会名称！");
        auto done = [this] { close(); };
        // The page closes on success and on refusal alike, so another try means opening it again.
        ask(C_851_IntStr2Msg, {{"strValue", name_}, {"intValue", 1}, {"strValue2", Guild::kFirstNotice}}, {.draw = done, .refused = done});
    }

    EditBox input_;
    std::string name_;
};
PANEL(Panel_family_create, .layerLv = 3, .shade = 0);
