// Errors never stop the client. Each turn (a callback, a message, a timer) runs inside guarded(), which
// reports what was thrown and goes on.
#pragma once
#include <exception>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>

void reportError(std::string_view message);
// Takes every reported error in place of the default, a line on stderr. Answers the one before.
using ErrorHandler = std::function<void(const std::string&)>;
ErrorHandler setErrorHandler(ErrorHandler handler);

// Where the program is: the names of the guarded turns that run now, outermost first.
std::string currentTurns();

class Turn {
public:
    explicit Turn(std::string_view where);
    ~Turn();
    Turn(const Turn&) = delete;
};

void reportThrown(std::exception_ptr thrown);

template <class F>
auto guarded(std::string_view where, F&& f) -> std::invoke_result_t<F&> {
    Turn turn(where);
    try {
        return f();
    } catch (...) {
        reportThrown(std::current_exception());
        if constexpr (!std::is_void_v<std::invoke_result_t<F&>>) return {};
    }
}
