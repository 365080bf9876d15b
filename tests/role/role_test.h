// The character window against the practice game, as the veteran.
#pragma once
#include "app/const/Const.h"
#include "app/myutil/costs.h"
#include "app/myutil/items.h"
#include "app/ui/widgets/Com_item.h"
#include "client_test.h"
#include "core/format.h"

class RoleTest : public ClientTest {
protected:
    ~RoleTest() override { net().removeEventListener(listener_); }

    void enter(const char* steps = "[]") {
        enterAsVeteran();
        listener_ = net().addEventListener(EVENT_TEXT_TIPS, [this](const Value& event) {
            std::string text = event["params"]["text"].str();
            if (text.find("您获得了") == std::string::npos) told_ = text;      // the veteran hunts meanwhile
        });
        arrange(steps);
    }
    void openTab(int tab) { show("Panel_role", {{"tab", tab}}); }
    // From here on the test answers.
    void silence() {
        serve(false);
        step();
    }

    // Only in the client: these pieces from the first slot on, and nothing else.
    static void wear(int container, int firstSlot, const std::vector<std::string>& ids) {
        net().getBagItemInfo(container).clear();
        for (int slot = firstSlot; const std::string& id : ids) {
            Record item{
                {"id", id}, {"realId", "r" + std::to_string(slot)}, {"count", 1}, {"currentIndexX", container}, {"currentIndexY", slot}};
            net().setBagItemInfo(slot++, item, container);
        }
    }

    static std::string textIn(const char* node, const char* text) { return shown(node).get<Text>(text).text(); }
    std::string told() { return std::exchange(told_, ""); }

private:
    std::string told_;
    int listener_ = 0;
};

#define EXPECT_HAS(text, part) EXPECT_NE((text).find(part), std::string::npos) << (text)
