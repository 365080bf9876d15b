// The dialog of the gem dungeon's NPC: enter, buy an entry, sweep those that are left, or summon the gambling saint.
#include <optional>

#include "app/manager/config/activity.h"
#include "app/manager/config/vip.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/server_days.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

// The numbers on show come from the server: onOpen() asks for them, and the answers to buying,
// sweeping and summoning bring them up to date. Until the first answer there is no price to quote,
// so buying and sweeping do nothing.
class Panel_gemmap : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kFirstDayOfSweeping = 8;
        widget = LayerManager::LoadWidget("uilayout/UI_baoshifuben_npcfunction.csb");
        showTerms();
        widget.get("btn_enter").onClick([this] {
            net().enterMap(activity()["mapID"][1]);
            close();
        });
        widget.get("btn_add").onClick([this] { offerEntry(); });
        // Sweeping appears from the server's eighth day on; on day 7 the button is still hidden.
        widget.get("btn_sd").onClick([this] { offerSweep(); }).setVisible(game::getSvrOpenDay() >= kFirstDayOfSweeping);
        widget.get("btn_zh").onClick([this] { ask(C_1132_NULL, {}); });
        // Hides the summon button until the server has told how many summons there are.
        showSummons(0);

        // The sweep and the summons are asked for without handlers of their own; their answers are
        // taken here.
        on(S_1131_Int2IdMsg, ifGranted([this](const Value& body) { handleSwept(body); }));
        on(S_1132_IntIdMsg, ifGranted([this](const Value& body) {
            showSummons(body["intValue"].i());
            LayerManager::open("Panel_bet");
        }));
        return widget;
    }

    void onOpen(const Value&) override {
        // Asked at each opening. A failed answer leaves the numbers as they were.
        net().sendPacketCallBack(C_1116_NULL, {}, whileOpen([this](const Value& body, int result) {
            if (result != 0) return;
            takeEntries(body);
            showSummons(body["y"].i());
        }));
    }

private:
    static Value activity() { return getGameActivityById(Const::Activity_Gem); }

    void showTerms() const {
        Value level = getGemMapInfoByKey("lv")["value"][1];
        // The level is tinted by whether the player has reached it; this is display only and does
        // not block the enter button.
        showMet("txt_enter_level", level.str() + LangConst("common_level"), net().getPlayerValue(Const::net_level).i() >= level.i());
        widget.get<Text>("txt_skeep_time").set(getGemMapInfoByKey("time")["value"][1].str() + LangConst("time_minute2"));
        MyUtil::setItemInfo(widget.get("icon_reward"), {.id = activity()["fbInfoPanelItems"][1], .is_bind = 0});
    }

    void showMet(const char* node, const std::string& text, bool met) const { widget.get<Text>(node).set(text).setColor(metTint(met)); }

    void showEntries(int left, int total) const { showMet("txt_nums", formatText("%d/%d", {left, total}), left > 0); }

    void showSummons(int count) const {
        // The count doubles as the condition: at 0 the button goes, and the row is arranged again
        // to suit.
        widget.get("btn_zh").setVisible(count > 0).get<Text>("text").set(formatText("(%d)", {count}));
        Layout::arrange(widget.get("lay_buttons"));
    }

    void takeEntries(const Value& body) {
        // The order must match the fields of Entries: total, price, x. The entries left are shown
        // but not kept. Both the first query and a purchase answer with this same body.
        entries_ = {body["totalCount"].i(), body["gold"].i(), body["x"].i()};
        showEntries(body["count"].i(), entries_->total);
    }

    void handleSwept(const Value& body) {
        // A sweep's answer brings a new total but no price, so the other fields are kept. If the
        // first answer never came there is nothing to update, and the total is still shown.
        if (entries_) entries_->total = body["intValue2"].i();
        // A sweep uses up the entries, hence 0 left.
        showEntries(0, body["intValue2"].i());
        showSummons(body["intValue"].i());
    }

    void offerEntry() {
        if (!entries_) return;
        // The answer to the purchase holds the new price as well, so the next offer quotes it.
        auto buy = whileOpen([this] { ask(C_1117_NULL, {}, [this](const Value& body) { takeEntries(body); }); });
        PromptManager::showPrompt(LangConst("tips_buy_nums", entries_->price), buy, {}, {{"check", Const::GEM_MAP_ADD}, {"ofToday", true}});
    }

    // Who could still buy entries is told so first.
    void offerSweep() {
        constexpr int kFreeEntries = 5;
        if (!entries_) return;
        // What may still be bought is the free entries plus those of the VIP level, less the total
        // so far: 5 + 3 - 6 leaves 2. At 0 or below there is nothing to point out, and the sweep
        // starts without a question.
        int forSale = kFreeEntries + getVipInfoByLv(net().getPlayerValue(Const::net_vip))["baoshiTime"].i() - entries_->total;
        auto sweep = whileOpen([this] { ask(C_1131_NULL, {}); });
        if (forSale <= 0) sweep();
        else PromptManager::showPrompt(LangConst("txt_sd_gem", entries_->x, forSale), sweep);
    }

    struct Entries {
        int total, price;
        int x;                                     // the first number of the question before a sweep
    };
    // Empty is kept apart from zeros, so that no price of 0 is offered before the answer.
    std::optional<Entries> entries_;               // once the server has told
};
PANEL(Panel_gemmap, .notHideMainUI = true);
