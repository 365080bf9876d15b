// Red packets: diamonds that a member hands out in shares to the others.
#include <algorithm>
#include <cmath>
#include <optional>
#include <set>

#include "app/myutil/colored.h"
#include "app/panels/family/guild.h"
#include "app/ui/answers.h"

namespace {

// A whole number to be typed, between two constants of the guild.
struct BoundedInput {
    EditBox box;
    // Keys and not values: the bounds are looked up in the guild's constants at each use.
    const char *lowestKey, *highestKey, *error;

    double lowest() const { return GameConfigManager::getGameFamilyconst(lowestKey).num(); }
    double highest() const { return GameConfigManager::getGameFamilyconst(highestKey).num(); }
    // Cuts off fractions, so "12.7" counts as 12. Text that is no number gives NaN, which floor()
    // passes on.
    double typed() const { return std::floor(numberOf(box.text(), NAN)); }

    void clamp() const {
        // With bounds of 1 and 50, "80" becomes 50, "0" becomes 1 and "7.9" becomes 7. Text that
        // is no number stays as typed, since NaN cannot be brought within bounds; checked()
        // reports it.
        if (!std::isnan(typed())) box.set(numberText(std::clamp(typed(), lowest(), highest())));
    }

    // Tells the player when it is no number within the bounds.
    std::optional<double> checked() const {
        // NaN fails both comparisons, so unreadable text takes the same way to the error as a
        // number out of bounds.
        if (typed() >= lowest() && typed() <= highest()) return typed();
        net().showError(error, List{lowest(), highest()});
        return {};
    }
};

}  // namespace

// Lets the player send a packet, and shows the packets on offer, a history and the total of
// diamonds received. The answer to C_894 fills all three; after that S_896 adds single records and
// S_898 brings a new list of packets. Records pile up in records_, while packets are replaced as a
// whole. Opening a packet leads to the details panel, which reports the share back through a
// callback.
class Panel_family_redbox : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_banghui_hongbao3.csb");
        MyUtil::downAndLoadTexture(widget.get("ing_diban"), "imgbg/bh_hongbao.jpg", true);
        history_ = Com_listView(widget.get("ListView_1"), List{}, showRecord);
        grid_ = Com_listView(widget.get("ListView_3"), List{}, {.hideTailItem = true}, [this](Node cell, const Value& packet) {
            showPacket(cell, packet);
        });
        shares_ = initInput({widget.get<EditBox>("TextField_1_0"), "redBagMinCount", "redBagMaxCount", "family_48"});
        amount_ = initInput({widget.get<EditBox>("TextField_1"), "redBagGoldMin", "redBagGoldMax", "family_47"});
        widget.get("Button_14").onClick([this] { sendPack(); });

        onWhileShown(S_894_OpenRedPacketPannelResp, ifTold([this](const Value& page) {
            updateDiary(page["list"]);
            updateData(page["changeList"]);
            showTotal(page["giveGold"].num());
        }));
        // A single record is wrapped in a list to go the same way as a whole page of them.
        onWhileShown(S_896_RedHistry, ifTold([this](const Value& record) { updateDiary(List{record}); }));
        onWhileShown(S_898_ChangeList, ifGranted([this](const Value& packets) { updateData(packets ? packets["list"] : List{}); }));
        return widget;
    }

    void onOpen(const Value&) override {
        // updateDiary() only adds, so without this each opening would show the earlier records
        // again beside those of the new page.
        records_ = List{};
        history_.clean();
        // Stays hidden until updateData() has packets to show, so none of an earlier opening
        // appear meanwhile.
        grid_.setVisible(false);
        net().sendPbMsg(C_894_NULL);
    }

private:
    static BoundedInput initInput(const BoundedInput& input) {
        // The handler holds its own copy of the input, so it does not depend on the field to which
        // the result is assigned. Correction waits for the end of typing; a clamp at each key
        // would alter half-typed numbers.
        input.box.onEvent([input](std::string_view event) {
            if (event == "ended") input.clamp();
        });
        return input;
    }

    void sendPack() {
        std::optional<double> shares = shares_.checked();
        // The amount is checked only if the shares have passed, so the player gets one error at a
        // time.
        std::optional<double> amount = shares ? amount_.checked() : std::nullopt;
        if (amount) ask(C_895_Int2IdMsg, {{"intValue", *shares}, {"intValue2", *amount}}, {.store = [] {}});     // awaits its answer
    }

    void showTotal(double diamonds) {
        total_ = diamonds;
        widget.get<Text>("txt_shumu").set(Value(total_));
    }

    void updateDiary(const Value& records) const {
        for (const Value& record : records.items()) records_.push(record);
        // Sorts everything again, newest first, because a page may bring records in any order and
        // later ones are pushed at the end.
        records_.sort([](const Value& a, const Value& b) { return a["time"].num() > b["time"].num(); });
        history_.setData(records_);
    }

    static void showRecord(Node row, const Value& record) {
        MyUtil::richText1(row.get<Text>("txt_mincheng_1"), colored(MyUtil::shownName(record["name"]), "#00FF00"),
                          {.value1 = colored(record["type"] == 1 ? "发送" : "获得", "#F0F0F0"),
                           .value2 = colored(record["count"], "#00FF00"),
                           .value3 = colored("钻石", "#EFDEBE")});
    }

    void updateData(const Value& packets) const {
        if (!packets) return;
        List distinct;
        // Of packets with the same id only the first is kept: a, b, a becomes a, b. The sort by
        // "strValue2", highest first, comes afterwards, so the order of arrival decides which one
        // stays.
        std::set<std::string> ids;
        for (const Value& packet : packets.items())
            if (ids.insert(packet["strValue"].str()).second) distinct.push(packet);
        distinct.sort([](const Value& a, const Value& b) { return a["strValue2"].num() > b["strValue2"].num(); });
        widget.get("Image_qiangguang").setVisible(distinct.empty());
        grid_.setVisible(true);
        grid_.setData(distinct);
    }

    void showPacket(Node cell, const Value& packet) {
        Value id = packet["strValue"];
        Node button = cell.get("Button_12");
        button.onClick([this, id, packet] {
            auto markRefused = [this, packet] {    // by now the cell may show another one
                packet.extend();
                packet.set("refused", true);
                grid_.refresh();
            };
            ask(C_903_IdMsg, {{"strValue", id}}, {.draw = [this, id] { openDetails(id, true); }, .refused = markRefused});
        });
        // A packet with "intValue" 0 has a working button and no "Text_1"; with 1 the button is
        // disabled and "Text_1" leads to the details. Any other value shows both.
        MyUtil::setButtonEnable(button, packet["intValue"] != 1);
        // The mark was set here and not by the server, so it lasts only as long as this row's
        // data.
        if (packet.has("refused")) MyUtil::setGray(button, true);
        cell.get("Text_1").setVisible(packet["intValue"].i() != 0).onClick([this, id] { openDetails(id, false); });
    }

    void openDetails(const Value& id, bool justOpened) {
        // Reads total_ when the share is reported, not when the details open: 120 and a share of 8
        // show 128. whileOpen ties the callback to this panel.
        std::function<void(const Value&)> addShare = whileOpen([this](const Value& diamonds) { showTotal(total_ + diamonds.num()); });
        Record args{{"strId", id}, {"callFunc", addShare}};
        // Set only on the way from a successful C_903; a look through "Text_1" leaves the key out.
        if (justOpened) args.set("openType", 1);
        LayerManager::open("Panel_family_pack_details", args);
    }

    Com_listView history_, grid_;
    BoundedInput shares_, amount_;
    Value records_ = List{};
    double total_ = 0;                             // diamonds that the player has received
};
PAGE(Panel_family_redbox);
