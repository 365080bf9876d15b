// The six places of a tier with the cards worn there; beside them what all worn cards give, or the cards that are not worn.
#include <array>

#include "app/manager/config/treasures.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/cards/card_grid.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/attributes/card_attributes.h"
#include "app/ui/attributes/overview.h"
#include "app/ui/players/monster_picture.h"
#include "app/ui/window.h"

using namespace Cards;
using namespace GameConfigManager;

namespace {

// Draws the six slots of the selected tier, its suit bonus, the totals over all tiers and the bag.
// The state behind it is tier_, better_ and display_: the cells read them when they are drawn, so
// each is set before the lists are refreshed. Wearing or upgrading a card runs through
// handleCardChange, which renews everything; the callback of followCards renews just the slots,
// the dots and the suit.
constexpr const char* kStarTags[] = {"shenka_1lv.png", "shenka_2lan.png", "shenka_3zi.png", "shenka_4cheng.png", "shenka_5hong.png"};
const MyUtil::AttrStyle kPlainColon{.colon = ":"};

SetText gradesOf(int tier) {
    SetText set;
    // A slot without a card adds an empty grade, so the set is given six entries for any tier.
    for (int slot = 1; slot <= kSlots; ++slot) set.add({}, wornAt(tier, slot)["lv"]);
    return set;
}

std::string suitBlock(const Value& suit, int count) {
    // The texts spell out the 6 and do not take it from kSlots, so they have to change along with
    // it. Four matching cards give a red (4/6).
    const std::string counted = count >= kSlots ? "<font color='#00FF00'>(6/6)</font><br/>"
                                                : formatText("<font color='#FF0000'>(%d/6)</font><br/>", {count});
    return suit["conDesc"].str() + counted + MyUtil::getMagicAttrLines(suit["basicMagicId"], suit["basicMagicPar"], kPlainColon) + "<br/>";
}

// The highest suit that is reached and the one after it; without any, the first alone.
std::string suitText(int tier) {
    const SetText set = gradesOf(tier);
    const auto [reached, next] = set.tiers(getCardSuitByType(tier));
    std::string text;
    for (const Value& suit : {reached, next})
        if (suit) text += suitBlock(suit, set.count(suit["lv"].i()));
    return text;
}

std::string totalText() {
    AttrSums sums;
    for (int tier = 1; tier <= kTiers; ++tier)
        for (int slot = 1; slot <= kSlots; ++slot)
            if (Value card = wornAt(tier, slot)) sums.addAll(card["basicMagicId"], cardValuesAt(card, starAt(tier, slot)));
    if (sums.attributes().empty()) return "<font color='#9A948A'>尚未穿戴神卡</font>";
    return MyUtil::getMagicAttrLines(sums.attributes(), sums.values(), kPlainColon);
}

}  // namespace

class Panel_shenka_info : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_shenka_tab.csb");
        views_ = Com_tab({widget.get("tab_1"), widget.get("tab_2")}, [this](int view) {
            widget.get("lay_attr").setVisible(view == 1);
            widget.get("lay_bag").setVisible(view == 2);
        });
        // Both calls come before the lists, because the first tier is selected further down in
        // init and its cells read display_ for the empty slots and better_ for the dots.
        takeDisplayRows();
        findBetterCards();
        // Starts empty and gets its slots from showTier. It has to be there before tiers_ selects
        // an entry, as that selection calls showTier.
        slots_ = Com_listView(widget.get("list_card"), 0, [this](Node cell, const Value&, int slot) { showSlot(cell, slot); });
        tiers_ = Com_listView(widget.get("list_rank"), kTiers, [this](Node cell, const Value&, int tier) { showTierTab(cell, tier); });
        tiers_.addSelectListener([this](Node, const Value&, int tier) { showTier(tier); }).setSelected(1);
        bag_.init(widget, {});
        SetText::showIn(widget.get("list_attr"), totalText());
        return widget;
    }

    void onOpen(const Value&) override {
        on(EVENT_CARD_WEAR, [this] { handleCardChange(); });
        on(EVENT_CARD_UP, [this] { handleCardChange(); });
        followCards(widget, [this] { showSlotsAndDots(); });
        followSpirit(widget.get("txt_exp"));
        for (const char* way : {"txt_get", "lay_get"})
            widget.get(way).onClick([] { LayerManager::callPanel("Panel_shenka", "changeSubSelectedByIndex", kRefining); });
    }

private:
    void takeDisplayRows() {
        for (const auto& [id, card] : getAllCard().fields())
            if (size_t place = static_cast<size_t>(card["place"].i()); card["lv"] == 1 && place < display_.size()) display_[place] = card;
        for (int tier = 1; tier <= kTiers; ++tier)
            for (int slot = 1; slot <= kSlots; ++slot)
                if (Value worn = wornAt(tier, slot)) display_[static_cast<size_t>(cardPlace(tier, slot))] = worn;
    }

    void findBetterCards() {
        // Starts from nothing, so that a place loses its mark once the bag has no better card for
        // it.
        better_ = Record{};
        for (const Value& record : records().items()) {
            const Value card = cardOf(record);
            if (beatsWornCard(card)) better_.set(card["place"], true);
        }
    }

    void showTierTab(Node cell, int tier) const {
        bool hasBetter = false;
        for (int slot = 1; slot <= kSlots; ++slot) hasBetter |= better_.has(cardPlace(tier, slot));
        cell.get<Text>("title").set(LangConst["card_rank_text"][tier]);
        RedNodeManager::showRed(cell, hasBetter);
    }

    void showTier(int tier) {
        // Has to be set before setData, since showSlot takes the tier from this field and not from
        // a parameter.
        tier_ = tier;
        slots_.setData(kSlots);
        widget.get<Text>("txt_suit_title").set(LangConst["cand_rank_suit"][tier]);
        SetText::showIn(widget.get("list_suit"), suitText(tier));
    }

    void showSlot(Node cell, int slot) const {
        constexpr Color kEmpty{170, 170, 170};
        const int place = cardPlace(tier_, slot), star = starAt(tier_, slot);
        const Value worn = wornAt(tier_, slot);
        const Value card = worn ? worn : display_[static_cast<size_t>(place)];
        cell.get<Text>("txt_name").set(card["bossName"]).setColor(worn ? gradeColor(card["lv"]) : kEmpty);
        MyUtil::downAndLoadTexture(cell.get("img_frame"), formatText("imgbg/shenka_kapai%d.jpg", {card["lv"]}), true);
        showCardPicture(cell.get("img_card"), card);
        cell.get("img_cover").setVisible(!worn);
        cell.get("lay_empty").setVisible(!worn);
        cell.get("lay_worn").setVisible(bool(worn));
        cell.get("lay_star").setVisible(bool(worn));
        if (worn) {
            showArtOver(cell.get("img_star"),
                        kStarTags[std::clamp<size_t>(static_cast<size_t>(worn["lv"].i()), 1, std::size(kStarTags)) - 1]);
            cell.get<Text>("txt_star").set(star);
            showCardAttributes(cell, worn, star);
        }

        for (const std::string kind : {"wear", "replace"}) {
            const Node button = cell.get("btn_" + kind);
            // The tier is copied when the cell is drawn. Through [=] alone the click would read
            // tier_ at that later moment.
            button.onClick([=, tier = tier_] { LayerManager::open("Panel_shenka_wear", {{"rank", tier}, {"pos", slot}, {"b_type", kind}}); });
            RedNodeManager::showRed(button, better_.has(place));
        }
        cell.get("btn_up").onClick([=, tier = tier_] {
            LayerManager::open("Panel_shenka_up", {{"rank", tier}, {"pos", slot}, {"card_id", worn["id"]}});
        });
    }

    void showSlotsAndDots() {
        // The marks are found anew first, because both the tier tabs and the slots draw their dots
        // from them.
        findBetterCards();
        tiers_.refresh();
        showTier(tier_);
    }

    // Also for a tier that was left before the answer came: the totals and the bag are those of all tiers.
    void handleCardChange() {
        showSlotsAndDots();
        SetText::showIn(widget.get("list_attr"), totalText());
        bag_.refresh();
        RedNodeManager::checkCard();
        RedNodeManager::checkMainCardBtn();
    }

    std::array<Value, kTiers * kSlots> display_;   // by place: the card that an empty slot shows
    Value better_;                                 // the places for which the bag has a higher grade
    int tier_ = 1;
    Com_tab views_;
    Com_listView tiers_, slots_;
    CardGrid bag_;
};
PANEL(Panel_shenka_info);
