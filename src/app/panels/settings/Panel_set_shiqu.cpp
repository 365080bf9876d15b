// What is picked up automatically. Stored when the page closes.
#include "app/UserConfig.h"
#include "app/manager/layers/LayerManager.h"
#include "app/panels/settings/setting_controls.h"

using namespace SettingControls;

// The choices of a list whose labels are their values.
static std::vector<Choice> steps(std::initializer_list<std::pair<int, uint32_t>> rows, const std::string& unit) {
    // The number serves as both stored value and label: {6, kBlue} with the unit 阶 becomes the
    // value 6 shown as "6阶".
    std::vector<Choice> choices;
    for (auto [value, color] : rows) choices.push_back({value, std::to_string(value) + unit, Color::hex(color)});
    return choices;
}

// Each control hands its change to write, which updates UserConfig and the drops at once; only the
// saving waits for onClose.
class Panel_set_shiqu : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_shezhi_shiqu.csb"); }

    void onOpen(const Value&) override {
        constexpr uint32_t kBlue = 0x379aff, kPurple = 0xae00ff, kGold = 0xffcc00, kOrange = 0xff6000, kRed = 0xff0000, kGreen = 0x00a400;
        // Ties one drop-down to its key, with the page's own write as the way back. ground is the
        // node that holds the list, and list is the name of the list in it.
        auto show = [this](const char* ground, const char* list, const char* key, const std::vector<Choice>& choices) {
            choice(widget.get(ground), list, choices, key, write);
        };
        show("img_liebiaoxialabg", "list_zhuangbei", "AutoPickEquip",
             steps({{1, 0xffffff}, {6, kBlue}, {11, kPurple}, {16, kGold}, {21, kOrange}, {26, kRed}, {31, 0xff42f8}}, "阶"));
        // These labels are ranges, so steps cannot build them. What is stored is the lower bound:
        // choosing 350-399 stores 350.
        show("img_liebiaoxialabg_0", "list_dengjidan", "AutoPickLevelDan",
             {{1, "初级（1-99）", Color::hex(kPurple)},
              {100, "高级（100-199）", Color::hex(kPurple)},
              {200, "魂级（200-299）", Color::hex(kGold)},
              {300, "灵级（300-349）", Color::hex(kGold)},
              {350, "妖级（350-399）", Color::hex(kOrange)},
              {400, "魔级（400-449）", Color::hex(kOrange)},
              {450, "皇级（450-499）", Color::hex(kRed)},
              {500, "仙级（500-549）", Color::hex(kRed)},
              {550, "神级（550-599）", Color::hex(kRed)},
              {600, "圣级（600-699）", Color::hex(kRed)}});
        // The key is spelt AutoPickGlod here and in the list for restoreData below; both must stay
        // the same, or the button would no longer reset this choice.
        show("img_liebiaoxialabg_0_0", "list_yuanbao", "AutoPickGlod",
             steps(
                 {{50, kGreen}, {100, kGreen}, {200, kGreen}, {500, kGreen}, {1000, kGreen}, {2000, kGreen}, {5000, kGreen}, {10000, kGreen}},
                 "元宝"));
        show("img_liebiaoxialabg_0_0_0", "list_xianli", "AutoPickXianLi",
             steps({{1, kBlue}, {5, kBlue}, {10, kBlue}, {20, kBlue}, {50, kBlue}}, "仙力"));
        check(widget.get<CheckBox>("btn_cailiao"), "IsAutoPickCaiLiao", write);
        check(widget.get<CheckBox>("btn_xiongshou"), "IsAutoPickXiongShou", write);
        restoring(widget.get<Button>("btn_moren"), [] {
            // Names the keys of the four lists and the two boxes above. A control added to the
            // page needs its key here too, or it keeps its value when the defaults come back.
            UserConfig::restoreData(
                {"AutoPickEquip", "AutoPickLevelDan", "AutoPickGlod", "AutoPickXianLi", "IsAutoPickCaiLiao", "IsAutoPickXiongShou"});
            // restoreData does not pass through write, so the drops have to be refreshed here as
            // well.
            UserConfig::refreshDropItems();
        });
    }

    void onClose(bool byDispose) override {
        // write only changes the settings in memory, so this is where the page has them saved; a
        // dispose skips it.
        if (!byDispose) UserConfig::save();
    }

private:
    // The value is set before the refresh, so that the drops are gone through with the new choice
    // and not the previous one.
    static void write(std::string_view key, const Value& value) {
        UserConfig::setConf(key, value);
        UserConfig::refreshDropItems();
    }
};
PANEL(Panel_set_shiqu, .openNoSound = 1, .noTop = true);
