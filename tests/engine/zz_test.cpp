/*
 * Renders three layouts from /tmp/t1.xml to /tmp/t3.xml over a backdrop and saves each as a PNG
 * beside its source. Nothing is asserted; the pictures and the printed errors are the result. The
 * view is opened and closed anew for each layout.
 */
#include <fstream>
#include <sstream>
#include "core/report.h"
#include "engine/layout.h"
#include "engine/scene_fixture.h"
#include "engine/scroll.h"
#include "engine/rich_text.h"
TEST(Zz, Shots) {
    // Errors are printed while the pictures are made, and the old handler is put back at the end.
    auto old = setErrorHandler([](const std::string& e) { printf("ERROR %s\n", e.c_str()); });
    for (int i = 1; i <= 3; ++i) {
        View::open({.window = false});
        Node root = scene::root();
        root.add(Image::create("backdrop")).setSize({1134, 750}).setPosition(567, 375);
        std::ifstream in("/tmp/t" + std::to_string(i) + ".xml"); std::stringstream s; s << in.rdbuf();
        Node w = root.add(Layout::parse(s.str(), "t" + std::to_string(i)));
        w.setPosition((1134 - w.width()) / 2, (750 - w.height()) / 2);
        // The first layout must contain a ScrollView named scroll_txt; the second needs list_tab
        // and table.
        if (i == 1) { auto v = w.get<ScrollView>("scroll_txt"); RichText t = RichText::create(450); t.set("是否花费<font color='#FF0000'>2400钻石</font>将背包扩展到103格？").setAlign(Align::Centre); v.add(t).setAnchor({0, 0.5f}).setPosition(5, 75); }
        if (i == 2) { auto v = w.get<ListView>("list_tab"); for (int k = 0; k < 7; ++k) v.pushModel().as<Image>().load(k == 2 ? "tab.selected" : "tab");
            auto t = w.get<TableView>("table"); t.setSource({[] { return 50; }, nullptr, nullptr, [](Node row, int n) { row.get<Text>("a").set(std::to_string(n)); }}); }
        View::frame();
        View::savePicture("/tmp/t" + std::to_string(i) + ".png");
        View::close();
    }
    setErrorHandler(old);
}
