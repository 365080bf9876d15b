// The channel's personal service for those who have recharged much, and how far the player is from it.
#include "app/manager/config/vip.h"
#include "app/myutil/commands.h"
#include "app/ui/items/item_face.h"
#include "app/ui/window.h"

// Asks the server for the player's standing on opening and after each successful recharge, and
// draws only when the answer arrives. The answer is kept in standing_: -1 closes the panel, 0
// opens the contact to the player, and a positive number is what is still missing. The texts,
// pictures and rewards come from the configured offer, and the contact buttons check standing_
// again at each click.
class Panel_chaoji_vip : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_vip_chaoji.csb");
        widget.get("btn_recharge").onClick(MyUtil::showRechargePanel);
        on(S_1844_Int2IdMsg, [this](const Value& event) {
            // A failed query leaves both the standing and the drawn page as they were.
            if (event["result"].i() != 0) return;
            standing_ = event["msg"]["intValue2"].i();
            if (standing_ == kWithdrawn) close();
            else if (const Value offer = GameConfigManager::getGameChaojiVip()) updateUI(offer);
        });
        on(EVENT_RECHARGE_SUCCESS, query);         // else it goes on asking for what was just paid
        return widget;
    }

    void onOpen(const Value&) override { query(); }

private:
    static void query() { net().sendPbMsg(C_1844_NULL); }

    static constexpr int kWithdrawn = -1, kDiamondsPerYuan = 100, kRewardQuality = 7;

    void updateUI(const Value& offer) {
        MyUtil::downAndLoadTexture(widget.get("bg"), offer["img"], true);
        const Node code = widget.get("img_code").setVisible(bool(offer["code"]));
        if (offer["code"]) MyUtil::loadTextureToVirutalSize(code, offer["code"].str() + ".png", true);
        // With 50 yuan missing the line names 5000 diamonds. The factor 1.0 comes first, so the
        // product is computed as a double and cannot overflow an int. At 0 the line is hidden.
        widget.get<Text>("txt_progress").set(LangConst(offer["desc"].str(), standing_ * 1.0 * kDiamondsPerYuan)).setVisible(standing_ > 0);

        // Both contact buttons share this handler. The address is copied in, while standing_ is
        // read through the panel at the click, so it is the latest answer that counts.
        auto contact = [this, url = offer["url"].str()] {
            if (standing_ != 0) net().showErrTxt(LangConst("cjvip_txt_1"));
            else if (!url.empty()) MyUtil::openUrlWeb(url);
        };
        // At most one of the two buttons shows: btn_number whenever the offer has a kz, which is
        // also its title, and btn_link when it has only an address. With neither, lay_contact is
        // hidden too.
        widget.get("btn_link").onClick(contact).setVisible(!offer["url"].str().empty() && !offer["kz"]);
        const Button number = widget.get<Button>("btn_number");
        number.setTitle(offer["kz"].str());
        number.onClick(contact).setVisible(bool(offer["kz"]));
        widget.get("lay_contact").setVisible(offer["kz"] || !offer["url"].str().empty());
        // Comes after the visibility changes, so that the row is laid out for the buttons that are
        // now shown.
        Layout::arrange(widget.get("lay_buttons"));

        Com_listView(widget.get("list_reward"), offer["rewardPar"], [](Node cell, const Value& reward) {
            MyUtil::setItemInfo(cell.get("node_item"), {.id = reward[1], .count = reward[2], .quality = kRewardQuality});
            showItemName(cell.get("txt_name"), reward[1]);
        });
    }

    int standing_ = 0;                             // yuan that are missing
};
PANEL(Panel_chaoji_vip);
