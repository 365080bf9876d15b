// Opens, updates and closes every registered panel with the sample arguments of its registration, on a phone and in PC
// client mode; a TabHost shows each of its pages. A panel fails on any error reported meanwhile (a child that its layout
// lacks is one) and on nodes, timers or listeners that it leaves behind. One panel alone: --gtest_filter='*Panel_bag'
#include "app/const/GlobalDef.h"
#include "app/ui/tab_host.h"
#include "client_test.h"
#include "native/world/ghosts.h"

namespace {

enum class On { phone, pc };

template <On device> class PanelWalk : public testing::Test {
public:
    explicit PanelWalk(const PanelRow& row) : row_(row) {}

    // One game for all panels of a device.
    struct Game : ClientTest {
        Game() {
            startClient(device == On::pc ? "windows1" : "android");
            rich = true;
            enterGame({{"lv", 300}});
            serve();
        }
        void TestBody() override {}
        using ClientTest::folder;
        using ClientTest::step;
    };
    static void SetUpTestSuite() { game_ = std::make_unique<Game>(); }
    static void TearDownTestSuite() { game_.reset(); }

    void TestBody() override {
        if (device == On::pc && row_.def.calss_win == "") return;      // there is none
        visit();                                   // what is made once and kept is made here
        Left before = left();
        visit();
        Left after = left();
        EXPECT_EQ(after.nodes, before.nodes);
        EXPECT_EQ(after.timers, before.timers);
        EXPECT_EQ(after.listeners, before.listeners);
        if (row_.def.layerLv == 0) LayerManager::open(row_.name);      // the HUD stays for the others
        for (const std::string& error : std::exchange(game_->folder.messages, {})) ADD_FAILURE() << error;
    }

private:
    struct Left { size_t nodes, timers, listeners; };
    static size_t below(const Node& node) {
        size_t count = 1;
        for (const Node& child : node.children()) count += below(child);
        return count;
    }
    // The world lives on meanwhile: figures walk about, speak and fall.
    static Left left() { return {scene::nodeCount() - below(NetCC::view()), Scheduler::count(), net().listenerCount()}; }

    void visit() {
        Value args = row_.def.sample ? row_.def.sample() : Value();
        for (int times = 0; times < 2; ++times) {  // the second call updates what is open
            EXPECT_TRUE(LayerManager::open(row_.name, args, false, true));
            game_->step(1.2);
        }
        if (auto* host = dynamic_cast<TabHost*>(LayerManager::getPanelByName(row_.name)))
            for (int tab = 1; tab <= host->tabCount(); ++tab) host->choose(tab), game_->step(0.3);
        LayerManager::close(row_.name);
        for (int level = 1; level <= 4; ++level) LayerManager::closePanelsByLv(level);    // what it opened
        game_->step(1.2);
    }

    const PanelRow row_;
    static inline std::unique_ptr<Game> game_;
};

template <On device> void registerAll(const char* suite) {
    for (const PanelRow& row : Panels::rows())
        testing::RegisterTest(suite, row.name.c_str(), nullptr, nullptr, __FILE__, __LINE__, [row]() -> PanelWalk<device>* { return new PanelWalk<device>(row); });
}

}  // namespace

void registerPanelTests() {
    registerAll<On::phone>("PanelsOnPhone");
    registerAll<On::pc>("PanelsOnPc");
}
