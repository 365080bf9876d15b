// Settings of the fight. They are stored when the page closes.
#include "app/UserConfig.h"
#include "app/const/LangConst.h"
#include "app/const/privileges.h"
#include "app/control/skill/SkillControl.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "app/panels/settings/setting_controls.h"

using namespace SettingControls;

// Most controls here write straight to UserConfig::setConf and wait for onClose to save. The
// exceptions are the box for the skill queue, which needs a further step, and the two boxes that
// ask for a card before they can be checked.
class Panel_set_zhandou : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_shezhi_zhandou.csb"); }

    void onOpen(const Value&) override {
        widget.get("btn_zidingyi").onClick([] { LayerManager::open("Panel_key_base", {{"tab", 3}}); });
        // btn_yaoi and btn_yaoi_0 are used twice: here as the nodes that hold a slider and a
        // number, and below as check boxes with keys of their own.
        showLimit("btn_yaoi", "AutoDrugHp");
        showLimit("btn_yaoi_0", "AutoFlyHp");
        showChoice("img_liebiaoxialabg", "list_daoju", "FlyItem", {LangConst("randomBack_item"), LangConst("back_item")});
        // The bare number is stored and the unit only shown: 700 appears as "700级以上".
        showChoice("Image_2", "list_auto", "AutoUseCard", {700, 1200, 1700, 2200}, "级以上");

        for (auto [box, key] : {std::pair{"btn_yaoi", "IsAutoDrugHp"},
                                {"btn_yaoi_0", "IsAutoFlyHp"},
                                {"btn_zidongmaiyao", "AutoBuyDrug"},
                                {"btn_zidongchuzhan", "AutoCallPet"}})
            check(widget.get<CheckBox>(box), key, UserConfig::setConf);
        // Needs its own write because the skill queue must be set up again once the key has
        // changed.
        check(widget.get<CheckBox>("btn_zidingyishifa"), "IsDIYSkill", [](std::string_view key, const Value& on) {
            UserConfig::setConf(key, on);
            SkillControl::initAutoQueue();
        });
        // The card is asked for only when the box is being checked; unchecking goes through
        // without one.
        CheckBox everywhere = check(widget.get<CheckBox>("btn_quantuguaji"), "AllMapFight", UserConfig::setConf, [] {
            return hasCard(Privilege::kDiamondCard, "钻石特权开启全图挂机");
        });
        // The key may still be on from a time when the card ran. This must follow check, which has
        // just selected the box from the stored key. Only the display changes; the key keeps its
        // value.
        if (!cardRuns(Privilege::kDiamondCard)) everywhere.setSelected(false);
        check(widget.get<CheckBox>("btn_auto_use"), "IsAutoUseCard", UserConfig::setConf,
              [] { return hasCard(Privilege::kStarCard, "星耀特权开启自动吞噬"); });
        restoring(widget.get<Button>("btn_moren"), [] {
            UserConfig::restoreData({"IsAutoDrugHp", "AutoDrugHp", "IsAutoFlyHp", "AutoFlyHp", "FlyItem", "AutoBuyDrug", "AutoCallPet",
                                     "AllMapFight", "IsDIYSkill"});
            // The restore bypasses the write of IsDIYSkill, so the queue is set up again here.
            SkillControl::initAutoQueue();
        });
    }

    // Saves on a dispose too, unlike the page for picking up.
    void onClose(bool) override { UserConfig::save(); }

private:
    static bool cardRuns(int card) { return net().checkVipLevel(Privilege::kByCard, card); }
    // Answers whether the card runs and, if not, tells the player why the box springs back. Use
    // cardRuns where no message is wanted.
    static bool hasCard(int card, const char* refusal) {
        if (!cardRuns(card)) net().showErrTxt(refusal);
        return cardRuns(card);
    }

    void showLimit(const char* place, const char* key) {
        Node row = widget.get(place);
        percent({.slider = row.get<Slider>("Slider"), .number = row.get<Text>("number%"), .typed = row.get("bg")}, key, UserConfig::setConf);
    }

    // The choices carry the values as they are stored, with unit added only to their labels.
    // FlyItem passes no unit, so there value and label are the same.
    void showChoice(const char* ground, const char* list, const char* key, const List& values, const std::string& unit = "") {
        std::vector<Choice> choices;
        for (const Value& value : values.items()) choices.push_back({value, value.str() + unit});
        // The text is set from the stored value itself, so one that matches no row can still be
        // read: 800 would show as "800级以上".
        choice(widget.get(ground), list, choices, key, UserConfig::setConf).showText(UserConfig::getConf(key).str() + unit);
    }
};
PANEL(Panel_set_zhandou, .openNoSound = 1, .noTop = true);
