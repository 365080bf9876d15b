/*
 * Writes numbers and times as text and keeps some of them moving. A count-down lives in a
 * CountDown part on its label: showCountDown fills the part and starts its timer, tick writes the
 * next value and now and then takes it anew from the server's time, and stopCountDown drops the
 * timer. A rolling number has no such part; its state lives in a repeating action on the text.
 */
#include "app/myutil/numbers.h"

#include <algorithm>
#include <cmath>

#include "app/AppUtil.h"
#include "app/myutil/gray.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "core/clock.h"
#include "core/format.h"
#include "engine/actions.h"
#include "engine/rich_text.h"
#include "engine/scheduler.h"

namespace MyUtil {

static void write(const Node& label, const std::string& text) {
    if (scene::isKind(label, "Button")) Button(label.id()).setTitle(text);
    else if (scene::isKind(label, "RichText")) RichText(label.id()).set(text);
    else label.as<Text>().set(text);
}

SecondsFormat::SecondsFormat(int form) : write_([form](double seconds) { return AppUtil::formatTimer(seconds, form); }) {}

SecondsFormat::SecondsFormat(const std::string& pattern) : write_([pattern](double seconds) { return formatText(pattern, {seconds}); }) {}

// Count-downs ----------------------------------------------------------------------------------------------------

namespace {

constexpr double kSyncEvery = 30;                  // s; the local clock stands still while the program is away

struct CountDown {
    Node label;
    SecondsFormat format;
    std::function<void()> ended;
    CountDownOptions options;
    // "start" and "startTime" stay as they were at the call, so that "seconds" can be worked out
    // anew from them at a sync.
    double seconds = 0, start = 0, startTime = 0, lastSync = 0;
    OwnedTimer timer;

    void tick(double elapsed) {
        if (std::fabs(elapsed - options.delay) > 0.001) elapsed *= options.delay;     // the number of intervals missed
        double now = net().getServerTimeSecond();
        if (now - lastSync > kSyncEvery) {
            lastSync = now;
            // With start 100 at server time 1000, a sync at 1031 gives 69, whatever the ticks had
            // added up to.
            seconds = start + (options.is_up ? now - startTime : startTime - now);
            // The time that was missed is already in "seconds" after a sync, so this tick may take
            // off one interval at most.
            elapsed = std::min(elapsed, options.delay);
        }
        // The comparison is strict: with 1 left and an interval of 1 the count is over, and 0 is
        // written below.
        if (options.is_up || seconds > elapsed) {
            seconds += options.is_up ? elapsed : -elapsed;
            return write(label, format(seconds));
        }
        write(label, format(0));
        // The timer goes before the call, because "ended" may start a new count on this label,
        // whose timer must stay. The call runs on a copy, since a new count also overwrites
        // "ended".
        timer = {};
        if (auto call = ended) call();
    }
};

}  // namespace

Node showCountDown(Node label, const Value& seconds, SecondsFormat format, std::function<void()> ended, CountDownOptions options) {
    // Nothing is touched here, so a count already running on the label goes on.
    if (!label || !seconds) return {};
    auto* count = label.part<CountDown>();
    // The exit handler is added along with the part, once for a label; later calls only overwrite
    // the part, which also drops the timer of the count before.
    if (!count) {
        count = &label.attach<CountDown>();
        label.onExit([label] { stopCountDown(label); });
    }
    double now = net().getServerTimeSecond();
    double start = seconds.num();
    *count = {label, std::move(format), std::move(ended), options, start, start, now, now, {}};
    write(label, count->format(start));
    // A start below one second is written but gets no timer, and the answer is empty.
    if (start < 1) return {};
    count->timer = Scheduler::everyExact(options.delay, [label](double elapsed) {
        if (auto* running = label.part<CountDown>()) running->tick(elapsed);
    });
    return label;
}

void stopCountDown(Node label) {
    if (auto* count = label.part<CountDown>()) count->timer = {};
}

void pauseButton(Button button, double seconds, const std::string& counting) {
    setButtonEnable(button, false);
    // The title is captured before showCountDown writes the first number over it.
    showCountDown(button, seconds, counting, [button, title = button.title()] {
        button.setTitle(title);
        setButtonEnable(button, true);
    });
}

// Rolling numbers ------------------------------------------------------------------------------------------------

void runNumber(Text text, const Value& fromValue, const Value& toValue, RollOptions options) {
    double from = std::floor(fromValue.num());
    double to = std::floor(toValue.num());
    // Text that isn't a number falls back to NAN, which equals nothing, so such input leaves the
    // text as it is.
    bool numbers = numberOf(fromValue.str(), NAN) == fromValue.num() && numberOf(toValue.str(), NAN) == toValue.num();
    if (!text || !numbers) return;
    auto show = [text, format = options.format](double number) { text.set(format ? format(number) : numberText(number)); };
    // Ends an earlier roll, which would write into the same text; other actions of the text stop
    // too.
    text.stopAllActions();
    show(from);
    if (from == to) return;

    // From 0 to 1000 in 49 steps: 20.4 is cut to 20 and made odd, 19, which takes 53 ticks. From
    // 100 to 0, floor gives -3 and 34 ticks.
    double stride = std::floor((to - from) / std::max(1, options.steps));
    // A distance smaller than the steps gives 0 here, which would never arrive and would divide by
    // zero below.
    if (stride == 0) stride = to > from ? 1 : -1;
    if (std::fmod(stride, 2) == 0) --stride;       // odd strides keep the last digit rolling
    double ticks = std::fabs(std::ceil((to - from) / stride));
    // The position is shared, so that copies of this function go on from the same number. Each
    // step is held at "to", so the last one lands on it exactly and the comparison below can rely
    // on that.
    auto step = [=, at = std::make_shared<double>(from), ended = std::move(options.ended)] {
        *at = stride > 0 ? std::min(*at + stride, to) : std::max(*at + stride, to);
        show(*at);
        if (*at != to) return;
        text.stopAllActions();
        if (ended) ended();
    };
    text.run(act::forever(act::sequence({act::call(step), act::delay(options.seconds / ticks)})));
}

// Texts ----------------------------------------------------------------------------------------------------------

std::string formatNum(const Value& number) {
    double left = numberOf(number.str(), NAN);
    if (std::isnan(left)) return "";
    std::string text;
    // What is left below 10000 is dropped once a unit was written; smaller and negative numbers
    // have no unit and are written whole.
    for (const auto& [unit, name] : {std::pair{1e8, "亿"}, std::pair{1e4, "万"}}) {
        if (left < unit) continue;
        text += numberText(std::floor(left / unit)) + name;
        left = std::fmod(left, unit);
    }
    return text.empty() ? numberText(left) : text;
}

std::string percentText(const Value& share, Percent form) {
    double percent = numberOf(numberText(share.num() * 100));          // the text has fewer digits than the binary error needs
    switch (form) {
        case Percent::Exact: return numberText(percent) + "%";
        case Percent::OneDecimal: return formatText("%.1f%%", {percent});
        // Adding 0.0 turns a negative zero into a plain one, so that -0.004 isn't written with a
        // minus sign.
        case Percent::Whole: return numberText(std::trunc(percent) + 0.0) + "%";
        case Percent::Raw: break;
    }
    return share.str();
}

// A ten without hundreds drops its leading 1, and zeros get no glyph of their own: 10 is "0\nj",
// 110 is "1\nb\n1\n0\nj", 105 is "1\nb\n5\nj". For 0 the text stays empty, without the grade
// glyph.
std::string getDengJiePath(int number, GradeGlyphs glyphs) {
    std::string text;
    auto add = [&](std::string_view glyph) {
        if (!glyph.empty()) text.append(text.empty() ? "" : "\n").append(glyph);
    };
    int hundreds = number / 100;
    int tens = number / 10 % 10;
    int units = number % 10;
    if (hundreds) {
        add(std::to_string(hundreds));
        add(glyphs.hundred);
    }
    if (tens) {
        if (tens > 1 || hundreds) add(std::to_string(tens));
        add(glyphs.ten);
    }
    if (units) add(std::to_string(units));
    if (!text.empty() && !glyphs.only_num) add(glyphs.grade);
    return text;
}

Value getTimeByFormat(int kind, std::string_view monthAndDay) {
    auto parts = util::split(monthAndDay, "-");
    if ((kind != 1 && kind != 2) || parts.size() < 2) return {};
    // The text names no year, so it comes from the server's time as a local date.
    Clock::Date date = Clock::localDate(Value(net().getServerTimeSecond()).i64());
    date.month = std::clamp(Value(parts[0]).i(), 1, 12);
    date.day = std::clamp(Value(parts[1]).i(), 1, 31);
    date.hour = kind == 1 ? 0 : 23;
    date.minute = date.second = kind == 1 ? 0 : 59;
    return Clock::fromLocalDate(date);
}

}  // namespace MyUtil
