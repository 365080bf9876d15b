// For windows that work on the bag: a character whose bag the test fills, and the floating texts that the player is told.
#pragma once
#include <utility>

#include "app/Notify.h"
#include "app/manager/config/items.h"
#include "client_test.h"

class WithItems : public ClientTest {
protected:
    void enter(const Value& character = {}) {
        enterGame(character);
        openSystems();
        net().getBagItemInfo().clear();
        hearFloatingTexts();
    }

    // Its unique id is "r" and the slot.
    static Value put(int slot, const std::string& id, int count = 1, bool bound = false, int container = 1) {
        Record item{{"id", id},
                    {"realId", "r" + std::to_string(slot)},
                    {"count", count},
                    {"currentIndexX", container},
                    {"currentIndexY", slot},
                    {"isBinded", bound ? 1 : 0}};
        net().setBagItemInfo(slot, item, container);
        return item;
    }
};
