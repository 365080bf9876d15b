// Digging with a treasure map: the window that shows the map, and the small one that stays while the player travels and digs.
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/digging.h"
#include "app/manager/config/items.h"
#include "app/manager/config/maps.h"
#include "app/myutil/costs.h"
#include "app/ui/window.h"

namespace {

// Knows the treasure map and the spot that the server named for it, and offers "btn_go" away from it, "btn_wabao" on it.
class DigWindow : public Panel {
protected:
    explicit DigWindow(const char* spotLabel) : spotLabel_(spotLabel) {}

    // The buttons depend on where the player stands, so they are checked again every second for as
    // long as the timer runs.
    void load(std::string_view layout) {
        widget = LayerManager::LoadWidget(layout);
        widget.every(1, [this](double) { showButtons(); });
    }

    // Asks the server where the map of this grade leads. On result 0 the spot is stored before
    // "answered" runs, so the callback may already call showButtons(); on another result the old
    // spot_ stays as it was.
    void askSpot(Callback<void(int result)> answered = {}) {
        net().sendPacketCallBack(C_1501_IntIdMsg, {{"intValue", grade()}}, whileShown([this, answered](const Value& spot, int result) {
            if (result == 0) setSpot(spot);
            if (answered) answered(result);
        }));
    }

    // Keeps the whole answer, since travel() and the next window read the same fields, and writes
    // it as the map's name with the position, such as "Name(12,34)".
    void setSpot(const Value& spot) {
        spot_ = spot;
        const Value map = GameConfigManager::getMapInfo(spot["strValue"]);
        widget.get<Text>(spotLabel_).set(formatText("%s(%d,%d)", {map["name"].str(), spot["intValue"].i(), spot["intValue2"].i()}));
    }

    void showButtons() const {
        // Map and both coordinates must match exactly; one step beside the spot still offers
        // "btn_go". spot_ is tested first, so before the answer comes the player counts as not
        // there.
        bool isThere = spot_ && spot_["strValue"] == net().mCurMapId && MainRole::getAttr(Const::net_x).i() == spot_["intValue"].i() &&
                       MainRole::getAttr(Const::net_y).i() == spot_["intValue2"].i();
        widget.get("btn_wabao").setVisible(isThere);
        widget.get("btn_go").setVisible(!isThere);
    }

    // Without a flag of its own the walk would keep that of the last one, and after a walk to an NPC stop short of the spot.
    void travel() const {
        MainRole::startAutoMoveToMap(
            {.mapId = spot_["strValue"], .x = spot_["intValue"].i(), .y = spot_["intValue2"].i(), .flag = Const::move_to_pos});
    }

    // Both windows dig with this request: the item's id and its grade.
    Value digRequest() const { return {{"strValue", item_["id"]}, {"intValue", grade()}}; }
    // The item row's type2. It also picks the picture, the reward row and the spot asked for, so
    // item_ must be set before any of these are used.
    int grade() const { return item_["type2"].i(); }
    Value subject() const override { return grade(); }

    Value item_;                                   // the treasure map's row
    Value spot_;                                   // {strValue = map, intValue = x, intValue2 = y}; nothing until it was told

private:
    // Only the pointer is kept. Both derived classes pass string literals, which live as long as
    // the program.
    const char* spotLabel_;
};

double digsLeft() { return playerValue(Const::attr_Wabao_Count); }

Value someMap() { return {{"item", GameConfigManager::getItemInfo("I3002001")}}; }

// Builds the same "parmas" record that setOut() passes on, with the player's own position as the
// spot, so the sample starts with "btn_wabao" showing.
Value someSpot() {
    const Record here{
        {"strValue", net().mCurMapId}, {"intValue", MainRole::getAttr(Const::net_x)}, {"intValue2", MainRole::getAttr(Const::net_y)}};
    return {{"parmas", Record{{"item", someMap()["item"]}, {"mapInfo", here}}}};
}

}  // namespace

// Shows the map, its rewards and the digs left, and asks for the spot on opening; a refused
// request closes it. From here the player either digs at once, when already on the spot, or sets
// out and leaves the rest to Panel_wabao_opera.
class Panel_wabao_index : public DigWindow {
public:
    Panel_wabao_index() : DigWindow("txt_mapscript") {}

    Node init(const Value& args) override {
        load("UI_wabao_index.csb");
        item_ = args["item"];
        widget.get("btn_go").onClick([this] { setOut(); });
        widget.get("btn_wabao").onClick([this] { ask(C_1502_IntStrMsg, digRequest()); });
        // Sending the dig does not close the window; the result event does.
        on(EVENT_WABAO_RESULT, [this] { close(); });
        return widget;
    }

    void onOpen(const Value&) override {
        MyUtil::loadTextureToVirutalSize(widget.get("img_baotustyle"), formatText("wabao_%d.png", {grade()}));
        widget.get<Text>("txt_name").set(ItemConst::getItemName(item_["id"])).setColor(MyUtil::getItemQualityColor4b(item_["id"]));
        widget.get<Text>("txt_costvalue").set(Value(digsLeft()));
        List rewards;
        for (const MyUtil::ItemInfo& reward : MyUtil::itemsOf(GameConfigManager::getWaBaoByIndex(grade())["value"]))
            rewards.push(reward.id);
        Com_listView(widget.get("list_item"), rewards, [](Node cell, const Value& id) { MyUtil::setItemInfo(cell, {.id = id}); });
        askSpot([this](int result) {
            if (result == 0) showButtons();
            else close();
        });
    }

private:
    void setOut() const {
        // Until the server has named the spot there is nowhere to walk to, and the press does
        // nothing.
        if (!spot_) return;
        travel();
        // Hands the known spot over, so the small window need not ask for it again.
        LayerManager::open("Panel_wabao_opera", {{"parmas", Record{{"item", item_}, {"mapInfo", spot_}}}});
        close();
    }
};
PANEL(Panel_wabao_index, .sample = someMap);

// Repeats a round: walk to the spot, let the ring fill, send the dig, ask for the next spot. It
// ends when the bag has no such map left or no digs remain.
class Panel_wabao_opera : public DigWindow {
public:
    Panel_wabao_opera() : DigWindow("txt_desc") {}

    Node init(const Value&) override {
        constexpr int kDigGlow = 470271;
        load("UI_wabao_opera.csb");
        ring_ = widget.get<ProgressBar>("img_bar");
        // The image serves just to fetch the picture for the ring and is removed afterwards. If it
        // didn't load, the ring keeps the look it has in the layout.
        Image art = Image::create("wabao_jindu.png");
        if (art.loaded()) ring_.load(art.picture()).setColor(Const::COLOR_WHITE);
        art.remove();
        MyUtil::showBinEffect(kDigGlow, widget.get("btn_wabao"), {.offset = {6, -2}, .blend = true});
        widget.get("btn_go").onClick([this] { travel(); });
        widget.get("btn_wabao").onClick([this] { startRing(); });
        on(EVENT_WABAO_RESULT, [this] { refreshSpot(); });
        on(EVENT_MAP_ENTER, [this] { hideInCaves(); });
        return widget;
    }

    // The map and spot arrive here and not in init(). setSpot() must come before showButtons(),
    // which compares the player's position with spot_; without that call the buttons would wait
    // for the next tick of the timer.
    void onUpdate(const Value& args) override {
        item_ = args["parmas"]["item"];
        widget.get<Text>("txt_name").set(ItemConst::getItemName(item_["id"])).setColor(MyUtil::getItemQualityColor4b(item_["id"]));
        setSpot(args["parmas"]["mapInfo"]);
        showButtons();
    }

    void onClose(bool) override { stopRing(); }

private:
    // Runs on each map change, so the window comes back once the player enters a map outside this
    // list.
    void hideInCaves() const {
        bool inCave = false;
        for (const char* cave : {"m80101", "m80102", "m80103", "m80104", "m80105"}) inCave |= net().mCurMapId == cave;
        widget.setVisible(!inCave);
    }

    void startRing() {
        constexpr double kTick = 0.1;
        // A second press while the ring turns is ignored. A second timer would speed up the ring,
        // and the first one's id would be lost, so it could no longer be stopped.
        if (!ringTimer_) ringTimer_ = widget.every(kTick, [this](double) { turnRing(); });
    }

    void turnRing() {                              // faster and faster: full after 26 ticks
        constexpr double kStep = 3, kGain = 0.11, kFull = 360;
        // The degrees run 3, 6.33, 10.03 and so on; at 0.1 seconds a tick the ring takes about 2.6
        // seconds.
        degrees_ += kStep + kGain * degrees_;
        ring_.setPercent(static_cast<float>(100 * degrees_ / kFull));
        if (degrees_ < kFull) return;
        // Stops before sending, so one full ring sends one dig and the next press starts from
        // zero.
        stopRing();
        net().sendPbMsg(C_1502_IntStrMsg, digRequest());
        refreshSpot();
    }

    // Also called from onClose(), so closing during a turn sends nothing. Clearing ringTimer_ is
    // what lets startRing() work again.
    void stopRing() {
        if (ringTimer_) widget.stopTimer(*ringTimer_);
        ringTimer_.reset();
        degrees_ = 0;
        ring_.setPercent(0);
    }

    // Runs after a dig is sent and again when a result is reported. The new spot replaces spot_,
    // and the timer from load() then switches the buttons.
    void refreshSpot() {
        if (net().getItemById(ItemConst::packgeIndex, item_["id"]) && digsLeft() > 0) askSpot();
        else close();
    }

    ProgressBar ring_;
    std::optional<int> ringTimer_;
    double degrees_ = 0;
};
PANEL(Panel_wabao_opera, .layerLv = 1, .align = PanelAlign{.anchor = {1, 0.5f}, .offset = {-90, -40}}, .notHideMainUI = true,
      .sample = someSpot);
