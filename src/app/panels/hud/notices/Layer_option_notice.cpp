// Short texts about what the player does, such as gains and refusals: a few lines that rise and fade. What names place 8 is
// more urgent and has a red stack of its own.
#include <algorithm>
#include <deque>
#include <optional>
#include <vector>

#include "app/const/GlobalDef.h"
#include "app/manager/layers/LayerManager.h"
#include "app/panels/hud/notices/places.h"
#include "app/server_days.h"
#include "app/ui/widgets/window_area.h"
#include "engine/actions.h"
#include "engine/rich_text.h"
#include "engine/view.h"

namespace {

class NoticeStack : public Panel {
protected:
    using Queue = UntilLogout<std::deque<std::string>>;
    NoticeStack(Queue& waiting, std::vector<NoticePlace> places, Color color)
        : waiting_(waiting), places_(std::move(places)), color_(color) {}

public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_option_tips.csb");
        area_ = widget.get("list_notice");
        model_ = widget.get("item_model");
        return widget;
    }

    void onOpen(const Value&) override {
        on(EVENT_TEXT_TIPS, [this](const Value& event) {
            Value notice = event["params"];
            if (std::ranges::none_of(places_, [&](NoticePlace place) { return isFor(notice, place); })) return;
            std::string text = notice["text"].str();
            if (!notice["force"] && isKnown(text)) return;
            waiting_->push_back(text);
            showNext();
        });
        on(EVENT_PANEL_OPENED, [this] { findPlace(); });
    }

protected:
    static constexpr size_t kMost = 4;
    static constexpr float kRise = 40;

    virtual void findPlace() {}                    // before each line, and when a window opens
    float pitch() const { return model_.height() + kGap; }
    size_t most_ = kMost;                          // lines at once

private:
    struct Line { Node node; std::string text; };
    static constexpr float kRiseTime = 0.22f, kGap = 2, kMargin = 15;

    bool isKnown(const std::string& text) const {
        return std::ranges::count(*waiting_, text) > 0 || std::ranges::count(lines_, text, &Line::text) > 0;
    }

    void showNext() {
        if (waiting_->empty() || rising_) return;
        findPlace();
        if (lines_.size() >= most_) return;
        const std::string text = waiting_->front();
        waiting_->pop_front();
        RichText words = RichText::create(0, 20, color_).set(text);
        Node line = model_.clone().setVisible(true).setName("line");
        line.setSize({words.textSize().w + 2 * kMargin, model_.height()}).setPosition(area_.width() / 2, 0);
        line.add(words).setAnchor({0, 0.5f}).setPosition(kMargin, model_.height() / 2 - 1);

        float way = pitch();
        float late = std::max(0.f, kRise - way) / kRise * kRiseTime;
        for (const Line& older : lines_) older.node.run(act::sequence({act::delay(late), act::moveBy(kRiseTime - late, {0, way})}));
        area_.add(line);
        lines_.push_back({line, text});
        rising_ = true;
        auto risen = [this] {
            rising_ = false;
            showNext();
        };
        auto faded = [this](Node ended) {
            std::erase_if(lines_, [&](const Line& one) { return one.node == ended; });
            ended.remove();
            showNext();
        };
        line.setOpacity(0);                        // below its place stands what the character is doing
        line.run(act::sequence({act::delay(kRiseTime / 2), act::fadeIn(kRiseTime / 2)}));
        line.run(
            act::sequence({act::moveBy(kRiseTime, {0, kRise}), act::call(risen), act::delay(1.6), act::fadeOut(0.1), act::callWith(faded)}));
    }

    Queue& waiting_;                               // stays while the game screen changes
    std::vector<NoticePlace> places_;
    Color color_;
    Node area_, model_;
    std::vector<Line> lines_;
    bool rising_ = false;
};

struct Layer_option_notice : NoticeStack {
    static inline Queue waiting{{}};
    Layer_option_notice() : NoticeStack(waiting, {NoticePlace::Gains, NoticePlace::Default}, Color::hex(0xF4C050)) {}

private:
    // Over the HUD where its row says, or above a box there. Where windows lie, in the strip below them: as many lines as it has
    // room for.
    void findPlace() override {
        constexpr float kUsualWidth = 240;
        const float scale = WINDOWS_APP ? 1 : kPhoneScale;
        widget.setScale(scale);
        most_ = kMost;
        Vec2 place = placeOverHud(*this);
        const Rect lines{place.x - kUsualWidth / 2, place.y + kRise * scale, kUsualWidth, pitch() * static_cast<float>(kMost) * scale};
        const std::optional<Rect> windows = windowArea();
        if (!windows || !overlap(*windows, lines)) {
            if (const std::optional<float> top = topOfBoxes(lines)) place.y = *top - kRise * scale;
            return void(widget.setPosition(place));
        }
        const float strip = windows->y - View::origin().y;
        const float line = pitch() * scale;
        most_ = static_cast<size_t>(std::clamp(strip / line, 1.f, static_cast<float>(kMost)));
        const float lowest = std::max(View::origin().y, windows->y - line * static_cast<float>(most_));
        widget.setPosition({windows->centre().x, lowest - kRise * scale});
    }

    static constexpr float kPhoneScale = 0.85f;
};
struct Layer_option_center_notice : NoticeStack {
    static inline Queue waiting{{}};
    Layer_option_center_notice() : NoticeStack(waiting, {NoticePlace::Urgent}, Color::hex(0xFF0000)) {}

    Node init(const Value& args) override {
        Node root = NoticeStack::init(args);
        root.get<Image>("item_model").load("tip");             // red cannot be read where the map shines through
        return root;
    }
};

constexpr PanelAlign kLowerMiddle{{0.5f, 0}, {0.5f, 0}, {33, 184}}, kMiddle{{0.5f, 0}, {0.5f, 0.5f}, {0, -28}};

}  // namespace

// Among the tips: a window hides the HUD, and what is gained or refused in it must be read.
PANEL_AS("option_notice", Layer_option_notice, .layerLv = 4, .zorder = 500, .align = kLowerMiddle, .openNoSound = 1,
         .sampleCommand = "gmnotices");
PANEL_AS("option_center_notice", Layer_option_center_notice, .layerLv = 4, .zorder = 500, .align = kMiddle, .openNoSound = 1,
         .sampleCommand = "gmnotices");
