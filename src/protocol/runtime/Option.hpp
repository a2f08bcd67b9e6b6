#pragma once

#include <optional>
#include <stdexcept>
#include <type_traits>
#include <utility>
#include <variant>

namespace Quillet::Runtime {

/// A value or nothing. Asking an empty one for its value throws std::out_of_range.
template <class T>
class Option {
public:
    Option() = default;
    Option(T value) : value(std::move(value)) {}

    static Option None() { return {}; }
    static Option Some(T value) { return Option(std::move(value)); }

    bool IsEmpty() const { return !value; }
    const T& Get() const {
        if (!value)
            throw std::out_of_range("empty option");
        return *value;
    }
    T GetOrElse(T other) const { return value.value_or(std::move(other)); }

    template <class Action>
    void ForEach(Action&& action) const {
        if (value)
            action(*value);
    }

    template <class Function>
    auto Map(Function&& function) const -> Option<std::invoke_result_t<Function, const T&>> {
        if (!value)
            return {};
        return function(*value);
    }

private:
    std::optional<T> value;
};

/// One of two: by custom a failure on the left, a result on the right.
template <class L, class R>
class Either {
public:
    static Either Left(L value) { return Either(std::in_place_index<0>, std::move(value)); }
    static Either Right(R value) { return Either(std::in_place_index<1>, std::move(value)); }

    bool IsLeft() const { return value.index() == 0; }
    bool IsRight() const { return value.index() == 1; }

    /// Throws std::out_of_range for a left one.
    const R& GetRight() const {
        if (!IsRight())
            throw std::out_of_range("not a right value");
        return std::get<1>(value);
    }

private:
    template <std::size_t INDEX, class T>
    Either(std::in_place_index_t<INDEX> index, T value) : value(index, std::move(value)) {}

    std::variant<L, R> value;
};

}
