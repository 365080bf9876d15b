/*
 * Draws one day of a sign-in calendar, and a grid of such days, picking from the day's status
 * whether it offers signing, paid making up or neither.
 */
#include "app/panels/operator/sign_in.h"

#include "app/manager/prompts/PromptManager.h"

void SignInPage::showDay(Node place, const EventPageRow& day, TabDot dot) {
    const int status = day["status"].i();
    // Since midnight that day is a missed one, and the same request would make up for it, unasked and for diamonds.
    auto sign = [this, day, dot] {
        if (today() == date_) claim(day, {.dot = dot});
        else query();
    };
    ClaimRow(place).show({.status = status, .claim = sign});
    Node toCome = place.find("txt_limit").setVisible(status == Const::Active_NotGet);
    // A missed day gives its place to "btn_buqian". A day to come drops the button only where
    // "txt_limit" is there to stand in for it.
    if (status == kMissed || toCome.visible()) place.get("btn_get").setVisible(false);

    auto ask = [this, day] {
        // Lists count from 1, so "x:price" has its price at 2. Nothing is claimed until the prompt
        // is confirmed, and then without touching a dot.
        PromptManager::showPrompt(LangConst("txt_qdhd_qfqd_1", paraOf(day)[2].num()), whileShown([this, day] { claim(day, {}); }));
    };
    place.get<Button>("btn_buqian").onClick(ask).setVisible(status == kMissed);
}

void SignInGridPage::draw() {
    showRows("list", rows(), [this](Node cell, const EventPageRow& day) {
        const Value prize = day["rewards"][1];
        cell.get<Text>("txt_day").set(day["conditoDesc"].str());
        showReward(cell.get("icon"), prize);
        cell.get<Text>("txt_title").set(ItemConst::getItemName(prize["id"])).setColor(MyUtil::getItemQualityColor4b(prize["id"]));
        showDay(cell, day, TabDot::RollsUp);
    });
}
