// Donations of coins and diamonds for contribution, with the guild's log and ranking of them.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/net/once.h"
#include "app/panels/family/guild.h"
#include "app/ui/answers.h"

// Offers six donations, built once from the configuration, beside the guild's log and ranking.
// askNews() requests both lists when the panel opens and again when S_912 or S_48 arrives; their
// answers go to showDonations() and showRanking(). A button press goes through donation_, which is
// told when the request is answered or S_912 comes in. The player's own contribution is read from
// Guild, not from these messages.
class Panel_family_play_donation : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_banghui_juanxian.csb");
        MyUtil::downAndLoadTexture(widget.get("img_diban_1"), "imgbg/bh_junzeng.jpg", true);
        showChoices();
        // The row number that the list view passes is shown as the rank as it stands, so the rank
        // depends on showRanking() having sorted the members first.
        ranking_ = Com_listView(widget.get("ListView_1"), List{}, {.showItemBg = true}, [](Node row, const Value& member, int place) {
            row.get<Text>("rank").set(Value(place));
            row.get<Text>("name").set(net().getRealName(member["strValue"]));
            row.get<Text>("gx").set(member["strValue2"]);
        });
        log_ = Com_listView(widget.get("ListView_1_0"), List{}, [](Node row, const Value& gift) {
            std::string donor = MyUtil::shownName(gift["strValue"]);
            row.get<UIRichText>("txt_line")
                .setString(LangConst("family_txt1", donor, gift["intValue"], Guild::currencyName(gift["intValue2"])));
        });
        on(S_910_FamilyDonateResp, ifGranted([this](const Value& donations) { showDonations(donations); }));
        on(S_911_FamilyJXPaiMingResp, ifGranted([this](const Value& ranking) { showRanking(ranking["list"]); }));
        on({S_912_Int2StrMsg, S_48_NULL}, [] { askNews(); });      // that of a donation may have gone with the line
        on({C_856_IntIdMsg, S_912_Int2StrMsg}, [this] { donation_.told(); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_family_gongxian}, [this] { showContribution(); }));
        return widget;
    }

    void onOpen(const Value&) override { askNews(); }

private:
    static void askNews() {
        net().sendPbMsg(C_910_NULL);
        net().sendPbMsg(C_911_NULL);
    }

    void showChoices() {
        constexpr int kOfCurrency = 3;
        // Choices 1 to 3 cost coins and 4 to 6 diamonds. Only the diamond labels start again at 1:
        // choice 5 reads row 5 and fills "banggong_5" and "Button_5", but its price goes to
        // "txt_zuanshi_2".
        for (int choice = 1; choice <= 2 * kOfCurrency; ++choice) {
            Value row = GameConfigManager::getGameFamilydonations()[choice];
            bool coins = choice <= kOfCurrency;
            std::string label = coins ? "txt_yuanbao_" + std::to_string(choice) : "txt_zuanshi_" + std::to_string(choice - kOfCurrency);
            widget.get<Text>(label).set(row["count"].str() + Guild::currencyName(coins ? Guild::Coins : Guild::Diamonds));
            widget.get<Text>("banggong_" + std::to_string(choice)).set(row["gxd"]);
            widget.get("Button_" + std::to_string(choice)).onClick([this, choice] { donate(choice); });
        }
    }

    void donate(int choice) {
        // Only the number of the choice is sent, neither price nor currency, so the buttons must
        // keep the numbering of the configuration rows.
        donation_.pay([&] { return ask(C_856_IntIdMsg, {{"intValue", choice}}); });
    }

    void showDonations(const Value& donations) const {
        // The count goes into net() first, because checkFamily() gets no argument and the label
        // below reads the shared number, not the message.
        net().setDonations(donations["count"].i());
        RedNodeManager::checkFamily();
        widget.get<Text>("txt_jinri_0").set(net().mFamilyJuanXianNum);
        widget.get<Text>("txt_dangqian_2").set(donations["type"]);
        log_.setData(donations["list"]);
    }

    void showRanking(const Value& members) const {
        // Compares as numbers, so 100 stands before 20, which a comparison of texts would reverse.
        // An absent list skips the sort but is still handed to the view.
        if (members) members.sort([](const Value& a, const Value& b) { return a["strValue2"].num() > b["strValue2"].num(); });
        ranking_.setData(members);
        showContribution();
    }

    // Runs after each ranking, which fills the label once the panel has opened, and again when the
    // contribution attribute changes.
    void showContribution() const { widget.get<Text>("txt_dangqian_1").set(Value(Guild::contribution())); }

    Com_listView ranking_, log_;
    SlowPayment donation_;
};
PANEL(Panel_family_play_donation, .shade = 0);
