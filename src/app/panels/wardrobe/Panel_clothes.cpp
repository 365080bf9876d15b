// The wardrobe: fashions, titles, auras, shields and the league's sword are tried on, worn and refined here.
#include <optional>

#include "app/const/system_ids.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/levels.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/wardrobe/lists.h"
#include "app/ui/answers.h"
#include "app/ui/attributes/attribute_sum.h"
#include "app/ui/gear/show_box.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "engine/input.h"

using namespace Wardrobe;

namespace {

// Of all that is owned. A buff is no amount: each has a line of its own.
std::string totalsText() {
    // The most attributes that are read from one fashion's row.
    constexpr int kMostAttributes = 5;
    std::vector<Attribute> sums;
    Record buffs;
    for (const auto& [id, entry] : net().fashionList.fields())
        for (const Attribute& attribute : attributesOf(kFashions.rowOf(entry["id"]), kMostAttributes)) {
            // Buffs are kept by values[1], so the same buff on two fashions gives one line, while
            // equal attributes are added up into one amount. The entry fighting_zl is left out of
            // both.
            if (Value buff = attribute.buffWord()) buffs.set(attribute.values[1], buff);
            else if (attribute.key != "fighting_zl") addUp(sums, attribute);
        }
    std::string lines;
    auto addLine = [&](const Value& name, const Value& value) { util::addPart(lines, "<br/>", LangConst("att_desc", name, value)); };
    for (const auto& [key, values] : sums) addLine(GameConfigManager::getMagicNameById(key), guessedValueText(values));
    for (const auto& [id, buff] : buffs.fields()) addLine(buff["name"], buff["desc2"]);
    return lines;
}

}  // namespace

// Joins the parts of the wardrobe: one figure for trying on, one pane for refining, and a list for
// each kind of thing. init() builds them and connects them to server answers and events, and
// onOpen() decides which tabs are offered and selects one. From then on tab_ says which list is in
// view, what the pane refines and whether a change on the figure moves the selection in the
// fashion list. The sword has no list class and is handled here directly.
class Panel_clothes : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_shizhuang.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg01"), "imgbg/sz_bg.jpg", true);
        auto followSlot = [this](int slot) {
            // A slot can be redrawn while another tab is open, and then the selection in the
            // visible list must stay where it is.
            if (slot == tab_) fashions_->setSelectedByFashionId(fitting_->idAt(slot));
        };
        // Both hooks reach lists that are built further down, so neither may run before those
        // exist.
        fitting_.emplace(widget, Fitting::Hooks{.slotDrawn = followSlot, .shieldDropped = [this] { shields_->clearSelection(); }});
        refinement_.emplace(*this, [this] { return refinementSubject(); });
        // The lists are handed the figure and the pane, so those two have to be built first.
        fashions_.emplace(widget, *fitting_, *refinement_);
        titles_.emplace(widget, *refinement_);
        auras_.emplace(widget, *fitting_);
        shields_.emplace(widget, *fitting_);
        bindShowSwitch();
        bindTotals();
        listen();
        return widget;
    }

    void onOpen(const Value& args) override {
        // The tab is there just for a player with this buff. It must be set before showTabs(),
        // which arranges the row of tabs.
        tabAt(Sword).setVisible(BuffManager::checkBuffByTemplateId(net().mId, "caidan04"));
        showTabs();
        fitting_->initAvatarData();
        std::vector<Node> buttons;
        for (int tab = 1; tab <= Sword; ++tab) buttons.push_back(tabAt(tab).get("btn_tab"));
        // The caller may give the tab as a plain number or as the field "tab".
        const int wanted = args.isNumber() ? args.i() : args["tab"].i();
        // A tab that is hidden for this player can't be opened from outside either: the first one
        // is taken instead. This relies on the visibility having been set above.
        const bool offered = wanted >= 1 && wanted <= Sword && tabAt(wanted).visible();
        tabs_ = Com_tab(buttons, [this](int tab) { onTabChange(tab); }, {.defaultIndex = offered ? wanted : 1});
    }

private:
    // The numbers up to LastFashions are the slots of the figure as well, and each number is part
    // of a node name such as img_tab_1. A new tab in between shifts those that follow.
    enum Tab { LastFashions = Fitting::Wing, Titles, Auras, Shields, Sword };
    static constexpr int kLeagueSword = 2001;

    void listen() {
        on(S_1291_FashionResp, ifGranted([this] { fitting_->markSaved(); }));
        on(S_1292_IntIdMsg, [this] { updateShowSwitch(); });
        on(S_1294_NULL, [this] { auras_->refresh(); });
        on(S_3062_NULL, [this] { shields_->refresh(); });
        on(EVENT_TITLE_CHANGE, [this] { titles_->refresh(); });
        on(EVENT_SYSTEM_OPEN, [this](const Value& event) {
            // The aura tab is the one that depends on a system being opened, so other systems are
            // ignored here.
            if (event["data"]["id"] == SystemId::kPangu) showTabs();
        });
        on({EVENT_ITEM_CHANGE, S_1293_Str2Msg}, [this] { fashions_->refresh(); });      // what lies in the bag can be used from here
        on(EVENT_FASHION_JL_LV, [this] {
            fashions_->refresh();                  // all rows: the item that was spent may have been what another one needs
            titles_->refresh();
            refinement_->refresh();
        });
    }

    // Tabs -------------------------------------------------------------------------------------------------------

    Node tabAt(int tab) const { return widget.get("img_tab_" + std::to_string(tab)); }

    void showTabs() const {
        tabAt(Auras).setVisible(FunManager::isOpenById(SystemId::kPangu));
        Layout::arrange(widget.get("lay_tab"));
    }

    void onTabChange(int tab) {
        // Set first, because the pane's subject and the slot hook both go by it.
        tab_ = tab;
        // The pane may still show something from the tab that is being left.
        refinement_->hide();
        widget.get("list_").setVisible(tab <= LastFashions);
        widget.get("lay_title").setVisible(tab == Titles);
        widget.get("list_pg").setVisible(tab == Auras);
        widget.get("list_htd").setVisible(tab == Shields);
        widget.get("list_feijian").setVisible(tab == Sword);
        if (tab <= LastFashions) fashions_->show(tab);
        else if (tab == Titles) titles_->show();
        else if (tab == Auras) auras_->show();
        else if (tab == Shields) shields_->show();
        else showSword();
    }

    RefinePane::Subject refinementSubject() const {
        if (tab_ <= LastFashions) return {&kFashions, fashions_->selectedId()};
        if (tab_ == Titles) return {&kTitles, titles_->selectedId()};
        // Auras, shields and the sword have nothing to refine, which the empty subject stands for.
        return {};
    }

    // The league's sword -----------------------------------------------------------------------------------------

    CheckBox swordTick() const { return widget.get("list_feijian").get<CheckBox>("CheckBox_1"); }

    void showSword() {
        Node row = widget.get("list_feijian");
        row.get<Text>("txt_name").set("联赛飞剑");
        showArt(row.get("node_effect"), kLeagueSwordArt, "emblem:teal sword -",
                {.offset = {20, -10}, .zOrder = -100, .dir = Const::DIR_DOWN_RIGHT});
        // Unticking asks for id 0, which means riding no sword.
        swordTick().onChange([this](bool ticked) { rideSword(ticked ? kLeagueSword : 0); });
        updateSword();
    }

    void updateSword() {
        // Both the tick and the figure follow the id that net() holds, not the click, so they
        // agree with each other after an answer.
        const bool flies = net().getFeiJianShowId() == kLeagueSword;
        swordTick().setSelected(flies);
        fitting_->showFeijianEffect(flies);
    }

    void rideSword(int id) {
        const bool asked = askToRide(*this, id, MountKind::Sword, [this] { updateSword(); });
        // If no request went out, the click has already changed the tick and it must be turned
        // back. A failed attempt to mount, with id 2001, clears it, and a failed one to dismount,
        // with id 0, sets it again.
        if (!asked) swordTick().setSelected(id == 0);
    }

    // Below the figure -------------------------------------------------------------------------------------------

    void bindShowSwitch() const {
        CheckBox box = widget.get<CheckBox>("btn_xzyichuandai");
        box.onChange([](bool shown) { net().sendPbMsg(C_1292_IntIdMsg, {{"intValue", shown ? 0 : 1}}); });
        MyUtil::bindText2CheckBox(box);
        updateShowSwitch();
    }

    void updateShowSwitch() const {
        // Read from the player's value, both when the window is built and when the server answers
        // a change.
        widget.get<CheckBox>("btn_xzyichuandai").setSelected(bool(net().getPlayerValue(Const::net_fashion_show)));
    }

    void bindTotals() const {
        Node tip = widget.get("lay_tips");
        widget.get("btn_leiji").onClick([this] { showTotals(); });
        // The touch is claimed just while the tip is open, so at other times it goes on to what
        // lies there. Lifting the finger closes the tip.
        Input::listen(tip, {.began = [tip](const Touch&) { return tip.visible(); }, .ended = [tip](const Touch&) { tip.setVisible(false); }});
    }

    void showTotals() const {
        Node tip = widget.get("lay_tips");
        const std::string lines = totalsText();
        // This text stands in for the totals when nothing owned gives any, so exactly one of the
        // two is visible.
        tip.get("txt_att_desc").setVisible(lines.empty());
        tip.get<UIRichText>("txt_totals").setString(lines).setVisible(!lines.empty());
        // Made visible before it is arranged, with its text already set.
        Layout::arrange(tip.setVisible(true));
    }

    // Optional because these parts need the widget, which doesn't exist before init(). Members are
    // destroyed in reverse order, so the lists go before the figure and the pane they were given.
    // Keep that order.
    std::optional<Fitting> fitting_;
    std::optional<RefinePane> refinement_;
    std::optional<FashionList> fashions_;
    std::optional<TitleList> titles_;
    std::optional<AuraList> auras_;
    std::optional<ShieldList> shields_;
    Com_tab tabs_;
    // 0 until the first tab is chosen, and no slot or tab has that number.
    int tab_ = 0;
};
PANEL(Panel_clothes, .sampleCommand = "gmbuff;caidan04");

RED_DOTS({"sz_1", "Panel_clothes", "img_tab_1"},
         {"sz_2", "Panel_clothes", "img_tab_2"},
         {"sz_3", "Panel_clothes", "img_tab_3"},
         {"sz_4", "Panel_clothes", "img_tab_4"},
         {"sz_5", "Panel_clothes", "img_tab_5"});
