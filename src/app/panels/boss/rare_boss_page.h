// A page of the boss hall whose inner tabs each ask for the bosses of one type. For the selected group it shows up to four maps
// with their refresh times, and what the player needs and has left to fight there. Panel_zhuanshi_boss_rare is the plainest.
#pragma once
#include <functional>
#include <optional>

#include "app/panels/boss/boss_list_page.h"
#include "app/ui/widgets/Com_tab.h"

struct RareBossTab {                               // in this order
    std::string title;
    int type = 0;                                  // the "tabType" of its groups
    std::vector<int> dots = {};                    // for checkFuLiBossRed
    std::string system = {};                       // it shows once this is open
};

struct RareBossOptions {                           // in this order
    std::string key;                               // of the hall's argument: the inner tab
    std::vector<RareBossTab> tabs;
    std::string background = "imgbg/bg_jizhanboss02.jpg";
    bool showsTitle = false;                       // the picture of the boss's kind
    std::string layout = "UI_fuliboss_base.csb";
};

struct ConditionRow {                              // in this order
    std::string title;
    bool met = true;
    std::string value = {};                        // with one, the title is tan and the value has the colour
    std::optional<Color> color = {};               // in place of green or red
    std::function<void()> tap = {};                // with one, the title is underlined
};
using ConditionRows = std::vector<ConditionRow>;

struct OpenHours {                                 // of cross-server maps, in minutes of the day; they close at 23:30
    const char* title;
    int mondayStart, start;
    const char* note = "";

    static constexpr int at(int hour, int minute) { return hour * 60 + minute; }
};

class RareBossPage : public BossListPage {
public:
    explicit RareBossPage(RareBossOptions options) : options_(std::move(options)) {}

    Node init(const Value& args) override;
    void onUpdate(const Value& args) override;
    Value subject() const override { return chosenTab_; }

protected:
    // ---- What a page may decide, besides lists() and setMonsterListItem()

    virtual bool hasCome(int tab) const;
    virtual bool mayBeAskedFor(int /*tab*/) const { return true; }                 // by the hall's argument; else the first is chosen
    virtual void onTabChosen(int /*tab*/) {}                   // before its list is asked for
    virtual void onReply(const Value& /*reply*/) {}            // before its list is built
    virtual void onListShown() {}
    virtual void onCountsChanged();                            // asks for the list again
    virtual std::vector<RareBossEntry> extraEntries() const { return {}; }         // stand above the groups
    virtual void addConditions(ConditionRows& rows, const RareBossEntry& entry, int position) const;   // below those of the map
    virtual bool passesTest(const Value& group) const;         // that of its head text
    virtual void showMap(Node cell, RareBossMap& map, bool isOpen);
    virtual void go(const RareBossEntry& entry, const RareBossMap& map, int position) const;

    // ---- What a page may use

    void setMonsterListItem(Node row, const RareBossEntry& entry) override;
    void setRightMessageInfo(RareBossEntry* entry, int position) override;
    static void showFollowBox(CheckBox box, const RareBossEntry& entry);
    void handleReceiveInfo();                                  // builds the list anew from the last reply; the position stays
    void addCounters(ConditionRows& rows, int mostKills, int mostJoins, const std::string& whileJoinable = {}) const;
    static ConditionRow counter(const std::string& title, int left, int most);
    void addHeadText(ConditionRows& rows, const Value& group) const;
    void addHeadTexts(ConditionRows& rows, const Value& group) const;              // both lines
    static ConditionRow dailyReset();
    static void flyTo(const RareBossMap& map, int position);
    void showRecovery(double seconds);                         // until one more kill is allowed
    void hideRecovery() const;
    void refreshOpenTime(const OpenHours& hours) const;
    void offerKills(const std::string& question, int request, const Value& body = {});
    void showGuideArrow();                                     // once for a character, whichever page comes first
    Node tabButton(int tab) const { return widget.get("btn1_0" + std::to_string(tab)); }
    int chosenTab() const { return chosenTab_; }

    static constexpr char kArrow[] = "falsebossArrow1";

    int boss_type = 1;                                         // the inner tab whose list is shown
    int guishu_left = 0, canyu_left = 0;                       // kills with ownership, and rewards for taking part

private:
    int tabCount() const { return static_cast<int>(options_.tabs.size()); }
    void rePosSystems() const;
    void refreshFuLiRed() const;
    void selectTab(int tab);
    void buildEntries();
    void showMaps(RareBossEntry& entry, int position);
    void showConditions(const RareBossEntry& entry, int position) const;

    RareBossOptions options_;
    Com_tab tabs_;
    int chosenTab_ = 1;
    Value init_group;
    bool initOver = false;                                     // the guide's arrow was thought of
};
