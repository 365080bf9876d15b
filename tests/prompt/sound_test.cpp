// What sounds, and when it must not.
#include <filesystem>
#include <fstream>

#include "app/UserConfig.h"
#include "app/const/SoundConst.h"
#include "app/manager/SoundManager.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/table_files.h"
#include "app/session.h"
#include "client_test.h"
#include "engine/files.h"
#include "engine/made_sounds.h"

// Asks SoundManager for sounds and music and reads back what Audio was told to start. The fixture
// lays down dummy files and a small map table before the manager is initialised; map changes,
// settings and the in-game flag then decide what begins. started() empties the shared list, so a
// check covers what began since the last one. The final test leaves playback aside and measures
// the samples MadeSounds produces.
class Sounds : public NetTest {
protected:
    Sounds() {
        for (const char* sound : {"ui/lvup.mp3", "ui/openUI.mp3", "ui/OpenBag.mp3", "skill/fire.mp3", "map/a.mp3", "map/b.mp3"})
            Files::write(std::string("sound/") + sound, "sound");
        // Put in front, the dummy files are found before others of the same name.
        Files::addSearchPath(Files::writablePath(), Files::At::front);
        Audio::stopAll();
        Audio::started().clear();
        // m1 names its track in bgMusic, m3 in bgsound, and m2 has none; both fields have to be
        // read.
        GameConfigManager::gameMaps.setRows(
            Record{{"m1", Record{{"bgMusic", "a.mp3"}}}, {"m2", Record{}}, {"m3", Record{{"bgsound", "b.mp3"}}}});
        SoundManager::init();
        UserConfig::reloadData();
    }
    // Undoes what would reach later tests: the map rows, the four settings changed here, and
    // isInGame, which one test sets to false.
    ~Sounds() override {
        SoundManager::dispose();
        GameConfigManager::gameMaps.drop();
        UserConfig::restoreData({"IsOpenMusic", "IsOpenSound", "musicValue", "soundValue"});
        game::isInGame = true;
    }
    // The map id is set before the event, so that a listener reading it finds the new map.
    static void enterMap(const char* map) {
        net().mCurMapId = map;
        net().dispatchEvent(EVENT_MAP_ENTER);
    }
    // The exchange leaves an empty list behind while the loop walks the old one. substr(6) cuts
    // "sound/", so "sound/ui/lvup.mp3" becomes "ui/lvup.mp3"; names are joined by a space.
    static std::string started() {                 // and forgets it
        std::string names;
        for (const Audio::Started& sound : std::exchange(Audio::started(), {})) names += (names.empty() ? "" : " ") + sound.file.substr(6);
        return names;
    }
};

TEST_F(Sounds, DoNotPileUp) {
    SoundManager::playEffect(SoundConst::UPDATE_SE);
    SoundManager::playEffect(SoundConst::UPDATE_SE);
    EXPECT_EQ(started(), "ui/lvup.mp3");
    // Long enough for the same effect to be let through again.
    pass(0.6);
    SoundManager::playEffect(SoundConst::UPDATE_SE);
    EXPECT_EQ(started(), "ui/lvup.mp3");

    EXPECT_TRUE(SoundManager::playPanelOpenSound("Panel_role"));
    EXPECT_FALSE(SoundManager::playPanelOpenSound("Panel_shop"));      // the one before still sounds
    // The bag has a file of its own, so the running ui/openUI.mp3 does not hold it back.
    EXPECT_TRUE(SoundManager::playPanelOpenSound("Panel_bag"));
    EXPECT_EQ(started(), "ui/openUI.mp3 ui/OpenBag.mp3");
}

TEST_F(Sounds, FollowTheSettings) {
    // Sets off one effect and one track, so the returned text shows which of the two kinds is
    // silenced.
    auto all = [] {
        SoundManager::playSkillSound("fire.mp3");
        enterMap("m1");
        return started();
    };
    EXPECT_EQ(all(), "skill/fire.mp3 map/a.mp3");
    UserConfig::setConf("soundValue", 0);
    EXPECT_EQ(all(), "map/a.mp3");
    UserConfig::setConf("soundValue", 50);
    UserConfig::setConf("IsOpenMusic", 0);
    SoundManager::playSkillSound("fire.mp3");
    // The setting 50 becomes volume 0.5. Reading the list directly does not empty it, which is why
    // the next check sees the skill sound twice.
    EXPECT_EQ(Audio::started()[0].volume, 0.5);
    EXPECT_EQ(all(), "skill/fire.mp3 skill/fire.mp3");
    UserConfig::setConf("IsOpenMusic", 1);
    EXPECT_EQ(started(), "map/a.mp3");             // at once
    // Outside the game neither effects nor music start, whatever the settings.
    game::isInGame = false;
    EXPECT_EQ(all(), "");
}

TEST_F(Sounds, EachMapHasItsTrack) {
    enterMap("m1");
    enterMap("m2");
    EXPECT_EQ(started(), "map/a.mp3");             // goes on where there is no other
    UserConfig::setConf("musicValue", 30);
    enterMap("m3");
    // 30 becomes 0.3. The first entry is already m3's track, so changing the volume did not itself
    // start anything.
    EXPECT_EQ(Audio::started()[0].volume, 0.3);
    EXPECT_EQ(started(), "map/b.mp3");
}

TEST_F(Sounds, AreMadeQuietAndShortWhereFilesAreMissing) {
    using namespace SoundConst;
    // A set, so a file named by several constants or skills is measured once.
    std::set<std::string> files;
    for (const char* sound : {click, DEATH_SE_1, DEATH_SE_0, SoundConst::Run, Skill, UPDATE_SE, Transfer, ACCEPT_TASK_SE, COMPLETE_TASK_SE,
                              Collect, DIALOG_SHOW_SE, DIALOG_HIDE_SE, BAG_SHOW_SE, SKILL_SHOW_SE})
        files.insert(std::string("sound/") + sound);
    for (const Value& skill : game::reload("GameSkills").items())
        if (skill["sound"]) files.insert("sound/skill/" + skill["sound"].str());
    for (const std::string& file : files) {
        const std::vector<int16_t> samples = MadeSounds::make(file);
        int peak = 0;
        for (int sample : samples) peak = std::max(peak, std::abs(sample));
        // 16-bit samples reach 32767: the peak has to be clearly above silence yet stay below half
        // of the range.
        EXPECT_GT(peak, 1000) << file;
        EXPECT_LT(peak, 16000) << file;
        // The bound grows with the rate: 2 * 1.5, three times kRate samples.
        EXPECT_LT(samples.size(), 2 * MadeSounds::kRate * 1.5) << file;
    }
}
