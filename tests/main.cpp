#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <thread>

#include "app/MyApp.h"
#include "native/art/sheets.h"
#include "native/downloads.h"
#include "native/frames.h"
#include "tour/record.h"
#include "tour/tour.h"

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

// No test reads or changes the files of whoever runs it.
class OwnFolder {
public:
    OwnFolder() : path_(std::filesystem::temp_directory_path() / ("client-tests-" + std::to_string(getpid()))) {
        std::filesystem::create_directories(path_);
        setenv("XDG_DATA_HOME", path_.c_str(), 1);
        setenv("TEST_TMPDIR", path_.c_str(), 1);   // of testing::TempDir()
    }
    ~OwnFolder() { std::filesystem::remove_all(path_); }

private:
    std::filesystem::path path_;
};

static int runTests() {
    const OwnFolder folder;
    const int result = RUN_ALL_TESTS();
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    std::printf("%d passed, %d failed\n", all.successful_test_count(), all.failed_test_count());
    return result;
}

// Each share is a process of its own, and writes a log into that folder and a file with how it ended. It begins with the design
// tables read and all windows found, which takes longer than most shares.
static void runShares(int shares, const std::filesystem::path& logs) {
    const OwnFolder folder;
    for (On device : {On::phone, On::pc}) Tour::sightsOn(device);
    std::fflush(nullptr);
    std::map<pid_t, int> running;
    const size_t cores = std::thread::hardware_concurrency();
    for (int begun = 0; begun < shares || !running.empty();) {
        if (begun < shares && running.size() < cores) {
            const pid_t child = fork();
            if (child != 0) {
                running[child] = begun++;
                continue;
            }
            partConnections();
            const int log = open((logs / std::to_string(begun)).c_str(), O_CREAT | O_WRONLY, 0600);
            dup2(log, STDOUT_FILENO);
            dup2(log, STDERR_FILENO);
            setenv("GTEST_SHARD_INDEX", std::to_string(begun).c_str(), 1);
            std::exit(runTests());
        }
        int status = 0;
        const int share = running.extract(wait(&status)).mapped();
        std::ofstream(logs / (std::to_string(share) + ".status")) << status;
    }
}

int main(int argc, char** argv) {
    if (argc == 4 && std::string_view(argv[1]) == "--differences") {
        const std::string found = differences(argv[2], argv[3]);
        std::fputs(found.empty() ? "nothing differs in what the veteran sees\n" : found.c_str(), stdout);
        return 0;
    }
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    longestPoll = 10'000;                          // a busy machine takes longer for the same messages
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new LeaveNothing);
    registerPanelTests();
    registerBadInputTests();
    const char* logs = std::getenv("TEST_LOGS");   // from tools/run-tests, with the number of shares
    if (!logs) return runTests();
    runShares(std::atoi(std::getenv("GTEST_TOTAL_SHARDS")), logs);
}
