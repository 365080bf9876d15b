/*
 * Brings registered windows and pages onto the screen and clears them away again. The catalogue
 * gathers the registrations once; survey() turns them into sights and opens windows with tabs to
 * learn what lies behind them. show() goes through open(), which supplies materials, sees to the
 * sample's map and command, opens the window and chooses tab after tab; then it lets time pass and
 * checks with shown() that the subject is there. The map, level and HUD that the constructor finds
 * are what later calls go back to, so it has to be made in the game.
 */
#include "practice/showcase.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "app/const/GlobalDef.h"
#include "app/control/MapControl.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/TipsManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "app/ui/hosts/page_host.h"
#include "core/clock.h"
#include "engine/view.h"
#include "practice/player.h"

namespace {

constexpr char kAlone[] = "PageAlone";

// A bare frame around a page.
class PageAlone : public Panel {
public:
    // The frame's arguments are a record with the page's name and the page's own arguments; only
    // the inner ones are handed on, here and when opening or updating. A page of 600 by 400 gets a
    // frame of 632 by 432. If nothing can be embedded, the answer is an empty node.
    Node init(const Value& args) override {
        constexpr float kMargin = 16;
        widget = Image::create("window").setTouchable(true);
        page = Panels::embed(args["page"].str(), widget, args["args"], name);
        if (!page) return {};
        Size size = page->widget.size();
        widget.setSize({size.w + 2 * kMargin, size.h + 2 * kMargin});
        page->widget.setPosition(widget.width() / 2, widget.height() / 2);
        return widget;
    }
    void onOpen(const Value& args) override { page->onOpen(args["args"]); }
    void onUpdate(const Value& args) override { page->onUpdate(args["args"]); }
    void onClose(bool byDispose) override { page->onClose(byDispose); }

    Panel* page = nullptr;
};
PANEL(PageAlone, .noTop = true);

// What was registered before main(), by name. A window's row takes the samples that its module names.
struct Catalogue {
    Catalogue() {
        // Modules go in first because the rows below look up their samples there. A row's own
        // sample, map or command wins over its module's, each judged separately.
        for (PanelRow& module : Panels::modules()) pages.emplace(module.name, std::move(module.def));
        for (PanelRow& row : Panels::rows()) {
            const PanelDef& own = pages[row.module];
            if (!row.def.sample) row.def.sample = own.sample;
            if (row.def.sampleMap.empty()) row.def.sampleMap = own.sampleMap;
            if (row.def.sampleCommand.empty()) row.def.sampleCommand = own.sampleCommand;
            windows.emplace(row.name, std::move(row));
        }
        // A second pass, since two windows may share a module and both need its samples before it
        // is dropped from the pages.
        for (const auto& [name, row] : windows) {
            pages.erase(row.module);
            pages.erase(row.def.calss_win.value_or(""));
        }
        windows.erase(kAlone);
    }
    std::map<std::string, PanelRow> windows;
    std::map<std::string, PanelDef> pages;
};

const Catalogue& catalogue() {
    static const Catalogue all;
    return all;
}

// A page wins over a window of the same name. What the catalogue lacks is looked up in the
// LayerManager, and an unknown name gives a definition without sample, map or command.
PanelDef samplesOf(const std::string& name) {
    if (auto page = catalogue().pages.find(name); page != catalogue().pages.end()) return page->second;
    if (auto window = catalogue().windows.find(name); window != catalogue().windows.end()) return window->second.def;
    const PanelRow* late = LayerManager::getComponentByName(name);
    return late ? late->def : PanelDef();
}

Value argumentsOf(const PanelDef& def) { return def.sample ? def.sample() : Value(); }
// Creates the panel just to look at its type and drops it again; nothing is opened.
bool hasTabs(const std::string& module) { return dynamic_cast<PageHost*>(Panels::create(module).get()); }

Panel* panelOf(const Node& node) {
    auto* panel = node.part<std::shared_ptr<Panel>>();
    return panel ? panel->get() : nullptr;
}

void goTo(const std::string& map) {
    if (map.empty()) return;
    MainRole::stopAutoMove();                      // a walk on which a tap has sent him would go on there
    if (net().mCurMapId == map) return MapControl::enterMap(map);          // its tracker comes back
    net().sendPbMsg(C_160_IdMsg, {{"strValue", map}});
    constexpr double kPatience = 5;                // seconds
    auto hasArrived = [&] { return net().mCurMapId == map; };
    Player::until("the sampleMap " + map + "; is it a row of GameMaps.json?", hasArrived, kPatience);
    Showcase::settle();
}

void command(const PanelDef& def) {
    if (def.sampleCommand.empty()) return;
    net().sendGMessage(def.sampleCommand);
    Showcase::settle(0.1);
}

}  // namespace

std::string Sight::name() const {
    if (tabs.empty()) return subject;
    std::string text = window;
    for (int tab : tabs) text += "." + std::to_string(tab);
    return text + "." + subject;
}

Showcase::Showcase() : home_(net().mCurMapId), level_(net().mLevel) {
    LayerManager::closePanelsByLv(2);
    LayerManager::closePanelsByLv(3);
    // hud_ is still empty here, so surfaces() leaves no panel out on its account. What outlived
    // the two closings counts as HUD from now on: clear() spares it, and opens it again if it is
    // gone.
    std::set<std::string> open;
    for (const Node& surface : surfaces())
        if (Panel* panel = panelOf(surface)) open.insert(panel->name);
    hud_ = std::move(open);
}

std::vector<std::string> Showcase::subjects() {
    std::vector<std::string> names;
    for (const auto& [name, row] : catalogue().windows) names.push_back(name);
    for (const auto& [name, def] : catalogue().pages)
        if (!catalogue().windows.contains(name)) names.push_back(name);
    return names;
}

std::vector<Sight> Showcase::survey() {
    std::vector<Sight> found;
    for (const auto& [name, row] : catalogue().windows) {
        if (WINDOWS_APP && row.def.calss_win == "") continue;
        Sight window{name, name};
        found.push_back(window);
        if (hasTabs(row.module)) surveyTabs(window, found);
    }
    // A window that was also found behind a tab loses its separate entry. Pages that no tab led to
    // get an empty window name below, which makes open() put them into the bare frame.
    std::set<std::string> behindTabs;
    for (const Sight& sight : found)
        if (!sight.tabs.empty()) behindTabs.insert(sight.subject);
    std::erase_if(found, [&](const Sight& sight) { return sight.tabs.empty() && behindTabs.contains(sight.subject); });
    for (const auto& [name, def] : catalogue().pages)
        if (!behindTabs.contains(name) && !catalogue().windows.contains(name)) found.push_back({name});
    return found;
}

void Showcase::surveyTabs(const Sight& sight, std::vector<Sight>& found) {
    // The pages are collected before one is entered, because clear() closes the host and the
    // recursive call shows windows itself. Tab 2 of a page at {1} gets the tabs {1, 2}. Pages
    // found before an error are kept.
    std::vector<Sight> pages;
    try {
        auto* host = dynamic_cast<PageHost*>(&show(sight));
        for (int tab = 1; host && tab <= host->tabCount(); ++tab) {
            if (!host->isTabVisible(tab)) continue;
            const std::string page = host->pageName(tab);
            if (!Panels::known(page) && !LayerManager::getComponentByName(page)) continue;         // its system is not in this build
            pages.push_back({page, sight.window, sight.tabs});
            pages.back().tabs.push_back(tab);
        }
    } catch (const std::runtime_error&) {          // whoever shows this sight later gets the same error
    }
    clear();
    for (const Sight& page : pages) {
        found.push_back(page);
        if (hasTabs(page.subject)) surveyTabs(page, found);
    }
}

std::string Showcase::systemOf(const std::string& subject) {
    auto window = catalogue().windows.find(subject);
    return Panels::systemOf(window == catalogue().windows.end() ? subject : window->second.module);
}

void Showcase::supply(const Sight& sight) {
    const std::string system = systemOf(sight.subject);
    const bool hasOwnLevel = net().mLevel == level_;
    // Sights of one system in a row are supplied once. If a sample changed the level, say from 80
    // to 30, "gmlv;80" restores it and the materials are given again, even for the same system.
    if (std::exchange(supplied_, system) == system && hasOwnLevel) return;
    if (!hasOwnLevel) net().sendGMessage("gmlv;" + std::to_string(level_));
    net().sendGMessage("gmsupply;" + system);
    settle(0.1);
    clear();                                       // the pop-ups that offer to use the new items
}

// The sample's map or command may open the window, as in the game. If not, it is opened here, and the command is given once more
// for the window to hear.
void Showcase::openWindow(const std::string& name, const PanelDef& def, const Value& args) const {
    // Remembered before the map and command run, to tell a window that they opened from one that
    // was there already. Given arguments must still reach the window, so with them it is opened
    // below in either case.
    bool wasOpen = LayerManager::isPanelOpened(name);
    goTo(def.sampleMap);
    beforeTap();
    command(def);
    if (!wasOpen && !args && LayerManager::isPanelOpened(name)) return;
    LayerManager::open(name, args ? args : argumentsOf(def), false, true);
    command(def);
}

void Showcase::open(const Sight& sight, const Value& args) {
    supply(sight);
    const PanelDef def = samplesOf(sight.subject);
    // The sight before may have led to another map; when neither the subject nor its window names
    // one, the character goes home.
    bool anywhere = def.sampleMap.empty() && samplesOf(sight.window).sampleMap.empty();
    if (anywhere && net().mCurMapId != home_) goTo(home_);
    if (sight.window.empty()) {
        goTo(def.sampleMap);
        command(def);
        beforeTap();
        LayerManager::open(kAlone, Record{{"page", sight.subject}, {"args", args ? args : argumentsOf(def)}}, false, true);
        return command(def);
    }
    if (sight.tabs.empty()) return openWindow(sight.window, def, args);

    goTo(def.sampleMap);
    command(def);
    openWindow(sight.window, samplesOf(sight.window), {});
    // Names the host to choose in and grows by one tab each round. For tabs {2, 1} it goes from {}
    // to {2} to {2, 1}; the given arguments go to the last page, those on the way get their
    // samples. A missing host or tab ends the loop quietly, and show() then finds nothing and
    // throws.
    Sight outer{{}, sight.window};
    for (int tab : sight.tabs) {
        settle();
        auto* host = dynamic_cast<PageHost*>(shown(outer));
        if (!host || tab > host->tabCount()) return;
        outer.tabs.push_back(tab);
        Value pageArgs = args && outer.tabs == sight.tabs ? args : argumentsOf(samplesOf(host->pageName(tab)));
        if (!pageArgs && host->shownTab() == tab) continue;
        beforeTap();
        host->choose(tab, pageArgs);
    }
    command(def);
}

Panel& Showcase::show(const Sight& sight, const Value& args) {
    open(sight, args);
    settle();
    if (Panel* panel = shown(sight)) return *panel;
    throw std::runtime_error(std::string(sight.tabs.empty() ? "it does not open, or closes at once" : "its tab is refused") +
                             ": name what it needs in its registration (.sample, .sampleMap, .sampleCommand), or give it to the veteran");
}

Panel* Showcase::shown(const Sight& sight) {
    if (sight.window.empty()) {
        auto* frame = static_cast<PageAlone*>(LayerManager::getPanelByName(kAlone));
        return frame ? frame->page : nullptr;
    }
    Panel* panel = LayerManager::getPanelByName(sight.window);
    // The first tab that is not the shown one makes panel null, and casting null gives null again,
    // so the rest of the way cannot bring it back.
    for (int tab : sight.tabs) {
        auto* host = dynamic_cast<PageHost*>(panel);
        panel = host && host->shownTab() == tab ? host->shownPage() : nullptr;
    }
    return panel;
}

Node Showcase::windowOf(const Sight& sight) {
    Panel* window = LayerManager::getPanelByName(sight.window.empty() ? kAlone : sight.window);
    return window ? window->widget : Node();
}

std::vector<Node> Showcase::surfaces() const {
    std::vector<Node> found;
    // A node counts only if the LayerManager has this very panel under its name. Prompts hang
    // directly on the root and are found by their node's name instead.
    for (const char* layer : {"bottom_layer", "board_layer", "center_layer", "top_layer", "tips_layer"})
        for (const Node& node : LayerManager::getLayerByName(layer).layer.children())
            if (Panel* panel = panelOf(node); panel && LayerManager::getPanelByName(panel->name) == panel && !hud_.contains(panel->name))
                found.push_back(node);
    for (const Node& node : scene::root().children())
        if (node.name() == "Com_prompt") found.push_back(node);
    return found;
}

void Showcase::clear() const {
    TipsManager::close();
    constexpr int kRounds = 4;                     // closing one may open the next
    // Each round asks for the surfaces afresh and walks through a list of its own, so closing does
    // not disturb the loop. The limit keeps windows that reopen each other from holding it here
    // forever.
    for (int round = 0; round < kRounds && !surfaces().empty(); ++round) {
        for (const Node& surface : surfaces()) {
            // The name is copied because closing may destroy the panel that owns it.
            if (Panel* panel = panelOf(surface)) LayerManager::close(std::string(panel->name));
            else surface.remove();
        }
        settle(0);
    }
    for (const std::string& part : hud_)
        if (!LayerManager::isPanelOpened(part)) LayerManager::open(part, {}, false, true);
}

// The default 0.7 seconds pass in steps of 0.05, 0.1, 0.2 and the remaining 0.35, with a frame
// after each, one before them and one at the end: six frames. With 0 the clock stands still, but
// two frames are run.
void Showcase::settle(double seconds) {
    constexpr double kFirstStep = 0.05;
    View::frame(false);
    for (double step = kFirstStep; seconds > 0; seconds -= step, step *= 2) {
        Clock::step(std::min(step, seconds));
        View::frame(false);
    }
    View::frame(false);
}
