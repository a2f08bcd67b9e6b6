#pragma once

#include <concepts>
#include <utility>

/// A value that is stored and sent as it is, but shown as "***" in logs.
template <class T>
struct Secret {
    T value{};

    constexpr Secret() = default;
    template <class From>
        requires std::constructible_from<T, From&&>
    constexpr Secret(From&& from) : value(std::forward<From>(from)) {}

    friend bool operator==(const Secret&, const Secret&) = default;
};
