// What the tests of the bag's windows share.
#pragma once
#include "app/const/Const.h"
#include "app/ui/widgets/Com_item.h"
#include "client_test.h"
#include "core/format.h"

class BagTest : public ClientTest {
protected:
    static Record item(const char* id, int slot, int count = 1, int container = 1) {
        return {{"id", id}, {"realId", id}, {"count", count}, {"currentIndexX", container}, {"currentIndexY", slot}};
    }
    static void put(int slot, const char* id, int count = 1, int container = 1) {
        net().setBagItemInfo(slot, item(id, slot, count, container), container);
    }
    static Com_item cell(int number, const char* list = "list_item") { return Com_item(shown(list, number).id()); }
    static int numberOfCell(const char* realId) { return net().getItemByRealId({}, realId)["currentIndexY"].i() + 1; }

    // Far enough from the tap before to be no double tap, and to get a tip.
    static void slowTap(std::string_view node, int position = 0) {
        step(0.5);
        tap(node, position);
    }
    static void doubleTap(std::string_view list, int position) {
        step(0.5);
        Node target = shown(list, position);
        target.click();
        target.click();
        step();
    }
    std::string said() {                           // the last floating text since listen(EVENT_TEXT_TIPS)
        return events.empty() ? "" : std::exchange(events, {}).back()["params"]["text"].str();
    }
};
