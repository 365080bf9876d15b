// Brings each window and page of the client on the screen, for pictures and for the tour. What one needs for that stands in
// its registration: "sample", "sampleMap" and "sampleCommand" in app/ui/panel.h.
#pragma once
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "app/ui/panel.h"

// A window, or a page at one of its places.
struct Sight {
    std::string subject;                           // the window's or page's own name
    std::string window;                            // what is opened for it; empty for a page behind no tab, which is shown alone
    std::vector<int> tabs;                         // what is chosen then, from the window inwards
    std::string name() const;                      // "Panel_bag", "Panel_bag.1.Panel_bag_bag"
};

class Showcase {
public:
    Showcase();                                    // in the game; closes what greets the player

    static std::vector<std::string> subjects();    // every window and page of this build; needs no game
    std::vector<Sight> survey();                   // all that this device has. It opens the windows with tabs to learn them

    static std::string systemOf(const std::string& subject);       // its folder
    void supply(const Sight& sight);               // puts its system's materials into the bag; showing does so too

    // These throw what keeps it from showing, and what to do about it.
    Panel& show(const Sight& sight, const Value& args = {});       // answers the subject; without arguments, with its sample
    void open(const Sight& sight, const Value& args = {});         // the same, but no time passes after the last step
    static Panel* shown(const Sight& sight);       // the subject, while it is on the screen

    // Called before a window is opened and before a tab is chosen. What comes earlier is only the way there.
    std::function<void()> beforeTap = [] {};

    void clear() const;                            // back to the bare HUD
    std::vector<Node> surfaces() const;            // the windows, tips and questions that lie over it
    static Node windowOf(const Sight& sight);

    static void settle(double seconds = 0.7);      // in few frames, which grow longer

private:
    void openWindow(const std::string& name, const PanelDef& def, const Value& args) const;
    void surveyTabs(const Sight& host, std::vector<Sight>& found);

    std::string home_;                             // the map for what names none
    std::string supplied_;
    int level_ = 0;                                // the character's own, which a sample may change
    std::set<std::string> hud_;
};
