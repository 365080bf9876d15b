// The league window's page of the knock-out rounds: the bracket, and on a guild's name the choice to bet on it or to watch it.
#pragma once
#include <optional>
#include <set>

#include "app/panels/league/bracket.h"

class KnockoutPage {
public:
    explicit KnockoutPage(Node page);              // it listens as long as the page lives, and so stays in place
    KnockoutPage(const KnockoutPage&) = delete;

    void askForBracket(int zone);
    bool checkIsGameTeam() const;                  // the player's guild fights in this round, for all that is known

private:
    void handleReceiveTaoTaiInfo(const Value& reply, bool isGood);
    void showBets(const Value& bets);
    void showTouZhuList(const std::string& team, Node area);
    void hideTouZhuList() const;
    void clickTouZhuBtn();
    void clickGuanZhanBtn() const;
    Value zoneAndStage() const;

    Node page_, popUp_, tapped_;
    int zhanqu_id = 0;
    std::optional<Bracket> bracket_;
    bool hasGoodBracket_ = false;
    int drawnAt_ = 0;                              // the stage that the bracket shows
    std::string touzhu_data;                       // the team text of the pop-up
    std::set<std::string> re_touzhu_data;          // the ids of the guilds that the player has bet on
};

bool getCanEnterState();                           // a battle of the league is under way
