/*
 * Plays sounds first on a silent device with a clock the test moves by hand, then on one that
 * writes the mixed samples to a file. The fixture writes two short WAV files into a temporary
 * folder, and each test picks its driver before it plays anything. Closing the audio comes before
 * each change of driver, and the teardown returns to the silent device and the real clock.
 */
#include "engine/audio.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cmath>
#include <cstdlib>
#include <thread>

#include "core/clock.h"
#include "user_folder.h"

namespace {

// Half a second of a tone as a WAV file.
std::string tone() {
    // The bytes come out in memory order, so a little-endian machine gives the order WAV wants; 2
    // or 4 says how many of the low bytes are kept.
    auto number = [](uint32_t n, int bytes) { return std::string(reinterpret_cast<char*>(&n), static_cast<size_t>(bytes)); };
    std::string samples;
    for (int i = 0; i < 22050; ++i) samples += number(static_cast<uint16_t>(static_cast<int16_t>(20000 * std::sin(i * 0.1))), 2);
    // The RIFF size counts what follows it: 36 bytes of headers plus 44100 bytes of samples. 88200
    // bytes a second is 44100 samples of two bytes on one channel.
    return "RIFF" + number(36 + static_cast<uint32_t>(samples.size()), 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
           number(44100, 4) + number(88200, 4) + number(2, 2) + number(16, 2) + "data" + number(static_cast<uint32_t>(samples.size()), 4) +
           samples;
}

class AudioTest : public testing::Test {
protected:
    AudioTest() {
        Files::addSearchPath(Files::writablePath(), Files::At::back);
        Files::write("sound/click.wav", tone());
        Files::write("sound/map.wav", tone());
        // The list of started sounds outlives a test, and the count of 4 below needs it empty.
        Audio::started().clear();
    }
    void use(const char* driver) {
        Audio::close();
        ::setenv("SDL_AUDIODRIVER", driver, 1);
    }
    void TearDown() override {
        use("dummy");
        Clock::setReal();
    }
    UserFolder user;
};

}  // namespace

TEST_F(AudioTest, SilentSoundsKeepTheRules) {
    use("dummy");
    Clock::setManual(0, 0);
    EXPECT_EQ(Audio::play("sound/missing.mp3"), 0);
    Audio::Sound click = Audio::play("sound/click.wav", false, 0.5), loop = Audio::play("sound/click.wav", true);
    // A second piece of music ends the first, even when it is the same file.
    Audio::Sound first = Audio::playMusic("sound/map.wav"), music = Audio::playMusic("sound/map.wav", 0.8);
    EXPECT_EQ(Audio::state(first), Audio::State::ended);
    // The missing file returned 0 and is not in the list.
    EXPECT_EQ(Audio::started().size(), 4u);
    Audio::mute(true);
    EXPECT_EQ(Audio::volume(music), 0);
    // A volume set while muted reads as 0 until the mute ends, then as 0.3.
    Audio::setVolume(music, 0.3);
    Audio::mute(false);
    EXPECT_EQ(Audio::volume(music), 0.3);
    EXPECT_EQ(Audio::volume(click), 0.5);
    Clock::step(1.5);
    EXPECT_EQ(Audio::state(click), Audio::State::ended);
    EXPECT_EQ(Audio::state(loop), Audio::State::playing);
    Audio::stop(loop);
    EXPECT_EQ(Audio::state(loop), Audio::State::ended);
    Audio::stopAll();
    EXPECT_EQ(Audio::state(music), Audio::State::ended);
}

// The mixer itself, on a device that writes what would be heard into a file.
TEST_F(AudioTest, SoundsReachTheDevice) {
    use("disk");
    std::string out = Files::userPath() + "heard.raw";
    ::setenv("SDL_DISKAUDIOFILE", out.c_str(), 1);
    ::setenv("SDL_DISKAUDIODELAY", "1", 1);
    Audio::Sound music = Audio::playMusic("sound/map.wav"), click = Audio::play("sound/click.wav");
    EXPECT_EQ(Audio::state(click), Audio::State::playing);
    // Real time passes here, so the wait is capped at 500 times 5 ms, or 2.5 seconds.
    for (int i = 0; i < 500 && Audio::state(click) == Audio::State::playing; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    EXPECT_EQ(Audio::state(click), Audio::State::ended);
    // The music is as long as the click and began before it, so it must have started over.
    EXPECT_EQ(Audio::state(music), Audio::State::playing);
    // Closing ends the writing before the file is read.
    Audio::close();
    Files::purgeCache();
    std::string heard = Files::read(out).value_or("");
    // Half a second is 22050 frames, at four bytes each 88200 bytes.
    EXPECT_GT(heard.size(), 22050u * 4);
    EXPECT_NE(heard.find_first_not_of('\0'), std::string::npos);
    EXPECT_EQ(user.errors(), 0);
}
