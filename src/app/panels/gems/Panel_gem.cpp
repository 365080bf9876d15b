// Gems, a page of the forging window: the sockets of the twelve places, the gems of the bag, and what those that are set give.

#include "app/manager/TipsManager.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/strengthen.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/gems/sockets.h"
#include "app/ui/answers.h"
#include "app/ui/art/place_drawing.h"
#include "app/ui/gear/gem_compose.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"
#include "engine/actions.h"

using namespace Gems;

namespace {

// clang-format off
const GemCompose kCompose{
    .colours = {0, 1, 2, 3}, .topLevel = 7, .perStep = 2,
    .gemOf = [](int colour, int level) -> Value { return formatText("I270%d00%d", {colour, level}); },
    .question = "您本次合成需要消耗<font color='%s'>%d元宝</font><br/><font color='#FF0000'>一键合成只能合1-7级宝石",
    .check = Const::GEM_COMPUSE, .request = C_3020_NULL};
// clang-format on

}  // namespace

// Works on one chosen place at a time. Taps send requests and change nothing on the page
// themselves; the events that follow read the gems anew and redraw. Places count from 0, sockets
// from 1, and the qilin socket stands apart from the ordinary ones, with its own nodes and
// conditions.
class Panel_gem : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_gem.csb");
        MyUtil::downAndLoadTexture(widget.get("imgbg"), "imgbg/bg_gem.jpg", true);
        MyUtil::bindHelp(widget.get("btn_?"), "xiangqian");
        widget.get("btn_taozhuang").onClick([] { SetText::showTip("宝石总等级属性加成", totalLevelText()); });
        widget.get("txt_compuse").onClick([] { kCompose.offer(stacks()); });
        // Leads to the fourth tab of another window and closes the forging window that holds this
        // page.
        widget.get("txt_qianwang").onClick([] {
            LayerManager::open("Panel_jzboss_base", {{"fuli_tab", 4}});
            LayerManager::close("Panel_casting_base");
        });
        widget.get("img_qilin").onClick([] { SetText::showTip("麒麟石", LangConst("gem_clock_qilin_desc")); });
        widget.get("qiling_icon").onClick([this] { showWornTip(kQilinSocket); });
        for (int place = 0; place < kPlaces; ++place) bindPlace(place);
        for (int socket = 1; socket <= kGemSockets; ++socket) bindSocket(socket);
        // The grid must exist before refresh() below, which fills it through showBag().
        buildGrid();

        // Changes to the sockets redraw everything, the sums included. A composing answer redraws
        // the bag, and a change of gems in the bag also renews what the sockets offer.
        on({EVENT_GEMOPEN_REQ, EVENT_GEM_REQ}, [this] { handleGemsChanged(); });
        on(S_3020_NULL, [this] { showBag(); });
        auto isGem = [](const Value& change) { return RedNodeManager::isInlayGem(change["itemId"]); };
        on(EVENT_BAG_CHANGE, ifItemsChanged(isGem, [this] { showOffers(); }));         // they may come and go only after the answer
        showAttributes();
        refresh();
        return widget;
    }

private:
    Node placeButton(int place) const { return widget.get("img_item_" + std::to_string(place)); }
    Node socketView(int socket) const { return widget.get("icon_" + std::to_string(socket)); }
    Sockets sockets() const { return Sockets(index_); }
    Value openCost(int socket) const {
        // The config counts these costs from 0, so socket 1 is paid by "costItemId0".
        return GameConfigManager::getGameStoneOpenByPlace(index_)["costItemId" + std::to_string(socket - 1)];
    }
    // Unlike the costs, the levels are a list counted from 1, so the socket number fits as it is.
    int openLevel(int socket) const { return GameConfigManager::getGameStoneOpenByPlace(index_)["needLv"][socket].i(); }

    void bindPlace(int place) {
        placeButton(place).get<Text>("text").set(LangConst["equipTitle"][place]);
        showPlaceDrawing(placeButton(place), LangConst["equipTitle"][place]);
        // The attribute sums are not tied to the chosen place, so choosing another one needs no
        // showAttributes().
        placeButton(place).onClick([this, place] {
            index_ = place;
            refresh();
        });
    }

    // Bound once for each socket. The handlers capture the socket number alone and look up the
    // place and its gems at the tap, so they stay right when another place is chosen.
    void bindSocket(int socket) {
        Node view = socketView(socket);
        view.onClick([this, socket] {
            if (sockets().isEmpty(socket) && data_.empty()) net().showErrTxt("没有可镶嵌的宝石");
        });
        view.get("img_suo").onClick([this, socket] { showLockTip(socket); });
        view.get("btn").onClick([this, socket] { openSocket(socket); });
        view.get("img_gem").onClick([this, socket] { showWornTip(socket); });
        // The gem is picked from data_, the bag as last shown, by the same test that decides
        // whether the plus sign is visible.
        view.get("img_+").onClick([this, socket] {
            if (const Loose* gem = sockets().newColour(data_)) inlay(socket, gem->id);
            else net().showErrTxt("没有符合要求的宝石");
        });
        view.get("btn_tihuan").onClick([this, socket] {
            // Null means that the bag has nothing better; showSocket() hides the button in that
            // case.
            if (const Loose* gem = sockets().betterThan(socket, data_)) inlay(socket, gem->id);
        });
    }

    void buildGrid() {
        auto show = [this](Node cell, const Value& item) {
            auto tapped = [this, item] { showLooseTip(item); };
            MyUtil::setItemInfo(cell, {.id = item["id"], .count = item["count"], .is_bind = item["isBinded"].i(), .clickCall = tapped});
        };
        grid_ = Com_listView(widget.get("list_bag"), List{}, {.repeatX = kColumns, .repeatY = kRowsInView, .fadeIn = false}, show);
    }

    // What it shows ------------------------------------------------------------------------------------------------

    void handleGemsChanged() {
        // Must be read before refresh(), where showQilin() overwrites it.
        bool wasOpen = qilinIsOpen_;
        showAttributes();
        refresh();
        // The turn marks the moment of opening: it is skipped if the socket was open already, is
        // still closed, or holds a gem.
        if (wasOpen || !qilinIsOpen_ || sockets().gemIn(kQilinSocket)) return;
        // Started after refresh(), as showQilin() stops the actions of this node. One full turn
        // ends at 360 degrees, and the last step sets the angle back to 0.
        widget.get("img_qilin").run(act::sequence({act::rotateBy(0.7, 360), act::callWith([](Node view) { view.setRotation(0); })}));
    }

    // Redraws all places and not just the chosen one, since the selection mark moves and the gem
    // marks may differ on others. The attribute sums are left to the callers.
    void refresh() {
        for (int place = 0; place < kPlaces; ++place) showPlace(place);
        widget.get("img_target").get<Text>("text").set(LangConst["equipTitle"][index_]);
        showPlaceDrawing(widget.get("img_target"), LangConst["equipTitle"][index_]);
        showArrows();
        showQilin();
        showOffers();
    }

    // The gems of the bag, and what the chosen place could do with them.
    void showOffers() {
        // Comes first because it refills data_, from which showSocket() finds the gems to set or
        // to swap.
        showBag();
        bool offered = false;
        for (int socket = 1; socket <= kGemSockets; ++socket) {
            // At most one socket offers to be opened: the first locked one whose level is reached.
            // With sockets 2 and 3 locked at levels 20 and 30, a player of level 35 sees the
            // button on 2 alone, and on 3 once 2 is open.
            bool offers = !offered && sockets().isLocked(socket) && net().mLevel >= openLevel(socket);
            offered |= offers;
            showSocket(socket, offers);
        }
    }

    void showPlace(int place) const {
        const List marks{"img_zi.png", "img_huang.png", "img_lan.png", "img_lv.png"};
        placeButton(place).get("img_selected").setVisible(place == index_);
        for (int socket = 1; socket <= kGemSockets; ++socket) {
            Value stone = Sockets(place).stoneIn(socket);
            Node mark = placeButton(place).get("Img_" + std::to_string(socket)).setVisible(bool(stone));
            // Colours count from 0 and the list from 1, so "gemPlace" 2 takes marks[3],
            // "img_lan.png".
            if (stone) MyUtil::loadTextureToVirutalSize(mark, marks[stone["gemPlace"].i() + 1], true);
        }
    }

    void showSocket(int socket, bool offersToOpen) const {
        Node view = socketView(socket);
        view.get("img_suo").setVisible(sockets().isLocked(socket));
        // The caller decides whether the button shows; its title further tells whether the socket
        // can be opened now.
        view.get<Button>("btn").setTitle(canOpenGemHole(index_, socket) ? "可开孔" : "开孔").setVisible(offersToOpen);
        view.get("img_+").setVisible(sockets().isEmpty(socket) && sockets().newColour(data_));
        view.get("btn_tihuan").setVisible(sockets().betterThan(socket, data_) != nullptr);
        showGem(view.get("img_gem"), socket);
    }

    // An empty socket hides the icon and leaves its old picture in place. The icon is returned so
    // that callers can go on styling it.
    Node showGem(Node icon, int socket) const {
        Value gem = sockets().gemIn(socket);
        if (gem) MyUtil::loadTextureToVirutalSize(icon, ItemConst::getItemIconPath(gem, true), true);
        return icon.setVisible(bool(gem));
    }

    void showQilin() {
        // Open either because the ordinary sockets are all filled or because the socket is no
        // longer locked. A gem set here stays visible but turns grey while an ordinary socket is
        // without one.
        qilinIsOpen_ = sockets().hasAllGems() || !sockets().isLocked(kQilinSocket);
        showGem(widget.get("qiling_icon"), kQilinSocket).setGray(!sockets().hasAllGems());
        Node empty = widget.get("img_qilin");
        // A turn may still be running. Stopping it also drops its final step, so the angle has to
        // be reset by hand.
        empty.stopAllActions();
        empty.setRotation(0).setGray(!qilinIsOpen_).setVisible(!sockets().gemIn(kQilinSocket));
    }

    // The arrows glow when the ordinary sockets and the qilin socket are all filled. The third
    // arrow uses its effect mirrored.
    void showArrows() const {
        constexpr int kEffects[] = {470005, 470002, 470005, 470002, 470002};
        constexpr int kMirrored = 3;
        bool isFull = sockets().hasAllGems() && sockets().gemIn(kQilinSocket);
        for (int arrow = 1; int effect : kEffects) {
            Node anchor = widget.get("node_arrow_" + std::to_string(arrow));
            // refresh() runs often, so an effect already there is left alone instead of being
            // added again.
            if (!isFull) MyUtil::removeBinEffectFrom(anchor);
            else if (!MyUtil::hasBinEffect(anchor)) MyUtil::showBinEffect(effect, anchor, {.scaleX = arrow == kMirrored ? -1.f : 1.f});
            ++arrow;
        }
    }

    void showBag() {
        data_ = inBag();
        List items;
        for (const Loose& gem : data_) items.push(gem.item);
        // The view holds 4 x 3 = 12 gems: with 12 the grid stays fixed, and with 13 it scrolls and
        // shows the hint.
        bool scrolls = items.size() > kColumns * kRowsInView;
        grid_.setData(items).setNoMove(!scrolls);
        showScrollHint(grid_, widget.get("img_bottom").setVisible(scrolls));
        widget.get("txt_tips").setVisible(items.empty());
        kCompose.showGlow(widget.get("txt_compuse"), stacks());
    }

    // All that the server would compose, also what came since the grid was drawn.
    static std::vector<GemCompose::Stack> stacks() {
        // Reads the bag itself instead of data_, so the offer counts what is there at the moment
        // of the tap.
        std::vector<GemCompose::Stack> stacks;
        for (const Loose& gem : inBag()) stacks.push_back({gem.stone["gemPlace"].i(), gem.stone["lv"].i(), gem.item["count"].i()});
        return stacks;
    }

    // A range is written as "10-20" and a single value as "10". Each line is a list of name and
    // value, read back as line[1] and line[2].
    void showAttributes() const {
        List lines;
        for (const Attribute& sum : attributes())
            lines.push(
                List{GameConfigManager::getMagicNameById(sum.key), numberText(sum.low) + (sum.isRange ? "-" + numberText(sum.high) : "")});
        Com_listView(widget.get("list_attribute"), lines, {.fadeIn = false}, [](Node cell, const Value& line) {
            cell.get<Text>("txt_shuxing").set(line[1]);
            cell.get<Text>("txt_shuxing_0").set(line[2]);
        });
    }

    // What it does -------------------------------------------------------------------------------------------------

    void showLockTip(int socket) const {
        Value cost = openCost(socket);
        // The text takes two pairs, each a colour followed by its words: first the level needed,
        // then the cost, where cost[1] is the item and cost[2] the count.
        std::string text = LangConst("gem_clock_desc", metColor(net().mLevel >= openLevel(socket)), openLevel(socket),
                                     metColor(holdsCost(cost)), ItemConst::getItemName(cost[1]) + "*" + cost[2].str());
        LayerManager::open("Panel_touch_tips", {{"desc", text}});
    }

    void openSocket(int socket) {
        Value cost = openCost(socket);
        // With a cost of 3 and 1 held, 2 are missing and are offered for sale. With enough held
        // the result is 0 or less, and the request goes out at once.
        int missing = cost[2].i() - net().getItemCountById({}, cost[1]);
        if (missing <= 0) return void(ask(C_1255_Int2IdMsg, {{"intValue", index_}, {"intValue2", socket - 1}}));
        // A successful purchase only redraws the page; opening the socket takes another tap.
        auto bought = whileOpen([this](const Value& purchase) {
            if (purchase["result"] == 0) refresh();
        });
        offerToBuy(cost[1], missing, {{"bType", 1}, {"onBuySuc", bought}});
    }

    void showWornTip(int socket) const {
        // The place and socket go in as the page counts them, so the socket is not lowered by one
        // here as it is in the requests.
        Record takeOut{{"name", "卸下"}, {"actType", "downGem"}, {"params", Record{{"index1", index_}, {"index2", socket}}}};
        TipsManager::show(sockets().gemIn(socket), {}, List{takeOut});
    }

    void showLooseTip(const Value& item) {
        TipsManager::show(item["id"], item,
                          List{TipsManager::tipButton("镶嵌", whileOpen([this, id = item["id"].str()] { inlayFromBag(id); }))});
    }

    // A gem takes the place of one of its colour, also of a higher one.
    void inlayFromBag(const std::string& id) {
        Value stone = GameConfigManager::getGameStoneById(id);
        // Qilin stones are sorted out first, as they fit their own socket alone and need all the
        // ordinary ones filled.
        if (isQilin(stone)) {
            if (sockets().hasAllGems()) inlay(kQilinSocket, id);
            else net().showErrTxt("其它孔位镶嵌完才可镶嵌麒麟石");
        } else if (int socket = sockets().socketFor(stone)) {
            inlay(socket, id);
        } else {
            net().showErrTxt("暂无无孔位可镶嵌");
        }
    }

    void inlay(int socket, const std::string& id) {
        // The server counts sockets from 0, so socket 1 is sent as 0; the qilin socket is lowered
        // in the same way.
        ask(C_1249_Int2StrMsg, {{"intValue", index_}, {"intValue2", socket - 1}, {"strValue", id}});
    }

    static constexpr int kColumns = 4, kRowsInView = 3;

    int index_ = 0;                                // the chosen place
    // The gems of the bag as last drawn, refilled by showBag().
    Bag data_;
    bool qilinIsOpen_ = false;                     // as it was last drawn
    Com_listView grid_;
};
PAGE(Panel_gem);

// Ties each place's red dot to its button. The node names must agree with those that placeButton()
// builds, from 0 to 11.
RED_DOTS({"gemItem0", "Panel_gem", "img_item_0"}, {"gemItem1", "Panel_gem", "img_item_1"}, {"gemItem2", "Panel_gem", "img_item_2"},
         {"gemItem3", "Panel_gem", "img_item_3"}, {"gemItem4", "Panel_gem", "img_item_4"}, {"gemItem5", "Panel_gem", "img_item_5"},
         {"gemItem6", "Panel_gem", "img_item_6"}, {"gemItem7", "Panel_gem", "img_item_7"}, {"gemItem8", "Panel_gem", "img_item_8"},
         {"gemItem9", "Panel_gem", "img_item_9"}, {"gemItem10", "Panel_gem", "img_item_10"}, {"gemItem11", "Panel_gem", "img_item_11"});
