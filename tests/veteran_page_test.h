// For pages that the veteran plays in the practice game, until the test takes the server's place.
#pragma once
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/myutil/costs.h"
#include "core/format.h"
#include "own_bag.h"
#include "with_items.h"

class VeteranPageTest : public WithItems {
protected:
    void set(const char* attribute, double value) { arrange(R"([["set", "%s", %s]])", {attribute, value}); }
    static void tapInTip(const char* button) {
        step(0.5);
        press(button);
    }
    static float filled(const char* bar, int position = 0) { return shown(bar, position).as<ProgressBar>().percent(); }

    // All that is written in a node, as markup, with "|" after each text.
    static std::string wordsIn(Node node) {
        std::string words;
        if (!node.visible()) return words;
        if (scene::isKind(node, RichText::kKind)) words = node.as<RichText>().markup();
        else if (scene::isKind(node, Text::kKind)) words = node.as<Text>().text();
        if (!words.empty()) return words + "|";
        for (const Node& child : node.children()) words += wordsIn(child);
        return words;
    }
    static bool tells(const char* node, std::string_view part) { return wordsIn(shown(node)).find(part) != std::string::npos; }
};
