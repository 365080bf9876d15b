// Demon subduing of the four elements, each activated for diamonds at a level of its element: {tab2 = the element}.
#include <algorithm>

#include "app/const/elements.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/levels.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/subduing/subduing_page.h"
#include "app/ui/art/element_emblem.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"

// The page shows one element at a time, and index_ says which: levels, rows, texts, pictures and
// the request all go by it. Row 0 of an element holds the terms of its activation, the rows from 1
// on its levels.
class Panel_fumo_yuansu : public SubduingPage {
public:
    Panel_fumo_yuansu() : SubduingPage("uilayout/UI_fumo_yuansu.csb", "yuansu_fumo") {}

    void onOpen(const Value& args) override {
        widget.get("btn_jihuo").onClick([this] { handleLevelUPClicked(); });
        // Keeps the first tab within the elements: 0 becomes 1, and a number above kCount becomes
        // kCount.
        const int first = std::clamp(args["tab2"].i(), 1, Elements::kCount);
        tabs_ = Com_tab(widget.get("lay_tab"), [this](int element) { selectTab(element); }, {.defaultIndex = first});
    }

private:
    int level() const override { return net().getYuanSuFoMoLvByType(index_); }
    Value rowAt(int level) const override { return GameConfigManager::getYuanSuFuMoCfgs(index_, level); }
    std::string standIn() const override { return elementEmblem(index_); }
    // An element that was activated still counts as closed while its own level is below what row 0
    // demands.
    bool isOpen() const override { return level() > 0 && hasElementLevel(); }

    bool hasElementLevel() const { return net().getYuanSuLevelByIndex(index_) >= rowAt(0)["ysLv"].i(); }
    std::string condition() const { return formatText(LangConst["yuansu_fomu"][index_].str(), {rowAt(0)["ysLv"]}); }

    void selectTab(int element) {
        // Has to be set before the redraw, because level(), rowAt() and standIn() read it. The
        // redraw doesn't celebrate: going from an element at stage 2 to one at stage 3 is no rise.
        index_ = element;
        MyUtil::downAndLoadTexture(widget.get("img_bg"), formatText("imgbg/fumo_yuansubg_%d.jpg", {element}), true);
        handleLevelChange();
    }

    AttributeLine lineOf(const Value& attribute, const Value& value) const override {
        return {GameConfigManager::getMagicNameById(attribute).str() + "：", value.str(), ownColorOf(attribute)};
    }

    void showOwnParts(const Value&) override {
        const std::string element = LangConst["yuansu_title"][index_].str();
        showWordedArt(widget.get("img_fumotitle"), formatText("yuansu_title_%d.png", {index_}), element + "元素伏魔");
        showWordedArt(widget.get("img_desc"), formatText("yuansu_desc_%d.png", {index_}), "克制" + element + "系");
        widget.get("img_xueliang").get<Text>("txt_words").set("伏魔系数");
        // Before activation the level is 0, so the coefficient of level 1 is shown as a preview.
        // Unlike on the plain page it isn't turned into per cent.
        widget.get<Text>("txt_xueliang").set(numberText(rowAt(std::max(1, level()))["skillId"].num()));
        showActivation();
    }

    void showActivation() const {
        auto show = [this](const char* line, const std::string& text, bool met) { widget.get<Text>(line).set(text).setColor(metTint(met)); };
        const Value price = rowAt(0)["needmoney"];
        widget.get("lay_activation").setVisible(!isOpen());
        widget.get<Image>("img_element").load(standIn());
        show("txt_status_desc", condition(), hasElementLevel());
        show("txt_status_desc_0", LangConst("yuansufumocost", price), hasDiamonds(price));
        showAffordable(widget.get("btn_jihuo"), !isOpen());
    }

    // Activates too.
    void handleLevelUPClicked() override {
        // Refuses with the same text that stands in the activation box, and sends nothing.
        if (!hasElementLevel()) return net().showErrTxt(condition());
        // Captures nothing of the panel. The new levels go in before the two checks for red dots.
        auto store = [](const Value& answer) {
            net().initYuanSuFuMoLevel(answer["list"]);
            RedNodeManager::checkFuMoYuanSu();
            RedNodeManager::checkMainFuMo();
        };
        // One request serves both activation and a rise. "rises" is worked out before sending, so
        // an activation, which starts from a closed element, is drawn without the stage effect,
        // while a later rise may have it.
        ask(C_3111_IntIdMsg, {{"intValue", index_}}, {.store = store, .draw = [this, rises = isOpen()] { handleLevelChange(rises); }});
    }

    Com_tab tabs_;
    int index_ = 1;
};
PANEL(Panel_fumo_yuansu);

RED_DOTS({"fumoYS_1", "Panel_fumo_yuansu", "lay_tab/btn_1"},
         {"fumoYS_2", "Panel_fumo_yuansu", "lay_tab/btn_2"},
         {"fumoYS_3", "Panel_fumo_yuansu", "lay_tab/btn_3"},
         {"fumoYS_4", "Panel_fumo_yuansu", "lay_tab/btn_4"});
