// Numbers and times on the screen: what counts down, what rolls, and how large numbers are written.
#pragma once
#include <string>
#include <string_view>

#include "app/AppUtil.h"
#include "core/callback.h"
#include "engine/widgets.h"

namespace MyUtil {

// How seconds are written: by a function, by a form of AppUtil::formatTimer, in a text ("%d秒后退出"), or as they are.
class SecondsFormat {
public:
    SecondsFormat() = default;
    SecondsFormat(int form);
    SecondsFormat(const std::string& pattern);
    template <class F> requires std::is_invocable_v<F&, double> SecondsFormat(F write) : write_(std::move(write)) {}
    std::string operator()(double seconds) const { return write_ ? write_(seconds) : numberText(seconds); }

private:
    std::function<std::string(double)> write_;
};

struct CountDownOptions {
    double delay = 1;                              // seconds between two numbers
    bool is_up = false;                            // counts up, and never ends
};

// Counts on a text, a rich text or a button's title by the server's clock until the label leaves the scene, and calls at
// zero. Answers the label when there is something to count; a second call on it takes the place of the first.
//     MyUtil::showCountDown(txt_time, left, AppUtil::kClock, [this] { updateUI(); });
Node showCountDown(Node label, const Value& seconds, SecondsFormat format = {}, std::function<void()> ended = {},
                   CountDownOptions options = {});
void stopCountDown(Node label);

// After a tap: the button rests for so long, and its title counts in this text ("整理(%s)").
void pauseButton(Button button, double seconds, const std::string& counting);

// Rolls a text from one whole number to another.
struct RollOptions {
    double seconds = 1;
    int steps = 49;
    Callback<std::string(double number)> format = {};
    std::function<void()> ended = {};
};
void runNumber(Text text, const Value& from, const Value& to, RollOptions options = {});

std::string formatNum(const Value& number);        // 123456789 is "1亿2345万"

// A share as a percentage. 0.29 is "29%" in each form, though it lies a hair below that as a binary number.
enum class Percent {
    Exact,                                         // 0.1256 is "12.56%"
    OneDecimal,                                    // "12.6%"
    Whole,                                         // "12%": cut off
    Raw,                                           // "0.1256"
};
std::string percentText(const Value& share, Percent form = Percent::Exact);

// A grade as art-font glyphs, one a line: 25 is "2\n0\n5\nj".
struct GradeGlyphs {
    std::string_view grade = "j", ten = "0", hundred = "b";
    bool only_num = false;                         // without the grade glyph at the end
};
std::string getDengJiePath(int number, GradeGlyphs glyphs = {});

// "month-day" of this year as seconds since 1970: its first second (kind 1) or its last (kind 2).
Value getTimeByFormat(int kind, std::string_view monthAndDay);

}  // namespace MyUtil
