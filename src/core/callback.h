// A function that its writer may give fewer parameters than it is called with:
//
//     Callback<void(Node cell, const Value& item, int index)> render = [](Node cell, const Value& item) { ... };
//
// One that answers nothing where a Value is asked for answers nothing as a Value.
#pragma once
#include <concepts>
#include <functional>
#include <tuple>
#include <type_traits>
#include <utility>

namespace callback {

template <class F, class Args, size_t... I> constexpr bool takes(std::index_sequence<I...>) {
    return std::is_invocable_v<F&, std::tuple_element_t<I, Args>...>;
}
template <class F, class Args, size_t N = std::tuple_size_v<Args>> constexpr int most() {      // -1: it takes none of this
    if constexpr (takes<F, Args>(std::make_index_sequence<N>())) return static_cast<int>(N);
    else if constexpr (N > 0) return most<F, Args, N - 1>();
    else return -1;
}

}  // namespace callback

template <class Signature> class Callback;

template <class R, class... Args> class Callback<R(Args...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    template <class F> requires(!std::derived_from<F, Callback> && callback::most<F, std::tuple<Args...>>() >= 0)
    Callback(F f) {
        if constexpr (requires { f.target_type(); })
            if (!f) return;       // an empty std::function
        fit(std::move(f), std::make_index_sequence<static_cast<size_t>(callback::most<F, std::tuple<Args...>>())>());
    }

    explicit operator bool() const { return bool(call_); }
    R operator()(Args... args) const {
        if (!call_) return R();
        auto call = call_;                         // it may be replaced while it runs
        return call(std::forward<Args>(args)...);
    }

private:
    template <class F, size_t... I> void fit(F f, std::index_sequence<I...>) {
        call_ = [f = std::move(f)](Args... args) mutable -> R {
            std::tuple<Args&&...> all(std::forward<Args>(args)...);
            if constexpr (std::is_void_v<decltype(f(std::get<I>(std::move(all))...))> && !std::is_void_v<R>) {
                f(std::get<I>(std::move(all))...);
                return R();
            } else return static_cast<R>(f(std::get<I>(std::move(all))...));
        };
    }

    std::function<R(Args...)> call_;
};
