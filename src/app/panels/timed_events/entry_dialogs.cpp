// Two dialogs that lead into timed events: that of an NPC, and the notice that an event has begun.
#include <algorithm>
#include <cmath>

#include "app/AppUtil.h"
#include "app/MyLog.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/activity.h"
#include "app/manager/config/welfare.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/commands.h"
#include "app/ui/window.h"

// {par1}: 2 the cave paradise, 3 the four-symbols maze, else the demon-king hall.
class Panel_activity : public Panel {
public:
    Node init(const Value& args) override {
        constexpr int kCaveParadise = 2, kMaze = 3;
        widget = LayerManager::LoadWidget("UI_mowangenter.csb");
        Node enter = widget.get("btn_enter");
        // A par1 that is neither 2 nor 3 leads to the hall, the one choice here that has a
        // countdown and checks before entry.
        if (args["par1"].i() == kCaveParadise) {
            describe("洞天福地", LangConst("txt_dtfd4"), LangConst["txt_dtfd_desc"], 20);
            enter.onClick([this] { enterMap("m80301"); });
        } else if (args["par1"].i() == kMaze) {
            describe(LangConst("txt_sxmz3"), LangConst("txt_sxmz1"), LangConst["txt_sxmz_desc"], 18);
            enter.onClick([this] { enterMap("m80401"); });
        } else {
            describe("魔王殿", LangConst("txt_mwd1"), LangConst["txt_mwd_desc"], 20);
            countEntranceDown();
            enter.onClick([this] { enterHall(); });
        }
        return widget;
    }

private:
    void describe(const std::string& title, const std::string& description, const Value& lines, float fontSize) const {
        constexpr float kWidth = 446, kGap = 5;
        widget.get<Text>("txt_title").set(title);
        widget.get<Text>("txt_desc").set(description);
        Node area = widget.get("panel_desc");
        // Heights count upwards from the bottom, so the first line starts at the area's full
        // height and the later ones go down from there.
        float top = area.height();
        for (const Value& line : lines.items()) {
            UIRichText text = UIRichText::create({.width = kWidth, .fontSize = fontSize, .fontColor = "#FFE4B2"}, area);
            // The anchor {0, 1} is the upper left corner, so "top" is the line's upper edge.
            text.setString("<img src='img_jieidian.png' width='14' height='16'/> " + line.str()).setAnchor({0, 1}).setPosition(0, top);
            // The height depends on how the text wraps, so it is read after setString. In an area
            // 200 high, a line of 40 puts the next one at 200 - 40 - 5 = 155.
            top -= text.height() + kGap;
        }
    }

    void countEntranceDown() const {
        for (const char* activity : {"hd003", "hd003_2"}) {
            double left = ActiveManager::getActiveLeftTime(activity);
            // The first of the two activities with time left gets the countdown and ends the
            // search; with none, the text is not switched on.
            if (left <= 0) continue;
            MyUtil::showCountDown(widget.get("txt_left_time").setVisible(true), std::ceil(left / 1000), [](double seconds) {
                return formatText("入口开启剩余时间：%s", {AppUtil::formatTimer(seconds, AppUtil::kMinuteClock)});
            });
            return;
        }
    }

    void enterHall() const {
        constexpr const char* kOpenings[]{"hd003", "hd003_1", "hd003_2", "hd003_3"};
        // The level comes from the row of hd003 whichever of the four openings is running. It is
        // checked first, so a player below it hears of the level even while the hall is shut.
        if (net().mLevel < GameConfigManager::getGameActivityById("hd003")["enterlv"].i()) return MyUtil::showTxtTips("等级不足");
        // One open id of the four is enough. Both refusals return before the dialog closes, so it
        // stays on the screen.
        if (std::ranges::none_of(kOpenings, ActiveManager::activeIsOpen)) return MyUtil::showTxtTips("活动暂未开启");
        // Entry is by the map of floor 1, looked up in the table, and not by a fixed map as in the
        // other two choices.
        net().sendPbMsg(C_1008_IdMsg, {{"strValue", GameConfigManager::getMoWangByFloor(1)["mapId"]}});
        close();
    }

    void enterMap(const char* map) const {
        net().enterMap(map);
        close();
    }
};
PANEL(Panel_activity, .sample = [] { return Value(Record{{"par1", 1}}); }, .sampleCommand = "gmevents");

// Its argument is the activity's id.
class Panel_activity_open : public Panel {
public:
    // Only loads the layout; the content depends on the activity and is filled in by onUpdate.
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_huodong_tuisong.csb"); }

    void onUpdate(const Value& id) override {
        // An argument that is not a text leaves the panel as it is; it is not treated as an
        // unknown activity, which closes it.
        if (!id.isText()) return;
        Value row = GameConfigManager::getGameActivityById(id);
        if (!row) {
            trace("activity", "no active config huodong table");
            return close();
        }
        // Finds the icon through the system that names this activity and has a button picture. The
        // search does not stop at a match, so the last of several decides; with none, the layout's
        // own icon stays.
        for (const auto& [key, system] : FunManager::getAllData().fields()) {
            if (system["activityId"] != id || !system["btnId"]) continue;
            MyUtil::loadTextureToVirutalSize(widget.get("icon"), system["btnId"].str() + ".png");
        }
        widget.get<Text>("txt_title").set(row["name"]);
        widget.get<UIRichText>("txt_desc").setString(row["desc"]);
        // Keeps a copy of the command, because the row is local to this call and the click comes
        // later.
        widget.get("btn_go").onClick([this, command = row["npcId"]] {
            MyUtil::clickTaskAction(command);
            close();
        });
    }
};
PANEL(Panel_activity_open, .sample = [] { return Value("hd006"); });
