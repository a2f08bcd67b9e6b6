#pragma once

/// A place whose fields can be visited for their types at compile time, where texts can't be built.
template <class T>
union Unbuilt {
    constexpr Unbuilt() : nothing() {}
    constexpr ~Unbuilt() {}

    char nothing;
    T value;
};
