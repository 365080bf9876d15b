// For the tests of the skill windows: skills learnt at will, and the quick bar as a line of text.
#pragma once
#include "app/manager/config/skills.h"
#include "client_test.h"

class SkillsTest : public ClientTest {
protected:
    // A warrior for whom every system is open, with nothing in the bag and on the bar.
    void enter(std::string_view platform = "windows") {
        startClient(platform);
        enterGame();
        openSystems();
        net().quickBarList.clear();
    }

    static void learn(int prefix, int level = 1, int exp = 0) {
        net().skillInfo.set(prefix, {{"id", std::to_string(int64_t{prefix} * 1000 + level)},
                                     {"lv", level},
                                     {"exp", exp},
                                     {"cdEndTime", 0},
                                     {"model", GameConfigManager::getSkill(prefix, level)}});
    }

    void give(const char* itemId, int count = 1, int container = 1, int slot = -1) {
        std::string realId = "r" + std::to_string(++given_);
        Value item{
            {"id", itemId}, {"realId", realId}, {"count", count}, {"currentIndexX", container}, {"currentIndexY", slot < 0 ? given_ : slot}};
        push(S_308_ItemChangeResp, {{"addList", List{item}}});
        LayerManager::closePanelsByLv(3);          // what greets a new item
    }

    static void setBar(std::initializer_list<std::pair<int, int>> skills) {
        net().quickBarList.clear();
        for (auto [slot, prefix] : skills)
            net().quickBarList.set(slot, {{"index", slot}, {"type", 2}, {"id", std::to_string(prefix)}, {"isOpen", 1}});
    }

    // "0:100002 21:I2205001", without the empty slots
    static std::string bar() {
        std::string text;
        for (int slot = 0; slot < 30; ++slot) {
            Value entry = net().quickBarList[slot];
            if (entry && entry["type"] != -1) text += (text.empty() ? "" : " ") + entry["index"].str() + ":" + entry["id"].str();
        }
        return text;
    }

    static Node in(const std::string& panel, std::string_view node) { return LayerManager::getPanelByName(panel)->widget.get(node); }

    // All that can be read below a node, a text to a line
    static std::string read(Node node, bool withMarkup = false) {
        if (!node.visible()) return "";
        if (scene::isKind(node, RichText::kKind)) return (withMarkup ? node.as<RichText>().markup() : node.as<RichText>().plain()) + "\n";
        std::string text = scene::isKind(node, Text::kKind) ? node.as<Text>().text() + "\n" : "";
        for (const Node& child : node.children()) text += read(child, withMarkup);
        return text;
    }
    static std::string read(const std::string& panel, bool withMarkup = false) {
        Panel* open = LayerManager::getPanelByName(panel);
        return open ? read(open->widget, withMarkup) : "(closed)";
    }

    static testing::AssertionResult says(const std::string& text, std::string_view part) {
        if (text.find(part) != std::string::npos) return testing::AssertionSuccess();
        return testing::AssertionFailure() << part << " is not in:\n" << text;
    }

private:
    int given_ = 0;
};
