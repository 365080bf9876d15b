// The four targets of the running bounty, on the HUD. A tap on one that lives goes for it.
#include <algorithm>

#include "app/AppUtil.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/digging.h"
#include "app/manager/config/monsters.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

class Panel_xsbosstip : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_xuanshang_tip.csb"); }

    void onOpen(const Value&) override {
        list_ = Com_listView(widget.get("list"), 0, [this](Node cell, const Value&, int at) { showTarget(cell, targets_[at - 1]); });

        on(S_1135_Int2IdMsg, [this](const Value& event) { walkToTarget(event); });
        on(EVENT_BOSS_XUANSHNAG_DEATH, [this](const Value& event) {
            for (Target& target : targets_) target.killed = target.killed || target.row["id"] == event["msg"]["intValue"];
            list_.refresh();
        });

        tier_ = net().getNearXSIndex();
        if (tier_ < 0) return close();
        for (const Value& boss : net().getXuanShangInfo()["bossList"].items()) {
            Value row = GameConfigManager::getJNBossById(boss["intValue"]);
            if (row && row["tabType"] == tier_) targets_.push_back({row, boss["intValue2"] == 1});
        }
        widget.get<Text>("txt_title").set(LangConst["monName"][tier_].str() + "悬赏目标");
        list_.setData(targets_.size());
    }

private:
    struct Target {
        Value row;                                 // of GameJNBoss
        bool killed;
    };

    static void showTarget(Node cell, const Target& target) {
        constexpr int kLongestName = 5;
        std::string name = AppUtil::subUTF8String(GameConfigManager::getMonster(target.row["resId"])["name"].str(), 1, kLongestName);
        const char* mark = target.killed ? "<font color='#00FF00'>(已完成)</font>" : "<font color='#FF0000'>(立即前往)</font>";
        cell.get<UIRichText>("title").setString(name + mark);
        cell.onClick([target] {
            if (!target.killed) seek(target.row["bossId"].str());
        });
    }

    static void seek(const std::string& monsterIds) {
        std::vector<std::string> wanted = util::split(monsterIds, ",");
        for (const std::string& id : NetCC::getNearGhost(Const::GHOST_MONSTER))
            if (std::ranges::count(wanted, NetCC::getGhostByID(id).NetAttr(Const::net_template_id).str()))
                return CCGhostManager::selectSomeOne(id);
        net().sendPbMsg(C_1135_IdMsg, {{"strValue", monsterIds}});
    }

    void walkToTarget(const Value& answer) const {
        constexpr int kNotOnThisMap = -1, kFightsByItselfUpTo = 200;
        if (answer["result"] == kNotOnThisMap) {
            net().showErrTxt("当前地图没有目标");
            LayerManager::open("Panel_boss_xuanshang", {{"grade", tier_}});
        }
        if (answer["result"] != 0 || !answer["msg"]) return;
        MainRole::startAutoMoveToMap(
            {.mapId = net().mCurMapId,
             .x = answer["msg"]["intValue"].i(),
             .y = answer["msg"]["intValue2"].i(),
             .flag = Const::move_to_pos,
             .taskTarget = net().mLevel <= kFightsByItselfUpTo ? Value("autofight") : Value()});
    }

    int tier_ = -1;
    std::vector<Target> targets_;
    Com_listView list_;
};
PAGE(Panel_xsbosstip, .sampleMap = "m30302");
