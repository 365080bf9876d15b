// Broadcasts in the upper middle: a marquee, in which all of them get their turn, and a line that shows the newest.
#include <deque>
#include <map>

#include "app/panels/hud/notices/places.h"
#include "app/server_days.h"
#include "app/ui/window.h"
#include "engine/actions.h"
#include "engine/view.h"

namespace {

constexpr Color kGold = Color::hex(0xF4C050);

class Layer_top_notice : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_top_notice.csb");
        box_ = widget.get("box_notice");
        area_ = widget.get("list_notice");
        var.set("keepBelow", [this](const Value& screenY) { keepBelow(screenY); });
        return widget;
    }

    void onOpen(const Value&) override {
        setCoolDown();
        on(EVENT_DAY_UPDATE, [this] { setCoolDown(); });
        on(EVENT_TEXT_TIPS, [this](const Value& event) {
            Value notice = event["params"];
            if (isFor(notice, NoticePlace::Marquee)) {
                waiting->push_back(notice["text"].str());
                scrollNext();
            }
            if (isFor(notice, NoticePlace::TopLine) && passesCoolDown(notice["id"])) showLine(notice["text"].str());
        });
    }

private:
    // Makes way for the countdown lines and for a lowered target frame; where that would put the marquee on the player's figure,
    // it goes on to below the feet. Without a height it goes back up.
    void keepBelow(const Value& screenY) {
        constexpr float kGap = 4, kHead = 75, kFeet = -10;         // the figure, from the middle of the screen
        constexpr double kSeconds = 0.2;
        float y = 0;
        if (screenY) {
            float top = static_cast<float>(screenY.num()) - kGap;
            float middle = View::centre().y;
            if (top - box_.height() < middle + kHead) top = std::min(top, middle + kFeet);
            y = std::min(y, widget.toLocal({0, top}).y - widget.height());
        }
        if (std::exchange(columnY_, y) == y) return;
        Node column = widget.get("lay_column");
        column.stopAllActions();
        column.run(act::sineOut(act::moveTo(kSeconds, {0, y})));
    }

    void scrollNext() {
        constexpr float kSpeed = 90;               // points a second
        if (entering_) return;
        box_.setVisible(!waiting->empty() || scrolling_ > 0);
        if (waiting->empty()) return;
        RichText words = RichText::create(0, 22, kGold).set(waiting->front());
        waiting->pop_front();
        box_.add(words, 0, "rich_marquee").setAnchor({0, 0.5f}).setPosition(box_.width(), box_.height() / 2);
        entering_ = true;
        ++scrolling_;

        auto moveLeft = [](float way) { return act::moveBy(way / kSpeed, {-way, 0}); };
        auto passedMiddle = [this] {
            entering_ = false;
            scrollNext();
        };
        auto left = [this](Node line) {
            line.remove();
            --scrolling_;
            scrollNext();
        };
        float half = box_.width() / 2;
        words.run(act::sequence({moveLeft(half + words.width()), act::call(passedMiddle), moveLeft(half), act::callWith(left)}));
    }

    // A young server has much to tell.
    void setCoolDown() {
        constexpr int kByServerDay[]{2000, 1000, 1000, 0};     // the last one holds from then on
        coolDownMs_ = kByServerDay[std::clamp<int>(game::getSvrOpenDay(), 1, std::size(kByServerDay)) - 1];
    }

    bool passesCoolDown(const Value& type) {
        if (!type) return true;
        double now = game::getTime();
        auto [last, isNew] = shownAt_.try_emplace(type.str(), now);
        if (!isNew && now - last->second <= coolDownMs_) return false;
        last->second = now;
        return true;
    }

    void showLine(const std::string& text) {
        constexpr float kHeight = 56, kMargin = 30;
        line_.remove();
        line_ = area_.add(area_.get("item_model").clone(), 0, "line");
        RichText words = RichText::create(0, 20, kGold).set(text);
        line_.setVisible(true).setSize({words.width() + 2 * kMargin, line_.height()}).setPosition(area_.width() / 2, kHeight);
        line_.add(words, 0, "rich_line").setAnchor({0, 0}).setPosition(kMargin, 1);
        line_.run(act::sequence({act::delay(2.5), act::fadeOut(1), act::removeSelf()}));
    }

    static inline UntilLogout<std::deque<std::string>> waiting{{}};    // for the marquee; stays while the game screen changes
    Node box_, area_, line_;
    float columnY_ = 0;                            // where the column is, or is going
    int scrolling_ = 0;
    bool entering_ = false;                        // the end of the newest line has not passed the middle yet
    double coolDownMs_ = 0;
    std::map<std::string, double> shownAt_;        // by type of broadcast
};

}  // namespace

PANEL_AS("top_notice", Layer_top_notice, .layerLv = 0, .zorder = 14, .align = PanelAlign{.anchor = {0.5f, 1}, .offset = {0, 162}},
         .sampleCommand = "gmnotices");
