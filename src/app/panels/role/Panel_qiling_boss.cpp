// The dialog of the NPC who lets the player into a weapon-spirit dungeon for a ticket.
#include "app/manager/config/immortal.h"
#include "app/manager/config/items.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/window.h"
#include "app/util.h"

// Looks up the dungeon that belongs to the NPC, shows its level and ticket requirements and asks
// to enter. onOpen fills map_ and ticket_, on which the other methods depend, and the requirements
// are redrawn whenever the bag changes. Entering is first checked here by refusal(), but a
// successful purchase skips that check.
class Panel_qiling_boss : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_qilingfuben_npcfunction.csb");
        widget.get("btn_enter").onClick([this] { enter(); });
        widget.get("btn_buy").onClick([this] { buy(); });
        return widget;
    }

    void onOpen(const Value& args) override {
        // With no row for this NPC, map_ keeps its default, ticket_ stays empty, and the ticket
        // and rewards are hidden.
        Value row = dungeonOf(args["par2"]);
        if (row) map_ = row["toMapId"];
        ticket_ = util::splitList(row["needItem"], ",");
        MyUtil::showItems(widget.get("listv_items"), util::splitList(row["items"], ","));
        for (const char* part : {"lay_ticket", "lay_rewards"}) widget.get(part).setVisible(bool(row));
        showRequirements();
        Layout::arrange(widget);
        on(EVENT_BAG_CHANGE, [this] { showRequirements(); });
    }

private:
    static constexpr int kEntryLevel = 300;

    // The NPC is a field of the row and not its key, so the rows are searched one by one and the
    // first match wins.
    static Value dungeonOf(const Value& npc) {
        for (const auto& [id, row] : GameConfigManager::getQilingTransfer().fields())
            if (row["npcId"] == npc) return row;
        return {};
    }

    void showRequirements() {
        widget.get<Text>("txt_enter_level").set(std::to_string(kEntryLevel) + "级别").setColor(metTint(net().mLevel >= kEntryLevel));
        if (ticket_.empty()) return;
        // Entry 1 of ticket_ is the item and entry 2 the number needed: holding 1 where 2 are
        // needed reads "(1/2)".
        int held = net().getItemCountById(ItemConst::packgeIndex, ticket_[1]);
        widget.get<UIRichText>("txt_nums")
            .setString(MyUtil::htmlLink(GameConfigManager::getItemInfo(ticket_[1])["name"][1].str(), kMetColor) +
                       colored(formatText("(%d/%d)", {held, ticket_[2].i()}), holdsCost(ticket_)));
    }

    // Why the player may not enter, if so. After a purchase the last word is the server's.
    const char* refusal() const {
        // The flag passes over the level check as well as the ticket count.
        if (hasBought_) return nullptr;
        if (net().mLevel < kEntryLevel) return "等级不足";
        // A dungeon without a ticket asks for the level alone.
        return ticket_.empty() || holdsCost(ticket_) ? nullptr : "消耗品不足";
    }

    // The dialog closes in either case, also after a refusal.
    void enter() {
        if (const char* reason = refusal()) net().showErrTxt(reason);
        else net().enterMapCostItem(map_);
        close();
    }

    void buy() {
        auto bought = whileOpen([this](const Value& answer) {
            // Any other result leaves the flag unset, so the local checks keep applying.
            if (answer["result"] != 0) return;
            showRequirements();
            hasBought_ = true;
        });
        offerToBuy(ticket_[1], 1, {{"onBuySuc", bought}});
    }

    Value map_ = "m81401";
    Value ticket_;                                 // its id, and how many an entry costs
    bool hasBought_ = false;
};

static Value sample() { return {{"par1", 1}, {"par2", GameConfigManager::getQilingTransfer()["1"]["npcId"]}}; }
PANEL(Panel_qiling_boss, .noTop = true, .sample = sample);
