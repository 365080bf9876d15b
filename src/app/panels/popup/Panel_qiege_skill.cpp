// Turns a book that runs out into the skill of cutting, for enough of its pages: {itemInfo = the book}.
#include <algorithm>
#include <cmath>

#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/items.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "core/durations.h"

// Shows the skill that a book turns into, whether there are enough pages for it, and the time the
// book has left. onOpen reads the book and counts the pages once; use relies on that count but
// looks the book up again before it sends anything. The underlined buying text leads to the shop
// instead and closes both this window and the bag.
class Panel_qiege_skill : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_qiege_skill.csb");
        widget.get("btn_ok").onClick([this] { use(); });
        widget.get<Text>("txt_buy").setUnderline(true).setColor(Const::COLOR_GREEN).onClick([this] {
            LayerManager::open("Panel_shop", {{"pre", Record{{"name", "Panel_bag"}}}});
            close();
            LayerManager::close("Panel_bag");
        });
        return widget;
    }

    void onOpen(const Value& args) override {
        book_ = args["itemInfo"];
        auto skill = util::split(GameConfigManager::getItemInfo(book_["id"])["useMPPar"][3][1].str(), "&");
        // The text holds an id and a count joined by "&"; resizing guarantees that the second part
        // exists even when the text has only one.
        skill.resize(2);
        MyUtil::setItemInfo(widget.get("node_item"), {.id = skill[0], .count = skill[1], .is_bind = true});

        enough_ = net().getItemCountById({}, kPage) >= kPages;
        for (auto [text, color] : {std::pair{"text_1", Color()}, {"text_2", metTint(enough_)}})
            widget.get<Text>(text).setUnderline(true).setColor(color).onClick([] { TipsManager::show(kPage); });

        const Text time = widget.get<Text>("txt_time");
        // lastTime is in milliseconds and the server time in seconds. A lastTime of 90500 rounds
        // up to 91, so at server second 31 the countdown starts from 60.
        const double left = std::ceil(book_["lastTime"].num() / 1000) - net().getServerTimeSecond();
        auto expire = [time] { time.set("已过期"); };
        // The same text serves both ways to expire: at the end of the countdown, or at once when
        // none was started.
        if (!MyUtil::showCountDown(time, left, AppUtil::kClock, expire)) expire();
    }

private:
    static constexpr char kPage[] = "I4005001";
    static constexpr int kPages = 20;

    void use() {
        const Value book = net().getItemByRealId(book_["currentIndexX"], book_["realId"].str());   // the bag may have been sorted
        // Missing pages are reported before a missing book, and the window closes in each case.
        // The slot that is sent comes from the fresh lookup, not from the stored book.
        if (!enough_) net().showError("e_qiegesp1");
        else if (book) net().sendUseItem(book["currentIndexX"], book["currentIndexY"].i());
        else net().showError("e_19038");
        close();
    }

    Value book_;
    bool enough_ = false;                          // as it was when this opened
};

static Value sample() { return {{"itemInfo", Record{{"id", "I4002001"}, {"lastTime", net().getServerTime() + kDayMs}}}}; }
PANEL(Panel_qiege_skill, .layerLv = 3, .shade = 0, .sample = sample);
