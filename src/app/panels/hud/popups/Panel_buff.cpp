// The buffs of the player, or of the entity {id}. Those whose id holds the text {first} stand at the top.
#include <cmath>

#include "app/manager/buff/BuffManager.h"
#include "app/panels/hud/popups/buff_texts.h"
#include "app/ui/window.h"

namespace {

// Icons fill the slots by position: with two icons and four slots the last two slots are hidden.
// The visibility set first is also what keeps icons[index] within range.
void showVipIcons(Node row) {
    std::vector<std::string> icons = vipIcons();
    for (size_t index = 0; const Node& slot : row.children()) {
        slot.setVisible(index < icons.size());
        if (slot.visible()) MyUtil::downAndLoadTexture(slot, icons[index], true);
        ++index;
    }
}

void showTimeLeft(Node label, const Value& buff) {
    // addTime counts in seconds and lastTime in milliseconds, hence the division. With addTime
    // 1000, lastTime 90500 and a server time of 1030, 60.5 seconds remain and the label starts at
    // 61.
    double left = std::ceil(buff["addTime"].num() + buff["lastTime"].num() / 1000 - net().getServerTimeSecond());
    // A lastTime of -1 marks a buff without an end, which gets no clock.
    label.setVisible(buff["lastTime"] != -1 && left >= 0);
    if (label.visible()) MyUtil::showCountDown(label, left, AppUtil::kClock);
    else MyUtil::stopCountDown(label);
}

void showBuff(Node cell, const Value& buff) {
    BuffTexts texts = buffTexts(buff);
    Node icon = cell.get("img_buff");
    MyUtil::downAndLoadTexture(icon, formatText("buff/%s.jpg", {buff["data"]["icon"]}), true);
    MyUtil::regisTouchTipsListener(icon, {{"desc", texts.name + "<br/>" + texts.tip}});
    cell.get<UIRichText>("txt_buffname").setString(texts.title);
    cell.get<UIRichText>("txt_miaoshu").setString(texts.text);
    showTimeLeft(cell.get("txt_time"), buff);

    Node cards = cell.get("img_list");
    cards.setVisible(buff["data"]["id"] == "VIP");
    if (cards.visible()) showVipIcons(cards);
}

class Panel_buff : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_buff.csb");
        owner_ = args["id"] ? args["id"] : Value(net().mId);
        first_ = args["first"].str();
        list_ = Com_listView(widget.get("list_buff"), List{}, {.spaceY = 1, .fadeIn = false}, showBuff);
        // Needs owner_, first_ and list_, so it comes after all three are set.
        setBuffList();
        on(EVENT_UPDATE_BUFF, [this] { setBuffList(); });
        return widget;
    }

private:
    Value setBuffShowList() const {
        List shown;
        // The owner's own view goes by needShow, the view of another entity by showToOther.
        // Keeping buffs in the loop header lets it live as long as the fields that are walked.
        for (Value buffs = BuffManager::getBuffs(owner_); const auto& [instance, buff] : buffs.fields())
            if ((owner_ == net().mId ? buff["data"]["needShow"] : buff["data"]["showToOther"]) == 1) shown.push(buff);
        // Pairs compare their first half first, and false sorts before true. With first_ "VIP",
        // the id "VIP" therefore precedes "SK_a"; ids that agree on the match follow in text
        // order.
        auto rank = [this](const Value& buff) {
            std::string id = buff["data"]["id"].str();
            return std::pair(id.find(first_) == std::string::npos, id);
        };
        shown.sort([&](const Value& a, const Value& b) { return rank(a) < rank(b); });
        return shown;
    }

    // The box is no higher than its buffs need.
    void setBuffList() {
        constexpr float kMostRows = 3.3f;          // the joystick begins below
        Value buffs = setBuffShowList();
        // The added 1 is the list's spaceY. An empty list still gets one row, leaving room for
        // txt_none, and eight buffs get 3.3 rows, the cut row hinting at more.
        float height = (list_.getItemSize().h + 1) * std::clamp(static_cast<float>(buffs.size()), 1.f, kMostRows);
        // Measured against the present height before the loop resizes the list, so repeated
        // updates do not add up: an unchanged row count gives a growth of 0.
        float growth = height - list_.height();
        for (Node node : {Node(list_), widget.get("box_buff"), widget}) node.setSize({node.width(), node.height() + growth});
        for (Node node : {widget.get("txt_title"), widget.get("btn_close")}) node.setY(node.y() + growth);
        list_.setData(buffs);
        widget.get<Text>("txt_none").set(LangConst("tips_no_buff")).setVisible(buffs.empty());
    }

    Value owner_;
    std::string first_;
    Com_listView list_;
};

}  // namespace

// Under the button of the player card and over the tracker, so that the fight stays in sight.
PANEL(Panel_buff, .layerLv = 1, .align = PanelAlign{{0, 1}, {0, 1}, {4, -126}}, .needAdapt = 1, .sampleCommand = "gmbuffs");
