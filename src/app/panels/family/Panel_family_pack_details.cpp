// Who got what of a red packet: {strId, openType = 1 when the player has just opened it, callFunc(the player's share)}.
#include "app/AppUtil.h"
#include "app/panels/family/guild.h"

// Shows a red packet with its receivers and the time it has left. Each update asks the server for
// the packet named by strId; a failed answer changes nothing, a good one reports the player's
// share if asked to and then goes to show, which fills the texts, the list and the countdown.
class Panel_family_pack_details : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_banghui_hongbao1.csb");
        MyUtil::downAndLoadTexture(widget.get("img_hongbao_bh"), "imgbg/bh_hongbao1.png", true);
        receivers_ = Com_listView(widget.get("ListView_1"), List{}, [](Node row, const Value& receiver) {
            row.get<Text>("txt_name").set(net().getRealName(receiver["strValue"]));
            row.get<Text>("txt_count").set(receiver["intValue"].str() + "钻石");
        });
        widget.get("Button_1").onClick([this] { close(); });
        return widget;
    }

    void onUpdate(const Value& args) override {
        net().sendPacketCallBack(C_897_IdMsg, {{"strValue", args["strId"]}}, whileOpen([this, args](const Value& packet, int result) {
            if (result != 0) return;
            // callFunc is touched only when openType is 1, so a caller that merely shows a packet
            // can leave it out, as the sample below does.
            if (args["openType"] == 1) args["callFunc"](ownShare(packet));
            show(packet);
        }));
    }

private:
    // Compares with mOriganlName, not with the getRealName form that the rows show. A player who
    // isn't among the receivers gets 0.
    static double ownShare(const Value& packet) {
        for (const Value& receiver : packet["list"].items())
            if (receiver["strValue"] == net().mOriganlName) return receiver["intValue"].num();
        return 0;
    }

    void show(const Value& packet) {
        widget.get<Text>("txt_minzi1").set(net().getRealName(packet["name"]) + "的红包");
        widget.get<Text>("txt_shuliang1").set(packet["gold"]);
        widget.get<Text>("txt_shijian1").set(packet["count"]);
        receivers_.setData(packet["list"]);
        // Both times are in milliseconds: a packet that ends 90000 ms after the server's present
        // time has 90 seconds left. One that has lapsed gives a negative number.
        const double left = (packet["time"].num() - net().getServerTime()) / 1000;
        auto expire = [this] { showRunning(false); };
        // The countdown's result picks the label at once, and expire switches it later, when a
        // running count ends.
        showRunning(bool(MyUtil::showCountDown(widget.get("txt_shijian_0"), left, AppUtil::kShortClock, expire)));
    }

    void showRunning(bool runs) const {
        widget.get<Text>("txt_shijian_0_0").set(runs ? "剩余时间" : "已到期");
        widget.get("txt_shijian_0").setVisible(runs);
    }

    Com_listView receivers_;
};

static Value sample() { return {{"strId", "packet-1"}}; }
PANEL(Panel_family_pack_details, .layerLv = 3, .shade = 1, .esc = true, .sample = sample);
