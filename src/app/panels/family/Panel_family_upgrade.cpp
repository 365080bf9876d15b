// What the guild's next level brings and costs: {familyLv, familyMoney}.
#include "app/myutil/colored.h"
#include "app/panels/family/guild.h"
#include "app/ui/answers.h"

// Sets the guild's present level beside the next one and asks the server for the upgrade once the
// player confirms. Data enters twice, through onUpdate with the window's arguments and through a
// granted answer to the request, and both ways end in show(). The answer carries the remaining
// funds but no level, so level_ remembers the one last shown and the answer counts one up from it.
class Panel_family_upgrade : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_banghui_shengji.csb");
        widget.get("btn_shengji").onClick([this] {
            if (ask(C_855_NULL, {})) net().sendMsgAndGetFamilyInfo();
        });
        widget.get("btn_close").onClick([this] { close(); });
        on(S_855_IntStrMsg, ifGranted([this](const Value& outcome) {
            // Only intValue 1 means that the guild has risen. The funds come as text in strValue,
            // hence num().
            if (outcome["intValue"] != 1) return;
            show(level_ + 1, outcome["strValue"].num());
            LayerManager::cameUnderTheFinger();    // the next level's price
        }));
        return widget;
    }

    void onUpdate(const Value& args) override { show(args["familyLv"].i(), args["familyMoney"].num()); }

private:
    void show(int level, double funds) {
        level_ = level;
        Value now = GameConfigManager::getGameFamilyUpLvByLv(level);
        // Past the top level there is no row, and the empty value switches the window to its
        // "full" state below.
        Value next = GameConfigManager::getGameFamilyUpLvByLv(level + 1);
        showLevel(now, "", "txt_count1");
        showLevel(next, "_0", "txt_count2");
        widget.get<Text>("txt_zijin_2").set(Value(funds));
        // The price stands in the row of the level being left, not in that of the level being
        // reached.
        widget.get<Text>("txt_zijin_1").set(now["cost"]).setColor(metTint(funds >= now["cost"].num()));
        for (const char* ofNext : {"lay_next", "txt_zijin", "txt_zijin_1", "btn_shengji"}) widget.get(ofNext).setVisible(bool(next));
        widget.get("img_full").setVisible(!next);
        widget.get<Button>("btn_close").setTitle(next ? "取消" : "确定");
        Layout::arrange(widget.get("img_diban_1"));
    }

    void showLevel(const Value& row, const std::string& ending, const char* limit) const {
        // A missing row leaves the old texts in place; for the next level show() hides "lay_next"
        // then.
        if (!row) return;
        widget.get<Text>("txt_dengji" + ending).set(LangConst("family_lv") + row["lv"].str());
        widget.get<Text>(limit).set(row["maxCount"]);
        // The same number indexes the table and names the widget: 2 with the ending "_0" fills
        // "txt_attribute2_0".
        for (int at : {1, 2, 3}) {
            std::string line = MyUtil::getMagicAttrTxt(row["magicIds"][at], row["magicPars"][at], {.colon = ":"});
            widget.get<UIRichText>("txt_attribute" + std::to_string(at) + ending).setString(line);
        }
    }

    int level_ = 1;
};

static Value sample() { return {{"familyLv", 6}, {"familyMoney", 860000}}; }
PANEL(Panel_family_upgrade, .layerLv = 3, .shade = 0, .esc = true, .sample = sample);
