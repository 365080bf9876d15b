/*
 * Draws a list of skins and the details of the chosen one from what the subclass lists. updateUI()
 * takes the entries and goes on to selectTab(), which also serves taps and settles position,
 * figure, details and check box in that order. The button and the box only ask through the
 * subclass's hooks; the new state shows once updateUI() runs again.
 */
#include "app/ui/gear/skin_window.h"

#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"

std::string companionAttributes(const Value& attributes, const Value& values) {
    constexpr int kPlainLines = 2;
    const MyUtil::AttrStyle plain{"#BC8E54", "#D1C1AC", ": "};
    const MyUtil::AttrStyle rare{"#379AFF", "#379AFF", ": "};
    std::string lines;
    // Entries count from 1 and the first missing attribute ends the list. With three attributes, 1
    // and 2 are plain, 3 is blue, and the breaks stand before 2 and 3.
    for (int i = 1; attributes[i]; ++i)
        lines += (i > 1 ? "<br/>" : "") + MyUtil::getMagicAttrTxt(attributes[i], values[i], i <= kPlainLines ? plain : rare);
    return lines;
}

void showRider(Node place, const SkinEntry& skin) {
    MyUtil::showSelfPlayerModal(place, {.dir = Const::DIR_DOWN, .isBig = true, .feiJianId = skin.row["bigResId"]});
    showStandIn(place, skin.row["bigResId"], skin.icon);
}

static void fillCell(Node cell, const Value& name, const std::string& icon, const std::string& status, bool red) {
    cell.get<Text>("txt_name").set(name);
    cell.get<Text>("txt_status").set(status);
    MyUtil::loadTextureToVirutalSize(cell.get("img_head"), icon, true);
    RedNodeManager::showRed(cell, red);
}

Node SkinWindow::init(const Value&) {
    widget = LayerManager::LoadWidget(options_.layout);
    MyUtil::downAndLoadTexture(widget.get("bg"), options_.backdrop, true);
    list_ = Com_listView(widget.get("list_view"), 0, [this](Node cell, const Value&, int position) {
        if (const SkinEntry* skin = skinAt(position)) drawCell(cell, *skin);
        else fillCell(cell, LangConst("txt_huanchong_txt_5"), "hc_wenhao.png", LangConst("txt_huanchong_txt_2"), false);
    });
    list_.addSelectListener([this](Node, const Value&, int position) { selectTab(position); });
    widget.get("btn_level").onClick([this] {
        if (const SkinEntry* skin = skinAt(index_)) askToRaise(*skin);
    });
    // Both lambdas read figureOf_ when they run, so one box serves whichever skin is shown by
    // then.
    auto isWorn = [this] { return figureOf_ && wornId() == figureOf_; };
    auto askForLook = [this](bool on) { askToWear(on ? figureOf_ : Value(0)); };
    box_ = ShowBox(widget.get<CheckBox>("check_se"),
                   {.isOn = isWorn, .ask = askForLook, .label = widget.get("img_huanhua"), .locksWhenOn = options_.locksWhenWorn});
    return widget;
}

const SkinEntry* SkinWindow::skinAt(int position) const {
    return position >= 1 && position <= static_cast<int>(skins_.size()) ? &skins_[static_cast<size_t>(position) - 1] : nullptr;
}

void SkinWindow::updateUI() {
    skins_ = listSkins();
    // The flag adds one row: with 3 skins the list gets 4, and skinAt(4) is null, which draws the
    // unknown entry and refuses its choice.
    list_.setData(static_cast<int>(skins_.size()) + options_.promisesMore);
    widget.get("lay_detail").setVisible(skinAt(index_) != nullptr);
    selectTab(index_);
}

void SkinWindow::selectTab(int position) {
    const SkinEntry* skin = skinAt(position);
    // A refused position leaves index_ alone, so the former row is marked again.
    if (skin) index_ = position;
    updateItemSelect();
    if (!skin) return net().showErrTxt(LangConst("txt_huanchong_txt_4"));
    // The figure is drawn only for another skin, so raising the same one doesn't build it anew.
    // figureOf_ must be set before updateCheckBoxUI(), whose isWorn compares it with the worn id.
    if (!skin->id.same(figureOf_)) showFigure(widget.get("node_effect"), *skin);
    figureOf_ = skin->id;
    drawDetail(*skin);
    updateCheckBoxUI();
}

void SkinWindow::updateItemSelect() const { list_.markSelected(index_); }

void SkinWindow::drawCell(Node cell, const SkinEntry& skin) {
    const bool owned = skin.level > 0;
    fillCell(cell, skin.row["name"], skin.icon, LangConst(owned ? Key("txt_huanchong_txt_3") : Key("txt_huanchong_txt_2")), skin.red);
    cell.get("txt_status").setColor(owned ? Color::hex(0x6FD66F) : Color::hex(0x9A948A));
}

void SkinWindow::drawDetail(const SkinEntry& skin) {
    // Without a next cost there is nothing left to pay for: cost and button give way to "img_max".
    const bool rises = bool(skin.cost.id);
    showWordedArt(widget.get("img_name"), skin.row["nameResId"].str(), skin.row["name"].str());
    widget.get<UIRichText>("txt_desc").setString(skin.row["desc"]);
    widget.get("lay_attr").setVisible(bool(skin.attributes));
    widget.get<UIRichText>("list_view_attr").setString(companionAttributes(skin.attributes, skin.values));
    CostLine(widget.get("txt_cost")).show(skin.cost).setVisible(rises);
    widget.get<Button>("btn_level").setTitle(skin.level > 0 ? "进阶" : "激活").setVisible(rises);
    widget.get("img_max").setVisible(!rises);
    widget.get("check_se").setVisible(skin.level > 0);
}
