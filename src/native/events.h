// What the native part tells the game: numbered events, and functions that it calls by name.
//
//   NativeEvents::bind(EVENT::HOSTEVENT_DO_ACTION, [](const std::string& id, int state, int kind) { ... });
//   NativeEvents::raise(20, ghost.id(), ghost.state(), ghost.kind());
//
// An event has one function; binding again replaces it. What was not raised arrives as nothing, 0 or "".
#pragma once
#include <concepts>
#include <functional>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <utility>

#include "core/value.h"
#include "native/bytes.h"

namespace NativeEvents {

struct Arguments {
    List values;
    ByteArray bytes;                               // of a frame

    void add(ByteArray frame) { bytes = std::move(frame); }
    void add(const Value& value) { values.push(value); }

    template <class T> decltype(auto) get(int position) {
        using Plain = std::remove_cvref_t<T>;
        if constexpr (std::same_as<Plain, ByteArray>) return (bytes);
        else if constexpr (std::same_as<Plain, bool>) return bool(values[position]);
        else if constexpr (std::integral<Plain>) return static_cast<Plain>(values[position].i64());
        else if constexpr (std::floating_point<Plain>) return static_cast<Plain>(values[position].num());
        else if constexpr (std::same_as<Plain, std::string>) return values[position].str();
        else return Plain(values[position]);       // a Value, or what can be made of one
    }
};

using Listener = std::function<void(Arguments&)>;

// For tests of the native part alone: while one of these lives, the game hears nothing.
class Apart {
public:
    Apart();
    ~Apart();
    Apart(const Apart&) = delete;

private:
    std::unordered_map<uint64_t, Listener> game_;
};

void bindListener(Key event, Listener listener);
void raiseWith(Key event, Arguments& arguments);

template <class Result, class... Args, size_t... Position>
Listener unpacking(std::function<Result(Args...)> f, std::index_sequence<Position...>) {
    return [f = std::move(f)](Arguments& arguments) { f(arguments.get<Args>(static_cast<int>(Position) + 1)...); };
}
template <class Result, class... Args>
Listener unpacking(std::function<Result(Args...)> f) {
    return unpacking(std::move(f), std::index_sequence_for<Args...>());
}

template <class F> void bind(Key event, F f) { bindListener(event, unpacking(std::function(std::move(f)))); }

template <class... Args> void raise(Key event, Args&&... args) {
    Arguments arguments;
    (arguments.add(std::forward<Args>(args)), ...);
    raiseWith(event, arguments);
}

}  // namespace NativeEvents
