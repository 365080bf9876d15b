/*
 * Keeps the claim statuses of the hall's gifts by type and sends the claims. Choosing a tab sets
 * the current type, draws from what is remembered, then queries the server; the reply replaces
 * that type's statuses and draws again. Subclasses supply draw(), which hands their config rows to
 * the show methods, and a tap on a gift shown there ends in claim().
 */
#include "app/panels/game_hall/hall_gift_page.h"

#include "app/const/Const.h"
#include "app/myutil/membership.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/window.h"

const HallGiftPage::Messages HallGiftPage::kPrivileges{C_1907_IntIdMsg, C_1908_Int2IdMsg};
const HallGiftPage::Messages HallGiftPage::kMembership{C_1905_IntIdMsg, C_1906_Int2IdMsg};

void showHallFrame(Node page, const Value& tab) {
    MyUtil::downAndLoadTexture(page.get("bg"), tab["imgId"], true);
    std::string heading = tab["imgTitle"].str();
    page.get<Text>("txt_heading").set(tab["title"]);
    Image art = page.get<Image>("img_heading");
    if (!heading.empty()) MyUtil::downAndLoadTexture(art, heading, true);
    art.setVisible(!heading.empty() && art.loaded());          // a stand-in would cover the words

    if (const Node button = page.find("btn_member")) MyUtil::setKZLZBtn(button.as<Button>(), 1);
    if (const Node button = page.find("btn_yearly")) MyUtil::setKZLZBtn(button.as<Button>(), 2);
}

Node HallGiftPage::init(const Value&) {
    widget = LayerManager::LoadWidget(layout_);
    onWhileShown(messages_.query, [this](const Value& told) { takeStatuses(told["msg"], told["result"].i()); });
    return widget;
}

void HallGiftPage::onOpen(const Value& tab) {
    type_ = tab["type"].i();
    // A type met for the first time needs an empty record, as draw() reads it before the reply is
    // in.
    if (!statuses_[type_]) statuses_.set(type_, Record{});
    showHallFrame(widget, tab);
    draw();
    // Statuses don't name their type, so an answer must not come as an event: by then another gift may be shown.
    net().sendPacketCallBack(messages_.query, {{"intValue", type_}},
                             whileShown([this](const Value& reply, int result) { takeStatuses(reply, result); }));
}

void HallGiftPage::takeStatuses(const Value& body, int result) {
    if (result != 0 || !body) return;
    Value statuses = Record{};
    // The single status goes to position 0 and the list follows from 1: status 1 with the list 2,
    // 0 gives {0: 1, 1: 2, 2: 0}.
    int position = kOnlyGift;
    statuses.set(position, body["status"].i());
    for (const Value& entry : body["list"].items()) statuses.set(++position, entry["intValue"].i());
    statuses_.set(type_, statuses);
    draw();
}

int HallGiftPage::statusOf(int position) const { return statuses_[type_][position].i(); }

void HallGiftPage::showGift(Node cell, const Value& row, int position) {
    ClaimRow(cell).show({.status = statusOf(position), .rewards = row["items"], .claim = [this, row, position] { claim(row, position); }});
}

void HallGiftPage::showOnlyGift(const Value& row, std::function<void()> go) {
    showPrizes(widget.get("list_prizes"), row["items"]);
    ClaimRow(widget).show({.status = statusOf(kOnlyGift), .claim = [this, row] { claim(row, kOnlyGift); }, .go = std::move(go)});
}

void HallGiftPage::claim(const Value& row, int position) {
    Value request = Record{{"intValue", type_}};
    // A listed gift is claimed by its row's "lv", though its status is kept by position.
    if (position != kOnlyGift) request.set("intValue2", row["lv"]);
    // The type is captured as the request goes out, because another tab may be current when the
    // answer arrives.
    ask(messages_.claim, request,
        {
            .store = [this, position, type = type_] { statuses_[type].set(position, Const::Active_HasGet); },
            .draw = [this] { draw(); },
        });
}
