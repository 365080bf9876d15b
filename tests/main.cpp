#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "app/MyApp.h"
#include "native/art/sheets.h"
#include "native/downloads.h"
#include "tour/record.h"

void registerPanelTests();                         // tour/panels_test.cpp
void registerBadInputTests();                      // tour/bad_input_test.cpp

// Freed memory is watched for this long, and a report names the nearest callers of an allocation. More makes the tests half as slow
// again; for the other callers run the test with ASAN_OPTIONS=malloc_context_size=30.
extern "C" const char* __asan_default_options() { return "quarantine_size_mb=32:malloc_context_size=8"; }

// The art that one test has put on the device is not there for the next, and what it still waits for, art or a scene, does not
// come during the next.
class LeaveNothing : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override {
        GAMEAPP::forgetNextScene();
        CCAnimManager::remAllAnimate();
        CCDownManager::reset();
    }
};

// No test reads or changes the files of whoever runs it, and none makes a sound.
int main(int argc, char** argv) {
    if (argc == 4 && std::string_view(argv[1]) == "--differences") {
        const std::string found = differences(argv[2], argv[3]);
        std::fputs(found.empty() ? "nothing differs in what the veteran sees\n" : found.c_str(), stdout);
        return 0;
    }
    auto home = std::filesystem::temp_directory_path() / ("client-tests-" + std::to_string(getpid()));
    std::filesystem::create_directories(home);
    setenv("XDG_DATA_HOME", home.c_str(), 1);
    setenv("TEST_TMPDIR", home.c_str(), 1);        // of testing::TempDir()
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new LeaveNothing);
    registerPanelTests();
    registerBadInputTests();
    int result = RUN_ALL_TESTS();
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    std::printf("%d passed, %d failed\n", all.successful_test_count(), all.failed_test_count());
    std::filesystem::remove_all(home);
    return result;
}
