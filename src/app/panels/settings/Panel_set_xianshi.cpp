// What is hidden on the map, and how many other players show. Stored at once.
#include "app/UserConfig.h"
#include "app/manager/layers/LayerManager.h"
#include "app/panels/settings/setting_controls.h"

using namespace SettingControls;

// Boxes and slider share one write, which also settles the automatic shielding before it saves, so
// a change to one control can alter the stored value of other keys.
class Panel_set_xianshi : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_shezhi_xianshi.csb"); }

    void onOpen(const Value&) override {
        // Pairs each box in the layout with the key it shows; a further box needs only a row here,
        // and a place among the defaults if the button is to reset it.
        constexpr std::pair<const char*, const char*> kBoxes[]{
            {"btn_chenghao", "ShieldTitle"},
            {"btn_chongwu", "ShieldPet"},
            {"btn_jinengtexiao", "ShieldSkill"},
            {"btn_chibang", "ShieldWing"},
            {"btn_zidong", "autoShield"},
            {"btn_banghui", "ShieldGuild"},
            {"btn_tongdui", "ShieldTeam"},
            {"btn_xiaoguai", "ShieldMon"},
            {"btn_boss", "ShieldBoss"},
            {"btn_fabao", "ShieldFaBao"},
            {"btn_chongwu_name", "ShieldPetName"},
            {"btn_zhenfa", "ShieldZhenFa"},
            {"btn_liansai_8", "ShieldLianSaiEffect"},
            {"btn_shenshou", "ShieldShenShou"},
        };
        for (auto [box, key] : kBoxes) check(widget.get<CheckBox>(box), key, write);
        Node row = widget.get("btn_yaoi_0_0");
        // This is a count and not a share, hence the empty unit. It still goes through the percent
        // control, so it stays between 0 and 100: typing 250 stores 100.
        percent(
            {.slider = row.get<Slider>("Slider"), .number = row.get<Text>("number"), .unit = "", .typed = row.get("bg"), .digitsOnly = false},
            "AVATAR_LIMIT", write);
        restoring(widget.get<Button>("btn_moren"), [] {
            UserConfig::restoreData({"AVATAR_LIMIT", "ShieldTitle", "ShieldPet", "ShieldPetName", "ShieldSkill", "ShieldWing",
                                     "ShieldFaBao", "autoShield", "ShieldGuild", "ShieldTeam", "ShieldMon", "ShieldBoss", "ShieldZhenFa"});
        });
    }

private:
    static void write(std::string_view key, const Value& value) {
        UserConfig::setConf(key, value);
        // Goes through the keys of automatic shielding and turns values above 1 into 1; 0 and 1
        // stay. If ShieldPet is such a key and stands at 2, checking ShieldWing makes it 1. Its
        // box looks the same before and after, since a box is checked for anything above 0.
        for (const Value& shield : UserConfig::getAutoShieldKey().items())     // what automatic shielding hid is now the player's choice
            if (std::string name = shield.str(); UserConfig::getConf(name).num() > 1) UserConfig::setConf(name, 1);
        // Comes last so that the player's change and the converted shields are stored together.
        UserConfig::save();
    }
};
PANEL(Panel_set_xianshi, .openNoSound = 1, .noTop = true);
