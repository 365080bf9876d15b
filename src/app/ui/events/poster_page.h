// An activity's page that claims nothing: it tells of an event, shows what can be won there, and may lead to it.
//
//     class Panel_tyhd_hhss : public PosterPage {
//     public:
//         Panel_tyhd_hhss() : PosterPage({.layout = "UI_tyhd_hhss.csb", .button = "btn_get"}) {}
//     private:
//         void go() override { enterWildBeasts(); }
//     };
//
//     <EventPage>
//       <EventBanner/>
//       <Poster emblem="emblem:red demon -" slogan="洪荒神兽来袭" words="what it is about">
//         <PosterRewards name="list"/>
//         <PosterButton name="btn_get" text="立即前往"/>
//       </Poster>
//     </EventPage>
//
// <Poster> fills what the banner leaves. The code may fill its texts: "txt_headline", and the rich text "txt_words".
#pragma once
#include "app/ui/events/activity_page.h"

struct PosterOptions {                             // in this order
    std::string layout;
    std::string rewards = {};                      // the list that shows rewards(), if it has one
    std::string button = {};                       // the one that calls go(), if it has one
    Asks asks = Asks::Never;
};

class PosterPage : public ActivityPage {
public:
    explicit PosterPage(PosterOptions options);

protected:
    virtual Value rewards() const { return subRows()[1]["rewardPar"]; }        // in any form of MyUtil::itemsOf
    virtual void go() {}

    void build() override;
    void draw() override;

    // Each closes the window and goes to the first map of a row of GameActivity.
    void enterMapOf(const Value& activity);
    void enterWildBeasts();                        // of whichever of their two hours is open; else the player is told

private:
    const PosterOptions options_;
};
