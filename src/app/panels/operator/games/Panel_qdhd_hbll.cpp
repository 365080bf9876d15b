// Red packets, each with a drawn amount of its item, opened for a ticket of the bag.
#include "app/panels/operator/flip_board.h"
#include "app/ui/widgets/looks.h"

namespace {

class Panel_qdhd_hbll : public FlipBoard {
public:
    Panel_qdhd_hbll()
        : FlipBoard({.layout = "UI_qdhd_hbll.csb", .title = "红包来了"}, {.cards = FlipBoardOptions::kAllRows, .list = "list"}) {}

private:
    // Places in the page's description, counted on from the first: the tab to go to is part 4, the
    // ticket item part 5.
    enum DescPart { kTargetTab = 4, kTicket };

    void build() override {
        FlipBoard::build();
        showWords(widget.get("txt_goto"), ActiveLangConst("txt_hd_hbll_1"));
        widget.get("txt_goto").onClick([this] { goToTab(descPart(kTargetTab)); });
        // Bag changes also come for other items, so the counts are redrawn only if the number of
        // tickets differs from the one last shown, and not before there is content.
        onWhileShown(EVENT_BAG_CHANGE, [this] {
            if (content() && tickets() != ticketsShown_) drawCounts();
        });
    }

    int tickets() const { return inBag(descPart(kTicket)); }

    void draw() override {
        FlipBoard::draw();
        // The last row stands for the top prize: its item, with the amount from its "para".
        const Value top = lastRow()["rewards"][1];
        if (top) MyUtil::setItemInfo(widget.get("item_icon"), {.id = top["id"], .count = lastRow()["para"].num()});
    }

    void drawCard(Node cell, const EventPageRow& card) override {
        const bool covered = isCovered(card);
        MyUtil::loadTextureToVirutalSize(cell.get("img_face"), covered ? "hbll_img_1.png" : "hbll_img_2.png", true);
        Node icon = cell.get("icon").setVisible(!covered);
        // Once a card is turned, its "timeStamp" is the amount drawn, so it serves as the count of
        // the row's item.
        if (!covered) MyUtil::setItemInfo(icon, {.id = card["rewards"][1]["id"], .count = card["timeStamp"]});
    }

    void drawCounts() override {
        constexpr int kGlow = 470090;
        widget.get<Text>("txt_ticket").set(ItemConst::getItemName(descPart(kTicket)) + "：");
        ticketsShown_ = tickets();
        widget.get<Text>("txt_count").set(ticketsShown_);
        // This runs after flips and bag changes as well as on a full draw, so the old glow is
        // taken off each card before a new one is added; otherwise they would pile up. Only
        // covered cards glow, and only while there is a ticket to open them with. It needs the
        // cells that FlipBoard::draw has made.
        for (const EventPageRow& card : cards().items()) {
            Node face = cellOf(card).get("img_face");
            MyUtil::removeBinEffectFrom(face);
            if (isCovered(card) && ticketsShown_ > 0)
                MyUtil::showBinEffect(kGlow, face, {.offset = {1, 8}, .blend = true, .createnew = true});
        }
    }

    int ticketsShown_ = 0;
};
PAGE(Panel_qdhd_hbll, .daily = true, .sample = sampleTab(73));

}  // namespace
