// The card window, with cards that the test chooses and a server whose answers it gives.
#pragma once
#include "app/const/Const.h"
#include "app/manager/config/globals.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/items.h"
#include "app/ui/widgets/Com_listView.h"
#include "core/format.h"
#include "with_items.h"

// A test enters first, opens a page with showPage() or by hand, and then decides which cards lie
// in the bag and which are worn.
class CardsTest : public WithItems {
protected:
    using Stacks = std::vector<std::pair<std::string, int>>;

    void enterWithCards(const char* days = "1,1") {
        enter({{"lv", 300}});
        setDays(days);
        net().setCardActivate(1);
    }
    // Drops the global settings that setDays() has changed, so that they do not reach the next
    // test.
    ~CardsTest() override { GameConfigManager::GlobalPars.drop(); }
    // The first number is the day from which fusion is offered, the second that of the exchange.
    // The refresh makes the change take effect.
    static void setDays(const char* days) {
        GameConfigManager::GlobalPars.rows()[1].set("shenkaOpen", days);
        RedNodeManager::refreshCardData();
    }

    // The size of the list before each push serves as both id and place: the first stack is c0 at
    // 0, the second c1 at 1. A second call counts from c0 again.
    void cardsArrive(const Stacks& stacks) {
        List items;
        for (const auto& [id, count] : stacks)
            items.push({{"id", id},
                        {"count", count},
                        {"realId", "c" + std::to_string(items.size())},
                        {"currentIndexX", 15},
                        {"currentIndexY", items.size()}});
        push(S_314_InitItemsControlerResp, {{"type", 15}, {"addList", items}});
        step(0.3);
    }
    void showPage(int type, const Stacks& stacks = {}) {
        open("Panel_shenka", {{"tab", type}});
        step(0.3);
        cardsArrive(stacks);
    }
    // Cards and stars travel in two lists that belong together by position, so both get an entry
    // for each pair.
    static void wear(const std::vector<std::pair<std::string, int>>& cardsAndStars) {
        List cards, stars;
        for (const auto& [id, star] : cardsAndStars) {
            cards.push({{"strValue", id}});
            stars.push({{"intValue", star}});
        }
        net().setCardList({{"kapaiList", cards}});
        net().setCardStarList({{"kapaishengxingList", stars}});
    }
    static void choose(const char* dropDown, int entry) {
        tap(dropDown);
        tap("list_choices", entry);
    }
    static std::string cardIn(const char* list, int position) { return MyUtil::getItemIcon(shown(list, position)).getItemID().str(); }
};
