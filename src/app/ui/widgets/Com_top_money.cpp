#include "app/ui/widgets/Com_top_money.h"

#include <algorithm>
#include <vector>

#include "app/myutil/labels.h"
#include "app/myutil/numbers.h"
#include "app/net/NetClient.h"
#include "engine/layout.h"
#include "engine/widgets.h"

namespace Com_top_money {

static constexpr std::string_view kName = "Com_top_money";
static std::vector<Node> bars;                     // the newest last

static void write(Node bar, const char* text, double amount) {
    bar.get<Text>(text).set(amount < 1e7 ? numberText(amount) : MyUtil::formatNum(amount));
}

// While a rebate wheel turns, the stake is gone and the winnings are not there yet.
static void showDiamonds(Node bar) { write(bar, "txt_gold", std::max(0.0, net().getDiamond() - net().isGbflChoujiang().num())); }

static void fill(Node bar) {
    write(bar, "txt_money", net().mMoney);
    if (!net().isGbflChoujiang()) showDiamonds(bar);
}

// In the window's head, left of its title; over a window that is too narrow for that.
static void place(Node window, Node bar) {
    constexpr float kHead = 50, kEdge = 18;
    Node title = window.child("txt_title");
    float room = title ? title.box().x : window.width() / 2 - 90;
    if (room >= bar.width() + kEdge + 10) bar.setAnchor({0, 0.5f}).setPosition(kEdge, window.height() - kHead / 2 - 1);
    else bar.setAnchor({0.5f, 0}).setPosition(window.width() / 2, window.height() + 6);
}

void createTo(Node window) {
    if (!window || window.child(kName)) return;
    Node bar = window.add(Layout::load("UI_top_money.csb"), 50, kName);
    place(window, bar);
    fill(bar);
    showDiamonds(bar);
    MyUtil::regisTouchTipsListener(bar.get("lay_money"), {{"title", "元宝"}, {"bType", 1}});
    MyUtil::regisTouchTipsListener(bar.get("lay_gold"), {{"title", "钻石"}, {"bType", 2}});
    EventProxy(bar).addEventListener(EVENT_ATTRIBUTE_CHANGE, [bar](const Value&) { fill(bar); });
    EventProxy(bar).addEventListener(EVENT_ATTRIBUTE_UPDATE, [bar](const Value&) { showDiamonds(bar); });
    bars.push_back(bar);
    bar.onRemoved([bar] { std::erase(bars, bar); });
}

Node current() { return bars.empty() ? Node() : bars.back(); }

}  // namespace Com_top_money
