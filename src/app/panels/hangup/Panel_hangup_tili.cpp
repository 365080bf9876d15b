// Offline hosting for stamina: the stock, and four maps to choose from with what the pet needs to survive there.
#include "app/AppUtil.h"
#include "app/const/privileges.h"
#include "app/control/AIManager.h"
#include "app/manager/config/hangup.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/maps.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/commands.h"
#include "app/myutil/map_conditions.h"
#include "app/panels/hangup/hang_up_page.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"

namespace {

// Lists one map of each type and the current map, and starts hosting on the one chosen. The answer
// to 3027 brings the stock in minutes; showStock displays it and hands it to AIManager as hours,
// which start reads back to refuse an empty stock. A closed map is refused as well, while a
// missing ability of the pet only leads to a prompt that the player may override. A change of pet
// refreshes the list, so that the abilities are checked again.
constexpr int kMapTypes = 3, kEasyType = 1;
// initMapData pushes the current map after one row for each type, so it is row 4. showMap tells it
// by this position and not by its id, since the same map may also stand among the first three.
constexpr int kCurrentMapRow = kMapTypes + 1;
constexpr Color kHeading{255, 222, 120};

// Click handlers keep copies of this after the cell is drawn. The copies hold only pointers and a
// view, so the texts must be literals or live as long.
struct Requirement {
    const char* words;
    std::string_view ability;                      // a field of the pet's record
    const char* window;                            // where it can be had
};

// A type other than 2 and 3 needs nothing: its empty ability passes checkHaveCondition, and its
// null window leaves the words without a link.
Requirement requirementOf(const Value& entry) {
    switch (entry["type"].i()) {
        case 2: return {"麻痹之心", "mabi", "Panel_czth"};
        case 3: return {"群麻5个", "aoe", "Panel_pet_base"};
        default: return {"无", "", nullptr};
    }
}

bool checkHaveCondition(const Requirement& need) {
    if (need.ability.empty()) return true;
    const Value& pet = net().getHeroInfo();
    // Without a pet, or without a config row for its level, the condition fails; the field itself
    // must be at least 1.
    return pet && GameConfigManager::getHeroByLv(pet["lv"]) && pet[need.ability].i() >= 1;
}

void goFor(const Requirement& need) { MyUtil::clickTaskAction(List{"open", need.window, 1}); }

// The hardest map of each type that the player may enter, then the current one: {mapId, type, isOpen}.
Value initMapData() {
    List entries;
    for (int type = 1; type <= kMapTypes; ++type) {
        const Value rows = GameConfigManager::getHangupMaps(type);
        // Each row that can be entered replaces the one before, so the last in config order wins,
        // and the rows must run from easy to hard. If none can be entered, the first row is listed
        // with isOpen false.
        Value best;
        for (const Value& row : rows.items())
            if (MyUtil::getMapJoinConditions(row["mapId"]).met) best = row;
        entries.push({{"mapId", (best ? best : rows[1])["mapId"]}, {"type", type}, {"isOpen", bool(best)}});
    }
    // The current map need not be among the hosting maps; it then counts as the easy type, which
    // asks nothing of the pet.
    const Value here = GameConfigManager::getGameHangupMapInfoById(net().mCurMapId);
    entries.push({{"mapId", net().mCurMapId}, {"type", here ? here["type"].i() : kEasyType}, {"isOpen", true}});
    return entries;
}

}  // namespace

class Panel_hangup_tili : public HangUpPage {
public:
    Node init(const Value&) override {
        load("UI_hangup_tili.csb");
        for (const char* card : {"img_right1", "img_right2"})
            widget.get(card).onClick([] { LayerManager::open("Panel_vip_base", {{"tab", 2}}); });
        widget.get("txt_get_time").onClick([] { LayerManager::callPanel("Panel_hangup_tili_base", "setSelected", 2); });
        on(EVENT_BUY_VIP_RIGHT, [this] { onRefreshTime(); });
        on(EVENT_PET_CHANGE, [this] { maps_.refresh(); });
        on(S_3027_TempMap, ifGranted([this](const Value& state) { showStock(state["status"].num()); }));
        return widget;
    }

    void onOpen(const Value&) override {
        onRefreshTime();
        setMapList();
        net().sendPbMsg(C_3027_NULL);
    }

private:
    void onRefreshTime() const {
        bool star = net().checkVipLevel(Privilege::kByCard, Privilege::kStarCard);
        bool king = net().checkVipLevel(Privilege::kByCard, Privilege::kKingCard);
        // One hour without cards, 2 with the star card, 3 with the king card and 4 with both.
        int hours = 1 + (star ? 1 : 0) + (king ? 2 : 0);
        widget.get<Text>("txt_time").set(formatText("%d小时", {hours}));
        widget.get<Text>("txt_desc").set(hours > 1 ? "(含特权)" : "");
        MyUtil::setGray(widget.get("img_right1"), !star);
        MyUtil::setGray(widget.get("img_right2"), !king);
    }

    void showStock(double minutes) const {
        // A stock of 90 minutes is shown from 5400 seconds and goes to AIManager as 1.5 hours.
        widget.get<Text>("txt_left_time").set(AppUtil::formatTimer(minutes * 60, AppUtil::kHoursAndMinutes));
        Layout::arrange(widget.get("lay_stock"));
        AIManager::setHangTime(minutes / 60);
    }

    void setMapList() {
        maps_ = Com_listView(widget.get("list_map"), initMapData(), [this](Node cell, const Value& entry, int index) {
            showMap(cell, entry, index == kCurrentMapRow);
        });
    }

    void showMap(Node cell, const Value& entry, bool isCurrent) {
        const Requirement need = requirementOf(entry);
        const bool met = checkHaveCondition(need);
        // Only the current map is marked as forbidden in the list; for the other rows
        // clickStartHangup makes the same check when hosting is started.
        const bool forbidden = isCurrent && !allowsHosting(entry["mapId"]);
        cell.get<Text>("txt_map_name").set(formatText("【%s】", {GameConfigManager::getMapInfo(entry["mapId"])["name"]}));
        auto title = cell.get<Text>("txt_condition_title").set(forbidden ? "当前地图不允许托管挂机" : "必备生存条件:");
        title.setColor(forbidden ? Const::COLOR_RED : kHeading);

        auto condition = cell.get<Text>("txt_conditions").set(forbidden ? "" : need.words).setUnderline(need.window != nullptr);
        condition.setColor(!need.window ? kHeading : metTint(met));
        // The requirement is captured by value, because the local one is gone by the time of the
        // click.
        if (need.window) condition.onClick([need] { goFor(need); });

        Node corner = cell.get("img_type");
        if (isCurrent) showWordedArt(corner, "img_hangup_now.png", "当前", "button");
        else if (met) showWordedArt(corner, "img_hangup_tuijian.png", "推荐", "button.primary");
        else showWordedArt(corner, "img_hangup_war.png", "危险", "button.danger");

        auto button = cell.get<Button>("btn_goto").setTitle(isCurrent ? "开始托管" : "前往托管");
        button.load(isCurrent ? "button.primary" : "button").onClick([this, entry] { choose(entry); });
        MyUtil::setGray(button, !entry["isOpen"]);
    }

    // The order matters: a closed map ends here with its obstacle, a met requirement starts
    // without a question, and only then does the prompt come. Type 1 is always met, so goFor is
    // not reached from here with a null window.
    void choose(const Value& entry) {
        // Start may bring up a second prompt through clickStartHangup, so it waits this long for
        // the first to go.
        constexpr double kUntilPromptIsGone = 0.02;
        const Value map = entry["mapId"];
        const Requirement need = requirementOf(entry);
        if (!entry["isOpen"]) return net().showErrTxt(MyUtil::getMapJoinConditions(map).obstacle());
        if (checkHaveCondition(need)) return start(map);
        PromptManager::showPrompt(formatText("该地图难度太高，推荐激活<br/>宠物<font color='#00FF00'>%s</font>后前往！", {need.words}),
                                  whileOpen([this, map] { widget.after(kUntilPromptIsGone, [this, map] { start(map); }); }),
                                  [need] { goFor(need); }, {{"okTitle", "我不怕死"}, {"cancelTitle", "前往激活"}, {"buttonNum", 3}});
    }

    void start(const Value& mapId) {
        // The hours come from showStock, so this check rests on the last answer to 3027. It comes
        // before clickStartHangup so that nobody is asked about recycling with no stamina left.
        if (AIManager::getHangTime() <= 0) return net().showErrTxt("体力不足，无法托管");
        clickStartHangup(mapId);
    }

    Com_listView maps_;
};
PANEL(Panel_hangup_tili, .daily = true, .sampleCommand = "gmstamina");
