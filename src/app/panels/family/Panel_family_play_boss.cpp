// At the guild boss's NPC: an officer picks a difficulty and summons the boss.
#include <algorithm>

#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/family/boss_plays.h"

namespace {

// Lets the player pick a difficulty of the guild boss and summon it, free or for diamonds. The
// highest difficulty cleared so far, taken from the guild's info, decides the state of each one
// and which is chosen at first. Opening draws the panel with what is known and asks the server
// whether the summon is free; the answer sets free_ and draws again. askToSummon has the player
// confirm before it sends the chosen difficulty.
int cleared() { return net().getFamilyInfoByKey("bossQuality").i(); }

struct State {
    const char* text;
    Color color;
};

// Difficulties open one after another: with 3 cleared, 1 to 3 read as cleared, 4 as the one to
// beat, and 5 upwards as locked.
State stateOf(int difficulty) {
    if (difficulty <= cleared()) return {"(已通关)", Const::COLOR_GREEN};
    if (difficulty == cleared() + 1) return {"(未通关)", Const::COLOR_RED};
    return {"(未解锁)", {170, 170, 170}};
}

// The label is one below the row's zsLv: 5 reads 4转.
std::string labelOf(const Value& row) { return formatText("%d转", {row["zsLv"].i() - 1}); }

}  // namespace

class Panel_family_play_boss : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_banghui_boss_npc.csb");
        widget.get<UIRichText>("Text_1").setString(LangConst("family70"));
        widget.get<UIRichText>("Text_1_0").setString(LangConst("family67"));
        summon_ = widget.get<Button>("btn_enter");
        summon_.onClick([this] { askToSummon(); });
        initDifficulties();
        on(EVENT_PANEL_OPENED, [this](const Value& event) {    // another officer has summoned the boss: the next one may cost diamonds
            if (event["pName"] == "Panel_family_play_boss_cebianlan") askSummons();
        });
        return widget;
    }

    void onOpen(const Value&) override {
        showDifficulty();
        askSummons();
        Guild::markBossSeen();
    }

private:
    void askSummons() {
        net().sendPacketCallBack(C_899_NULL, {}, whileOpen([this](const Value& summons, int result) {
            // A failed answer keeps the price that is shown.
            if (result != 0) return;
            free_ = summons["intValue"].i() == 0;
            if (!free_) summon_.load("btntongyon2.png", "btntongyong2_01.png");
            showDifficulty();
        }));
    }

    void initDifficulties() {
        std::vector<DropDown::Choice> choices;
        for (const Value& row : Guild::byIndex(GameConfigManager::getGameFamilyboss()).items()) {
            State state = stateOf(row["index"].i());
            choices.push_back({row["index"], labelOf(row) + " " + colored(state.text, state.color)});
        }
        // Starts at the first difficulty not yet cleared, kept within the list: of 8 choices, 3
        // cleared gives 4, and 8 cleared gives 8 instead of 9. The outer max keeps it at 1 even
        // when the list is empty.
        int next = std::max(1, std::min(cleared() + 1, static_cast<int>(choices.size())));
        auto picked = [this] { showDifficulty(); };
        difficulty_ = dropDown(widget.get("btn_cl"),
                               {.choices = choices, .chosen = next, .picked = picked, .withoutChosen = true, .list = "list_paixu"});
    }

    void showDifficulty() const {
        Value row = Guild::bossRow(difficulty_.chosen());
        State state = stateOf(row["index"].i());
        difficulty_.showText(labelOf(row));
        widget.get<Text>("txt_nums").set(Value(net().getFamilyInfoByKey("bossTimes").i()));
        widget.get<Text>("txt_zhuagntai").set(state.text).setColor(state.color);
        Text cost = widget.get<Text>("txt_cost");
        summon_.setTitle(free_ ? "开启BOSS" : "再次挑战");
        // The tint is the good one when the summon is free or the player has the diamonds for the
        // chosen row, so it has to be worked out again for each pick.
        cost.set(free_ ? "免费" : row["consume"].str() + "钻石").setColor(metTint(free_ || hasDiamonds(row["consume"])));
    }

    void askToSummon() {
        constexpr int kWithCross = 3, kCallRest = 5;
        if (!Guild::mayOpenPlay()) return;
        // wasFree keeps the terms under which the prompt was opened. If an answer to askSummons
        // turns free_ off meanwhile, confirming sends nothing, so nobody pays diamonds for a
        // summon that was offered free.
        auto summon = whileOpen([this, wasFree = free_] {
            if (wasFree && !free_) return;         // another officer was faster: the price shows now
            ask(C_892_IntIdMsg, {{"intValue", difficulty_.chosen()}}, [this] { close(); });
        });
        // The prompt's cancel button doesn't refuse here: it sends C_893 to call the members. It
        // is set not to close the prompt, so the player can call first and summon afterwards.
        PromptManager::showPrompt(
            "BOSS需要<font color ='#FF0000'>限时讨伐</font>，请务必<font color ='#00FF00'>提前召集帮众</font><br/>"
            "您确定现在要召唤BOSS吗？",
            summon, [] { net().sendPbMsg(C_893_NULL); },
            {{"buttonNum", kWithCross},
             {"cancelTitle", "召唤帮众"},
             {"cancelTimer", kCallRest},
             {"cancelNoclose", true},
             {"cancelIcon", List{"btntongyon2.png", "btntongyong2_01.png"}}});
    }

    DropDown difficulty_;
    Button summon_;
    // False until the server says otherwise, so the first drawing shows a price and doesn't
    // promise a free summon.
    bool free_ = false;
};
PANEL(Panel_family_play_boss);
