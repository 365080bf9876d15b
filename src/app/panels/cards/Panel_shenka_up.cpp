// Raises the star of one place: {rank, pos, card_id = the card worn there}.
#include "app/manager/config/treasures.h"
#include "app/myutil/colored.h"
#include "app/panels/cards/cards.h"
#include "app/ui/window.h"

using namespace Cards;

// The panel changes no data itself. onOpen() keeps the place, the button only sends a request for
// it, and show() reads star and spirit anew whenever EVENT_CARD_UP or a change of the spirit
// arrives.
class Panel_shenka_up : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_shenka_shengxing.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/shenka_bg3.jpg", true);
        return widget;
    }

    void onOpen(const Value& args) override {
        tier_ = args["rank"].i();
        slot_ = args["pos"].i();
        cardId_ = args["card_id"];
        on(EVENT_CARD_UP, [this] { show(); });
        widget.get("btn_ok").onClick([this] { net().sendCardStarUp(tier_, slot_); });
        // followSpirit() writes the number at once but calls back only at later changes, so the
        // first drawing needs the show() below.
        followSpirit(widget.get("txt_have"), [this] { show(); });
        show();
    }

private:
    void show() const {
        const int star = starAt(tier_, slot_);
        const Value row = GameConfigManager::getCardUpAttr(cardPlace(tier_, slot_), star);
        // Past the highest star there is no row, and this emptiness is what swaps lay_step for
        // img_full.
        const Value next = GameConfigManager::getCardUpAttr(cardPlace(tier_, slot_), star + 1);
        showStar(widget.get("lay_now"), row, star);
        showStar(widget.get("lay_next"), next, star + 1);
        // The need stands in the row of the present star: at star 4 the spirit is measured against
        // row 4, not row 5.
        widget.get<Text>("txt_have").setColor(metTint(spirit() >= row["cum"].num()));
        widget.get<Text>("txt_need").set(row["cum"]);
        widget.get("lay_step").setVisible(bool(next));
        widget.get("img_full").setVisible(!next);
    }

    // An empty row hides the item and blanks the percentage.
    void showStar(Node column, const Value& row, int star) const {
        MyUtil::setItemInfo(column.get("node_item"), {.id = cardId_, .is_bind = 0})
            .setTextTypeText(formatText("+%d", {star}))
            .setVisible(bool(row));
        column.get<Text>("txt_label").set(row ? "属性加成" : "已满级");
        column.get<Text>("txt_per").set(row ? MyUtil::percentText(row["per"]) : "");
    }

    int tier_ = 1, slot_ = 1;
    Value cardId_;
};
PANEL(Panel_shenka_up, .layerLv = 3, .shade = 1, .sample = [] { return Value{{"rank", 1}, {"pos", 1}, {"card_id", "I5100002"}}; });
