// The guild that the server recommends: {familyId, familyName, playerName}.
#include "app/panels/family/guild.h"

// Presents one guild by its name and a player's, with buttons to apply or to see the guild list.
// onUpdate() keeps the guild's id, which apply() sends later.
class Panel_family_tj : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kListTab = 5;
        widget = LayerManager::LoadWidget("UI_family_tj.csb");
        widget.get("btn_list").onClick([] { LayerManager::open(Guild::kWindow, {{"tab", kListTab}}); });
        widget.get("btn_join").onClick([this] { apply(); });
        return widget;
    }

    void onUpdate(const Value& args) override {
        guild_ = args["familyId"];
        widget.get<Text>("txt_family_name").set(args["familyName"]);
        widget.get<Text>("txt_player_name").set(net().getRealName(args["playerName"]));
    }

private:
    void apply() const {
        // The panel closes without waiting for the reply, so the callback captures nothing of it.
        // The message appears only when the result is 0.
        net().sendPacketCallBack(C_852_IntStrMsg, {{"strValue", guild_}, {"intValue", 0}}, [](const Value&, int result) {
            if (result == 0) net().showErrTxt("已发送申请");
        });
        close();
    }

    Value guild_;
};

static Value sample() { return {{"familyId", "g2"}, {"familyName", "听雨阁"}, {"playerName", "yy_s2.长歌"}}; }
PANEL(Panel_family_tj, .noTop = true, .sample = sample);
