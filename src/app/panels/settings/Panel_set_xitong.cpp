// Sound, hints, what is refused unasked, and picture quality. The boxes are stored at once; sliders and the choice of
// quality with the next save.
#include "app/UserConfig.h"
#include "app/manager/SoundManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/panels/settings/setting_controls.h"

using namespace SettingControls;

// Three ways of writing meet here: the boxes save at once, the volumes only set their key, and the
// two quality boxes go through choose, which keeps their keys opposite.
class Panel_set_xitong : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_shezhi_xitong.csb"); }

    void onOpen(const Value&) override {
        showVolume("img_bg_jindu", "txt_jindu_yinyue", "musicValue");
        showVolume("img_bg_jindu_0", "txt_jindu_yinxiao", "soundValue");
        constexpr std::pair<const char*, const char*> kBoxes[]{
            {"btn_yinyue", "IsOpenMusic"},  {"btn_yinxiao", "IsOpenSound"},    {"btn_binsi", "ShowDanger"},
            {"btn_tdxt", "ShowHeadHp"},     {"btn_liaotianpaopao", "ChatPop"}, {"btn_zhenping", "ShowShake"},
            {"btn_haoyou", "RefuseFriend"}, {"btn_jiaoyi", "RefuseTrade"},     {"btn_bangpai", "RefuseGuild"},
        };
        for (auto [box, key] : kBoxes) check(widget.get<CheckBox>(box), key, writeAndSave);
        showQuality();
        restoring(widget.get<Button>("btn_moren"), [] {
            UserConfig::restoreData({"IsOpenMusic", "IsOpenSound", "ShowDanger", "ShowHeadHp", "ChatPop", "ShowShake", "RefuseFriend",
                                     "RefuseTrade", "RefuseGuild", "huamian", "xingneng", "musicValue", "soundValue"});
        });
        // showQuality has just written both quality keys while setting up its boxes; this save
        // stores them.
        UserConfig::save();
    }

private:
    static void writeAndSave(std::string_view key, const Value& value) {
        UserConfig::setConf(key, value);
        UserConfig::save();
    }

    // place is the node around the slider, while the number is looked up from the top of the
    // widget. No place for typing is given, so the volume can only be dragged, and the unit stays
    // the default %.
    void showVolume(const char* place, const char* number, const char* key) {
        // Runs for each change the slider reports, so it leaves out the save that the boxes make.
        auto setVolume = [](std::string_view changed, const Value& value) {
            SoundManager::playClickSound();
            UserConfig::setConf(changed, value);
        };
        percent({.slider = widget.get(place).get<Slider>("Slider"), .number = widget.get<Text>(number)}, key, setVolume);
    }

    // One of the two is always chosen, and only the other one can be touched.
    void showQuality() {
        // These two do not use check, because that would store each key by itself and both could
        // end up on or off.
        CheckBox picture = widget.get<CheckBox>("btn_huamian");
        CheckBox speed = widget.get<CheckBox>("btn_xingneng");
        // Writes both keys from one flag, so they cannot disagree: true gives huamian 1 and
        // xingneng 0, false the reverse. The chosen box is made untouchable because a second touch
        // would uncheck it and leave neither chosen.
        auto choose = [=](bool pictureFirst) {
            UserConfig::setConf("huamian", pictureFirst ? 1 : 0);
            UserConfig::setConf("xingneng", pictureFirst ? 0 : 1);
            picture.setSelected(pictureFirst).setTouchable(!pictureFirst);
            speed.setSelected(!pictureFirst).setTouchable(pictureFirst);
        };
        // Only huamian is read. If it is anything but 1, speed is chosen and xingneng becomes 1,
        // whatever was stored for it.
        choose(UserConfig::getConf("huamian") == 1);
        // After the defaults are restored this puts the boxes right again, and derives xingneng
        // from huamian once more.
        on(EVENT_SETTING_CHANGE, [choose] { choose(UserConfig::getConf("huamian") == 1); });
        // The new state of the box is ignored: a touch on either one means that this one is
        // chosen.
        for (auto [box, pictureFirst] : {std::pair{picture, true}, {speed, false}})
            box.onChange([=](bool) {
                SoundManager::playClickSound();
                choose(pictureFirst);
            });
    }
};
PANEL(Panel_set_xitong, .openNoSound = 1, .noTop = true);
