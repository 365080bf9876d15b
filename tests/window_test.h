// What the fixtures of windows have in common: short looks at the screen, and the test in the server's place.
#pragma once
#include <optional>

#include "app/manager/RedNodeManager.h"
#include "client_test.h"
#include "told.h"

class WindowTest : public ClientTest {
protected:
    static bool isOpen(const std::string& panel) { return LayerManager::isPanelOpened(panel); }
    static std::string textIn(Node cell, const char* name) { return cell.get<Text>(name).text(); }
    static std::string markupOf(std::string_view text, int position = 0) { return shown(text, position).as<RichText>().markup(); }
    static std::string markupOf(Node parent, const char* name) { return parent.get<RichText>(name).markup(); }
    static bool hasDot(Node node) { return RedNodeManager::checkIsShowRed(node); }
    static bool hasDot(std::string_view node, int position = 0) { return hasDot(shown(node, position)); }

    // From here on the test answers.
    void takeOver() {
        serve(false);
        sent.clear();
    }

    void hearFloatingTexts() { told_.emplace(); }
    std::string told() const { return told_ ? told_->last() : ""; }    // the last one since then, which is forgotten

private:
    std::optional<Told> told_;
};
