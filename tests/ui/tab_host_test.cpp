#include "app/ui/tab_host.h"

#include "client_test.h"
#include "engine/files.h"

class TabHostTest : public ClientTest {
protected:
    static inline std::string told;                // what the pages were called for

    struct Page : Panel {
        Node init(const Value&) override {
            told += " build " + name;
            return Node::create().setSize({10, 10});
        }
        void onOpen(const Value& args) override { told += " open " + name + (args ? args["tab2"].str() : ""); }
        void onClose(bool) override { told += " leave " + name; }
        void closeWindow() const { close(); }
    };
    struct Host : TabHost {
        Host() : TabHost("UI_pages.csb", {{"a", "PageA"}, {"missing", "PageNobodyWrote"}, {"b", "PageB"}, {"shut", "PageShut"}}) {}
        bool allows(int tab) override { return tab != 4; }
    };

    TabHostTest() {
        for (const char* page : {"PageA", "PageB", "PageShut"}) Panels::Module(page, [] { return std::make_shared<Page>(); });
        Panels::Module("TestHost", [] { return std::make_shared<Host>(); });
        if (std::ranges::none_of(Panels::rows(), [](const PanelRow& row) { return row.name == "TestHost"; })) Panels::Row("TestHost", "TestHost", {.noTop = true});
        Files::addSearchPath("tests/ui", Files::At::front);
        enterGame();
    }
    static std::string calls() { return std::exchange(told, ""); }
};

TEST_F(TabHostTest, PagesAreBuiltOnceAndOneShows) {
    open("TestHost");
    EXPECT_EQ(calls(), " build PageA open PageA");
    EXPECT_FALSE(shown("missing"));
    EXPECT_EQ(shown("b").box().x, shown("a").box().x + shown("a").width() + 10) << "the tab between them left its place";
    tap("b");
    EXPECT_EQ(calls(), " build PageB open PageB leave PageA");
    tap("shut");
    tap("b");
    EXPECT_EQ(calls(), "") << "a refused page, and the one that shows";
    tap("a");
    EXPECT_EQ(calls(), " open PageA leave PageB");
    EXPECT_TRUE(shown("PageA"));
    EXPECT_FALSE(shown("PageB"));
    dynamic_cast<Page&>(**shown("PageA").part<std::shared_ptr<Panel>>()).closeWindow();
    step();
    EXPECT_EQ(calls(), " leave PageA");
    EXPECT_FALSE(LayerManager::isPanelOpened("TestHost"));
}

TEST_F(TabHostTest, TheOpenerChoosesThePage) {
    struct { Value args; const char* calls; } cases[]{
        {3, " build PageB open PageB"}, {"3_7", " build PageB open PageB7"}, {{{"tab", "3"}, {"tab2", 5}}, " build PageB open PageB5"},
        {4, " build PageA open PageA"}, {9, " build PageA open PageA"}};
    for (const auto& [args, wanted] : cases) {
        open("TestHost", args);
        EXPECT_EQ(calls(), wanted) << toJson(args);
        LayerManager::close("TestHost");
        step();
        calls();
    }
}
