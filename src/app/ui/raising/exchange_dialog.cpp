/*
 * Runs a small exchange window on the offers that a subclass supplies. Opening, an accepted
 * answer, a new day and a change of followed values all lead to setInfo(), which asks offer() anew
 * and either fills the window or closes it. Both buttons lead to exchange(), where exchange_
 * handles the payment; it is told of each answer, and also when the first followed value changes.
 */
#include "app/ui/raising/exchange_dialog.h"

#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

namespace {

void showSlot(Node slot, const Value& item) { MyUtil::setItemInfo(slot.get("img_item_dikuang"), {.id = item}); }

}  // namespace

Node ExchangeDialog::init(const Value&) {
    widget = LayerManager::LoadWidget("UI_role_xianli_duihuan.csb");
    return widget;
}

void ExchangeDialog::onOpen(const Value&) {
    widget.get<Text>("txt_title").set(options_.title);
    widget.get<Button>("btn_shuangbei").setTitle(options_.multipleTitle).onClick([this] { exchange(options_.multiple); });
    widget.get<Button>("btn_duihuan").setTitle(options_.singleTitle).onClick([this] {
        // Only the single exchange asks the question first. The prompt is answered later, so
        // whileOpen ties the callback to the dialog.
        if (options_.question.empty()) exchange(1);
        else PromptManager::showPrompt(options_.question, whileOpen([this] { exchange(1); }));
    });
    on(options_.request, [this](const Value& event) {
        // Comes before the test of the result, so that a refusal is told as well.
        exchange_.told();
        if (event["result"].i() > 0) return;
        setInfo();
        onExchanged();
    });
    on(EVENT_DAY_UPDATE, [this] { setInfo(); });
    if (!options_.follows.empty()) {
        // Added at the end, so the count of exchanges stays in front for the next line: {count,
        // money} becomes {count, money, gold, bound gold}. An empty list has no front, hence the
        // test around the block.
        options_.follows.insert(options_.follows.end(), {Const::attr_gold, Const::attr_bind_gold});
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({options_.follows.front()}, [this] { exchange_.told(); }));
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged(options_.follows, [this] {
            setInfo();
            onExchanged();                         // the answer may find the dialog closed
        }));
    }
    // Only the closing at the opening is explained to the player; the later calls ignore the
    // result.
    if (!setInfo() && options_.tellsNoneLeft) MyUtil::showTxtTips("剩余兑换次数不足");
}

bool ExchangeDialog::setInfo() {
    const std::optional<Offer> next = offer();
    // An offer with 0 left is treated like no offer at all.
    const bool isOnOffer = next && next->left > 0;
    if (isOnOffer) showOffer(*next);
    else close();
    return isOnOffer;
}

void ExchangeDialog::showOffer(const Offer& next) const {
    const std::string gain = next.gain.str() + (next.gainName.empty() ? ItemConst::getItemName(next.item) : next.gainName);
    const std::string price = next.price.str() + next.currency;
    const Color priceTint = metTint(next.held >= next.price.num());
    const Text first = widget.get<Text>("text_xiaohao_yuanbao");
    // The first box and its text change their role. With a price item they show the price, and the
    // second box shows the gain behind the arrow. Without one they show the gain, while arrow and
    // second box are hidden and the price stands in "txt_yuanbao_xiaohao".
    if (next.priceItem) {
        showSlot(widget.get("img_item_duihuan"), next.priceItem);
        showSlot(widget.get("img_item_duihuan1"), next.item);
        first.set(price).setColor(priceTint);
        widget.get<Text>("txt_huode_xianli").set(gain);
    } else {
        showSlot(widget.get("img_item_duihuan"), next.item);
        first.set(gain).setColor(Const::COLOR_GREEN);
    }
    widget.get("jiantou").setVisible(bool(next.priceItem));
    widget.get("img_item_duihuan1").setVisible(bool(next.priceItem));
    // Has to follow the changes of visibility above, on which the arrangement of the goods
    // depends.
    Layout::arrange(widget.get("lay_goods"));

    widget.get("Text_shengyucishu").get<Text>("txt").set(numberText(next.left) + LangConst("common_time"));
    widget.get<Text>("txt_yuanbao_xiaohao").set(price).setColor(priceTint).setVisible(!next.priceItem);
    widget.get<Text>("txt_shaungbei_xiaohao")
        .set(next.diamonds.str() + LangConst("common_diamond"))
        .setColor(metTint(hasDiamonds(next.diamonds)));
}

void ExchangeDialog::exchange(int multiple) {
    if (!options_.request) return MyUtil::showTxtTips("兑换暂未开放");       // a window without a request only shows its offers
    // The request is made inside the callback, so it is exchange_ that decides whether and when it
    // goes out.
    exchange_.pay([&] { return ask(options_.request, {{"intValue", multiple}}); });
}
