/*
 * Builds the tips of items and of equipment from their configuration row and the request. Each
 * create() collects its lines from the top down in Rows, and place() then measures them, makes the
 * ground and puts it on the screen. show() comes after that, because it hangs the buttons beside
 * the finished ground, which it finds by the name "ground". An equipment tip calls show() itself,
 * while for an item tip it is left to the caller. An item without a row gives an empty tip.
 */
#include "app/ui/widgets/Com_tips.h"

#include <algorithm>

#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/const/item_types.h"
#include "app/manager/CmdManager.h"
#include "app/manager/SoundManager.h"
#include "app/manager/config/ascension.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/honour.h"
#include "app/manager/config/items.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/shop.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/rich_texts.h"
#include "app/net/NetClient.h"
#include "app/ui/attributes/washed.h"
#include "app/ui/widgets/Com_item.h"
#include "app/ui/widgets/tip_buttons.h"
#include "app/util.h"
#include "engine/scroll.h"
#include "engine/skin.h"
#include "engine/textures.h"
#include "engine/view.h"

namespace {

constexpr float kWidth = 350, kPad = 18, kGap = 8, kInner = kWidth - 2 * kPad, kMostHeight = 560;

// The rows of a tip from the top down, and the ground that fits them.
class Rows {
public:
    // Anchored at the upper left, because ground() places a row by its top edge and then steps
    // down by its height.
    Node add(Node row) {
        row.setAnchor({0, 1});
        rows_.push_back(row);
        return row;
    }
    // Empty markup adds no row and so no gap either; callers can pass an optional line without
    // testing it.
    void text(const std::string& markup, float size = 18) {
        if (!markup.empty()) add(UIRichText::create({.width = kInner, .fontSize = size, .noOutline = true}).setString(markup));
    }
    void divider() { add(Image::create("divider").setSize({kInner, 3})); }

    Node ground() const {
        // Starts one gap below zero, as each row brings a gap and the last needs none: rows of 70,
        // 3 and 20 give 93 + 2 * 8 = 109.
        float height = -kGap;
        for (const Node& row : rows_) height += row.height() + kGap;
        float shown = std::min(height, kMostHeight);
        Node ground = Image::create("tip").setSize({kWidth, shown + 2 * kPad});
        Node inside = ground;
        // The upper left corner of the next row. Y grows upwards, so the first row begins at the
        // full height.
        Vec2 at{kPad, kPad + height};
        // Beyond kMostHeight the ground stops growing and the rows move into a scroll view: 700 of
        // rows show 560 on a ground of 596. The view already stands inside the padding, so its
        // rows start without it.
        if (shown < height) {
            ScrollView view = ScrollView::create({kInner, shown});
            inside = ground.add(view).setPosition(kPad, kPad);
            view.setInnerSize({kInner, height});
            at = {0, height};
        }
        for (const Node& row : rows_) {
            inside.add(row).setPosition(at);
            at.y -= row.height() + kGap;
        }
        return ground;
    }

private:
    std::vector<Node> rows_;
};

Node header(const Value& request, const Value& row, const std::string& second, const std::string& third) {
    constexpr float kIcon = 70;
    const Value& info = request["itemInfo"];
    Node head = Node::create().setSize({kInner, kIcon});
    Com_item icon = Com_item::create({.itemId = request["itemId"], .itemInfo = info.isRecord() ? info : Value(), .minCount = 999});
    head.add(icon.setSide(kIcon)).setAnchor({0, 0});
    Text name = Text::create(ItemConst::getRealName(row["name"]), 22, Skin::quality(row["quality"].i()));
    head.add(name.setSize({kInner - kIcon - 12, 28})).setAnchor({0, 1}).setPosition(kIcon + 12, kIcon + 2);
    // An empty line leaves no hole: the second stands at 41 and the third at 20, but without a
    // second the third moves up to 41.
    float y = kIcon - 29;
    for (const std::string& line : {second, third}) {
        if (line.empty()) continue;
        head.add(UIRichText::create({.fontSize = 16, .fontColor = Skin::textDim.text(), .noOutline = true}).setString(line))
            .setPosition(kIcon + 12, y);
        y -= 21;
    }
    return head;
}

std::string levelLine(const char* label, int level) {
    // Level 1 or less is no demand worth a line; the empty string makes header() skip it.
    if (level <= 1) return "";
    return label + colored(std::to_string(level), net().mLevel >= level ? Skin::text : Skin::textBad);
}

// Some gear also asks for a rank: "需要转生　二转初期"
std::string rankLine(const Value& row) {
    struct Ranks {
        int type;
        const char* name;
        const GameConfigManager::Row& rowAt;
        Key highestGear;                           // the column
        int levelKey;
    };
    using namespace EquipType;
    static const Ranks kRanks[]{
        {kRebirth, "转生", GameConfigManager::getGameZhuanShengCfgByLv, "equipJie", Const::attr_zhuansheng_lv},
        {kHonour, "荣誉", GameConfigManager::getRongYuCfgByLevel, "equipJie", Const::attr_rongyu_lv},
        {kOrnament, "荣誉", GameConfigManager::getRongYuCfgByLevel, "equipJie", Const::attr_rongyu_lv},
        {kHolySoul, "圣魂", GameConfigManager::getGameShengHunCfgByLv, "equipLv", Const::attr_yuansu_shenghun_lv},
    };
    const Ranks* ranks = std::ranges::find(kRanks, row["type"].i(), &Ranks::type);
    if (ranks == std::end(kRanks)) return "";
    // Finds the lowest rank whose gear column reaches the level of this piece: with columns of 3,
    // 5 and 8, gear of level 6 asks for rank 3. The search also ends where the table does, and
    // then there is no name and no line.
    int level = 1;
    while (ranks->rowAt(level) && ranks->rowAt(level)[ranks->highestGear].num() < row["level"].num()) ++level;
    const Value name = ranks->rowAt(level)["name"];
    if (!name) return "";
    const bool reached = net().getPlayerValue(ranks->levelKey).i() >= level;
    return formatText("需要%s　", {ranks->name}) + colored(name.str(), reached ? Skin::text : Skin::textBad);
}

std::string boundState(const Value& request) {
    const Value& info = request["itemInfo"];
    // Without a record of the item the id itself decides: one with an underscore counts as
    // unbound, a plain one as bound.
    bool bound = info.isRecord() ? info["isBinded"].i() > 0 : request["itemId"].str().find('_') == std::string::npos;
    return bound ? "已绑定" : "未绑定";
}

// When a time-limited item ends
void limit(Rows& rows, const Value& item) {
    // lastTime is in milliseconds, hence the division; zero or no record means no line.
    if (item.isRecord() && item["lastTime"].num() > 0)
        rows.text(colored("有效期至　" + AppUtil::formatSeconds2Date(item["lastTime"].num() / 1000), Skin::textDim), 16);
}

// Attributes --------------------------------------------------------------------------------------------------------

// "  +120" when the new piece has that much more of the attribute than the worn one
std::string changeOf(const Value& changes, const Value& attribute) {
    // The two lists run parallel and count from 1. Without a comparison they are empty, and the
    // attribute gets no addition.
    for (int i = 1; i <= static_cast<int>(changes["attr_title"].size()); ++i) {
        if (changes["attr_title"][i] != attribute) continue;
        Value change = changes["attr_value"][i];
        // Where the change is a list, its last entry is the one that counts.
        double more = (change.isList() ? change[static_cast<int>(change.size())] : change).num();
        if (more == 0) return "";
        bool percent = GameConfigManager::getMagicCfg(attribute)["isPercent"] == 1;
        // A share is written in percent, so 0.05 becomes "+5%". A loss brings its own minus sign,
        // so only a gain needs one put before it.
        std::string number = numberText(percent ? more * 100 : more) + (percent ? "%" : "");
        return "　" + colored((more > 0 ? "+" : "") + number, more > 0 ? Skin::textGood : Skin::textBad);
    }
    return "";
}

void attributes(Rows& rows, const char* title, const std::string& lines) {
    // Without lines the title and its divider are left out too.
    if (lines.empty()) return;
    rows.divider();
    rows.text(colored(title, Skin::textGold) + "<br/>" + lines);
}

void attributes(Rows& rows, const Value& row, const char* title, const char* prefix, int count, const Value& changes) {
    std::string lines;
    for (int i = 1; i <= count; ++i) {
        // The columns are made of prefix, number and ending, as in "basicMP1Id" and "basicMP1Par".
        // An empty slot is skipped, and later ones still count.
        std::string slot = prefix + std::to_string(i);
        Value id = row[slot + "Id"];
        if (id) util::addPart(lines, "<br/>", MyUtil::getMagicAttrTxt(id, row[slot + "Par"]) + changeOf(changes, id));
    }
    attributes(rows, title, lines);
}

void washedAttributes(Rows& rows, const Value& item) {
    std::string lines;
    for (const Value& entry : item["list"].items())
        if (WashedAttribute washed(entry); washed.id && washed.value)
            util::addPart(lines, "<br/>", LangConst("pc_xiongshouxl3", washed.level) + MyUtil::getMagicAttrTxt(washed.id, washed.value));
    attributes(rows, "洗练属性", lines);
}

// Place and buttons -------------------------------------------------------------------------------------------------

// The tip is a point of the screen; its ground hangs below the top height, or stands in the middle of the screen.
Com_tips place(const Rows& rows, const Value& request) {
    Node tip = Node::create("tips");
    // A plain node is made here, so it needs the kind of a Com_tips set by hand.
    tip.setKind(Com_tips::kKind);
    Node ground = tip.add(rows.ground(), 0, "ground");
    Vec2 middle = View::centre();
    constexpr float kBeside = kWidth / 2 + 5;
    float x = middle.x;
    // Two compared pieces stand side by side, each 180 from the middle: around 480 their centres
    // are 300 and 660, which leaves 10 between grounds of 350.
    if (request["offSetX"]) x -= kBeside;
    else if (request["contrast"]) x += kBeside;
    float top = request["offSetY"] ? static_cast<float>(request["offSetY"].num()) : middle.y + ground.height() / 2;
    // Anchored at its top edge, the ground grows downwards from there; the limit keeps that edge
    // 10 below the top of the visible screen.
    ground.setAnchor({0.5f, 1}).setPosition(x, std::min(top, View::origin().y + View::visible().h - 10));
    return Com_tips(tip.id());
}

}  // namespace

Com_tips Com_tips::create(const Value& request) {
    Value row = GameConfigManager::getItemInfo(request["itemId"]);
    if (!row) return {};
    Rows rows;
    const Value& info = request["itemInfo"];
    std::string count = info.isRecord() && info["count"].i() > 1 ? "　数量 " + info["count"].str() : "";
    const int level = GameConfigManager::usableFrom(row["id"]);
    const bool isOfItsGoods = level > GameConfigManager::ownLevel(row["id"]);          // it can be opened before
    rows.add(header(request, row, levelLine(isOfItsGoods ? "内含道具等级 " : "适用等级 ", level), boundState(request) + count));
    rows.divider();
    rows.text(ItemConst::getRealName(row["desc"]));
    if (row["needExp"] && info.isRecord()) {       // it fills up while the player fights
        const bool isFull = info["currentExp"].num() >= row["needExp"].num();
        rows.text(colored(formatText("已积蓄　%d/%d", {info["currentExp"].num(), row["needExp"]}), metColor(isFull)));
    }
    // The second entry names the function and the third goes along to whyShut(), whose empty
    // answer means that it is open.
    if (const Value use = row["openType"]; use[2]) {            // where it is used may still be shut
        const std::string opensLater = FunManager::whyShut(use[2].str(), use[3]);
        if (!opensLater.empty()) rows.text(colored(opensLater, Skin::textBad), 16);
    }
    if (row["getWay"]) rows.text(colored(row["getWay"].str(), Skin::textDim), 16);
    limit(rows, info);
    return place(rows, request);
}

const Com_tips& Com_tips::show(const Value& offered) const {
    constexpr Size kButton{122, 44};
    constexpr float kRim = 8, kStep = kButton.h + kRim, kMiddle = kWidth + 4 + kRim + kButton.w / 2;
    Node ground = child("ground");
    const Value actions = inOrderOfUse(offered);
    if (!actions.empty()) {
        // A rim goes above each button and one below the last: two buttons need 2 * 52 + 8 = 112.
        // The panel hangs from the top edge of the ground, 4 to its right.
        const Size size{kButton.w + 2 * kRim, kStep * static_cast<float>(actions.size()) + kRim};
        ground.add(Image::create("tip")).setSize(size).setAnchor({0.5f, 1}).setPosition(kMiddle, ground.height());
    }
    float y = ground.height() - kRim - kButton.h / 2;
    bool pictured = false;                         // else the first button stands out
    // Looked up before any button is made, because a picture on a later action also takes the
    // highlight from the first.
    for (const Value& action : actions.items()) pictured = pictured || action["norImg"];
    for (int i = 1; const Value& action : actions.items()) {
        // The highlight also stays off a first action that throws the item away. The counter
        // stands first in the condition, so it advances for each button.
        Button button = Button::create(action["name"].str(), i++ == 1 && !pictured && !throwsAway(action) ? "button.primary" : "");
        if (action["norImg"]) {
            // A named picture that does not exist is replaced by the highlighted ground.
            if (Textures::exists(action["norImg"].str())) button.load(action["norImg"].str(), action["preImg"].str());
            else button.load("button.primary");
        }
        ground.add(button).setSize(kButton).setPosition(kMiddle, y);
        y -= kStep;
        // Tip and action are captured by value, as the handler runs long after show() has
        // returned. The command is executed before the tip closes.
        button.onClick([tip = *this, action] {
            SoundManager::playClickSound();
            CmdManager::execute(action["actType"].str(), action["params"]);
            tip.closeTips();
        });
    }
    return *this;
}

Com_equip_tips Com_equip_tips::create(const Value& request, const Value& actions) {
    Value row = GameConfigManager::getItemInfo(request["itemId"]);
    if (!row) return {};
    Rows rows;
    // Both offsets together mark the piece already worn, which stands on the left; contrast marks
    // the new one, whose attributes show the difference.
    bool worn = request["offSetX"] && request["offSetY"];
    Value changes = request["contrast"] ? ItemConst::getEquipAttrChange(request["contrast"]["id"], request["itemId"]) : Value();
    if (worn) rows.text(colored("当前穿戴", Skin::textGood), 16);
    std::string grade = row["leftbottom"].str();
    // Type 0 is titled by its place, other types by type2.
    std::string kind = LangConst["equipTitle"][row["type"] == 0 ? row["place"] : row["type2"]].str();
    // The dot appears only between two parts that are both there.
    rows.add(header(request, row, grade + (grade.empty() || kind.empty() ? "" : " · ") + kind + "　" + boundState(request),
                    levelLine("需要等级 ", row["needLv"].i())));
    rows.text(rankLine(row), 16);
    attributes(rows, row, "基础属性", "basicMP", 3, changes);
    attributes(rows, row, "附加属性", "addMP", 6, changes);
    washedAttributes(rows, request["itemInfo"]);
    if (row["tipsskill"]) {
        rows.divider();
        rows.text(colored(row["tipsskill"].str(), Skin::textGold));
    }
    if (row["desc"]) {
        rows.divider();
        rows.text(colored(ItemConst::getRealName(row["desc"]), Skin::textDim), 16);
    }
    limit(rows, request["itemInfo"]);
    Com_equip_tips tip(place(rows, request).id());
    tip.show(actions);
    return tip;
}

// The ground is anchored at its top, so its y is the top edge, after the limit in place(). Given
// as offSetY to the other tip, it lines up both.
float Com_equip_tips::getBgTopPosY() const { return child("ground").y(); }
