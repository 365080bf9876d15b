// The XuMi space: a store of counts by item id, for the items of GameXuMiBag. An item activates it for some hours.
#include <map>

#include "app/UserConfig.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/net/once.h"
#include "app/net/state/item_place.h"
#include "app/server_days.h"
#include "app/ui/answers.h"
#include "app/ui/items/tap_mode.h"
#include "app/ui/widgets/whole_rows.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

struct SubType {
    std::string title;
    List id_list;
};
struct Type {
    int number = 0;
    std::string title;
    std::vector<SubType> type2_list;
};

Value rowOf(const Value& itemId) {                 // nothing before its day
    Value row = getGameXuMuBagCfgById(itemId);
    return row && row["typeDay"].num() <= game::getSvrOpenDay() ? row : Value();
}

// Lower level first. When the levels are equal, or one of the two is missing, the ids decide as
// strings.
bool comesBefore(const Value& id, const Value& other) {
    Value level = getItemInfo(id)["level"];
    Value otherLevel = getItemInfo(other)["level"];
    return level && otherLevel && level != otherLevel ? level.num() < otherLevel.num() : id.str() < other.str();
}

// Groups the items whose day has come by type, then by sub-type. The maps keep their keys in
// ascending order, which fixes the order of the tabs. A group arises only when an item is pushed
// into it, so every id_list has a first id and a type with nothing open yet gets no tab.
std::vector<Type> initBagData() {
    std::map<int, std::map<int, List>> groups;
    for (const auto& [key, row] : getGameXuMiBagConfigs().fields())
        if (rowOf(row["itemId"])) groups[row["type"].i()][row["type2"].i()].push(row["itemId"]);
    std::vector<Type> types;
    for (const auto& [number, type2_list] : groups) {
        Type& type = types.emplace_back(Type{.number = number});
        for (const auto& [type2, id_list] : type2_list) {
            // Sorting comes first, because the titles are read from the first id of the sorted
            // list. Lists count from 1, unlike the vectors here. type.title is written again for
            // each sub-type, so the last one's typeName stays.
            id_list.sort(comesBefore);
            type.title = rowOf(id_list[1])["typeName"].str();
            type.type2_list.push_back({rowOf(id_list[1])["typeName2"].str(), id_list});
        }
    }
    return types;
}

}  // namespace

// Joins two lists: what the space stores and what the bag carries. Selecting a type asks the
// server for its counts and selects its first sub-type, which decides the ids of the stored list
// and the ranking of the carried items. Answers end up in cur_type_items_, while bag changes
// rebuild carried_. Both lists read their data by index when a cell is drawn, so the data must be
// in place before setData.
class Panel_bag_xumi : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_bag_xumi.csb");
        xumi_cfgs_ = initBagData();
        mode_ = TapMode(widget.get("lay_mode"), {.setting = "XuMiType", .doubleValue = 1, .singleValue = 2});
        makeLists();
        showActivation();
        widget.get("btn_cunru").onClick([this] { putAllToXuMi(); });

        on(EVENT_XUMI_ACTIVE, [this] { showState(); });
        on(EVENT_XUMI_GETITEM, [this](const Value& event) { tookOut(event["msg"]); });
        on(EVENT_BAG_CHANGE, [this] { showBag(); });
        on(S_3097_XuMiSpace, ifGranted([this](const Value& space) {
            keepCounts(space["list"]);
            stored_.refresh();
        }));
        return widget;
    }

    void onOpen(const Value&) override {
        net().refreshXuMiActiveState();
        showState();
    }

    void onClose(bool byDispose) override {
        if (!byDispose) UserConfig::save();
    }

private:
    static constexpr float kCell = 64;

    void makeLists() {
        typeTabs_ = Com_listView(widget.get("lay_types").get("list_type"), xumi_cfgs_.size(), [this](Node tab, const Value&, int index) {
            tab.get<Text>("title").set(xumi_cfgs_[static_cast<size_t>(index) - 1].title);
        });
        typeTabs_.addSelectListener([this](Node, const Value&, int index) { selectType(xumi_cfgs_[static_cast<size_t>(index) - 1]); });
        // Starts empty, since its rows read type_, which is null until selectType has run.
        // selectType sets type_ before it gives this list its size.
        subTabs_ = Com_listView(widget.get("lay_left").get("list_type"), {}, [this](Node tab, const Value&, int index) {
            tab.get<Text>("title").set(type_->type2_list[static_cast<size_t>(index) - 1].title);
        });
        subTabs_.addSelectListener([this](Node, const Value&, int index) {
            selectSubType(type_->type2_list[static_cast<size_t>(index) - 1]);
        });
        // There may be more cells than ids, to fill whole rows. Past the end ids_ gives nothing,
        // and the cell is drawn grey with a count of 0.
        stored_ = Com_listView(widget.get("list_xm_bag"), {}, {.itemModel = Com_item::create().setSide(kCell)},
                               [this](Com_item cell, const Value&, int index) { showStored(cell, ids_[index]); });
        bag_ = Com_listView(widget.get("list_bag"), {}, {.itemModel = Com_item::create()}, [this](Com_item cell, const Value&, int index) {
            showCarried(cell, carried_[index]);
        });
    }

    // Activation -------------------------------------------------------------------------------------------------

    void showActivation() {
        constexpr int kCanActivate = 470017;
        MyUtil::downAndLoadTexture(widget.get("img_active"), "imgbg/bg_anqi_left.jpg", true);
        widget.get<UIRichText>("Text_8").setString(LangConst["txt_sys_desc"]["xumi_desc"]);
        widget.get("lay_shader").fields().set("overlay", true);
        CostLine::Item cost = CostLine::of(getGameXuMiConstByKey("openItem"));
        cost.pattern = "消耗:%s<font color='%s'>(%d/%d)</font>";
        for (const char* button : {"btn_active", "btn_acitve_2"}) {
            CostLine(widget.get(button).parent().get("txt_cost")).show(cost);
            widget.get(button).onClick([this] { ask(C_3095_NULL, {}); });
        }
        if (net().getItemCountById({}, cost.id) >= cost.need.i())
            MyUtil::showBinEffect(kCanActivate, widget.get("btn_active"), {.scale = 0.7f});
    }

    // Three states follow from two values. A start time of 0 means never activated: bg_active is
    // shown instead of the lists. Started but no longer active means expired: the lists stay
    // visible, lay_shader appears and the put-all button goes. Otherwise the space is in use.
    void showState() {
        bool everActive = net().mXuMiStartTime > 0;
        bool expired = everActive && !net().mIsActiveXuMiBag;
        widget.get("bg_active").setVisible(!everActive);
        widget.get("lay_types").setVisible(everActive);
        widget.get("lay_left").setVisible(everActive);
        widget.get("lay_shader").setVisible(expired);
        widget.get("btn_cunru").setVisible(!expired);
        // Without this, selectType would return at once when the first type was already selected,
        // and its counts would not be asked for again.
        type_ = nullptr;
        typeTabs_.setSelected(1);
    }

    // What is shown ----------------------------------------------------------------------------------------------

    void selectType(const Type& type) {
        if (type_ == &type) return;
        type_ = &type;
        // An answer may arrive after another tab was tapped. Its counts are kept all the same,
        // since they are filed by item id, but the list is redrawn only if the type asked for is
        // still selected. A failed answer leaves the old counts standing.
        auto answered = [this, asked = type_](const Value& answer, int result) {
            if (result != 0) return;
            keepCounts(answer["list"]);
            if (asked == type_) stored_.refresh();
        };
        // The request carries the type's own number, not the index of its tab: with types 1 and 3
        // open, the second tab sends 3.
        net().sendPacketCallBack(C_3096_IntIdMsg, {{"intValue", type.number}}, whileOpen(answered));
        subTabs_.setData(type.type2_list.size()).jumpToTop().setSelected(1);
    }

    void selectSubType(const SubType& subType) {
        // ids_ must change before both redraws: the stored cells read it, and showBag ranks the
        // carried items by it.
        ids_ = subType.id_list;
        stored_.setData(cellsInWholeRows(ids_.size(), 6, 7));
        showBag();
    }

    void showStored(const Com_item& cell, const Value& id) {
        // An item without an entry yields 0 for both counts. With 3 and 2 the cell shows 5 and
        // offers to take out; with 0 it is grey and has no button.
        Value counts = cur_type_items_[id];
        int count = counts["intValue"].i() + counts["intValue2"].i();
        auto takeOut = [counts] { LayerManager::open("Panel_xumi_quchu", {{"param", counts}}); };
        mode_.show(cell, {.itemId = id, .count = count, .minCount = 1}, count > 0 ? TipsManager::tipButton("取出", takeOut) : Value());
        cell.setGray(count <= 0);
    }

    enum Rank { SameSubType, SameType, OtherType };
    Rank rankOf(const Value& item) const {
        for (const Value& id : ids_.items())
            if (id == item["id"]) return SameSubType;
        return type_ && rowOf(item["id"])["type"] == type_->number ? SameType : OtherType;
    }

    // Runs on a new selection too, because that changes the ranks even when the bag is the same.
    // The selected sub-type comes first, then the rest of its type, then the others; within a rank
    // comesBefore decides.
    void showBag() {
        carried_.clear();
        for (const auto& [slot, item] : net().getBagItemInfo().fields())
            if (rowOf(item["id"])) carried_.push(item);
        carried_.sort([this](const Value& a, const Value& b) {
            return rankOf(a) != rankOf(b) ? rankOf(a) < rankOf(b) : comesBefore(a["id"], b["id"]);
        });
        bag_.setData(cellsInWholeRows(carried_.size(), 4, 5));
    }

    void showCarried(const Com_item& cell, const Value& item) {
        mode_.show(cell, {.itemInfo = item, .minCount = 1}, TipsManager::tipButton("放入", whileOpen([this, item] { sendPutToXuMi(item); })));
        cell.setGray(item && rankOf(item) != SameSubType);
    }

    // Putting in and taking out ----------------------------------------------------------------------------------

    static bool checkActive() {
        if (!net().mIsActiveXuMiBag) net().showErrTxt("请先激活须弥空间");
        return net().mIsActiveXuMiBag;
    }

    static void sendPut(const Value& items) {
        List entries;
        for (const Value& item : items.items()) entries.push(itemPlace(item, "intValue3", 0));
        sendUnlessDoubleTapped(C_3097_OpenHuodongPanelResp, {{"list", entries}});
    }

    void sendPutToXuMi(const Value& item) const {
        if (!checkActive()) return;
        // The button is made for items of other sub-types too, and the selection may change while
        // a tip is open, so the rank is checked at the moment of sending.
        if (rankOf(item) != SameSubType) return net().showErrTxt("类型不符");
        sendPut(List{item});
    }

    // Covers only the carried items of the selected sub-type, which go out in one packet.
    void putAllToXuMi() const {
        if (!checkActive()) return;
        List items;
        for (const Value& item : carried_.items())
            if (rankOf(item) == SameSubType) items.push(item);
        if (items.empty()) return net().showErrTxt("暂无可放入物品");
        sendPut(items);
    }

    // Merges by item id: an entry replaces the earlier one of the same id, and ids that are not
    // named keep theirs. So the counts of types seen before remain.
    void keepCounts(const Value& entries) const {
        for (const Value& entry : entries.items()) cur_type_items_.set(entry["strValue"], entry);
    }

    // Lowers the count held here without asking the server again: 5 held and 2 taken leave 3. An
    // item with no entry is ignored.
    void tookOut(const Value& taken) const {
        Value counts = cur_type_items_[taken["item_id"]];
        if (!counts) return;
        Key kind = taken["is_bind"] == 0 ? Key("intValue") : Key("intValue2");
        counts.set(kind, counts[kind].i() - taken["count"].i());
        stored_.refresh();
    }

    std::vector<Type> xumi_cfgs_;
    // Points into xumi_cfgs_, which must therefore not be changed once the tabs exist.
    const Type* type_ = nullptr;
    Value ids_;                                    // of the selected sub-type
    Record cur_type_items_;                        // by item id: {strValue = that id, intValue bound, intValue2 unbound}
    List carried_;                                 // the bag's items that the space can hold
    TapMode mode_;
    Com_listView typeTabs_, subTabs_, stored_, bag_;
};
PANEL(Panel_bag_xumi);
