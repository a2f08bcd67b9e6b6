#pragma once

#include "engine/core/Log.hpp"
#include "engine/records/FieldTypes.hpp"
#include "engine/records/Records.hpp"

#include <gtest/gtest.h>

#include <array>
#include <set>
#include <span>
#include <string_view>
#include <utility>

/// Stands for a value of any member of Owner, but for none of its bases: their members are counted one by one.
template <class Owner>
struct AnyMember {
    template <class T>
        requires(!std::is_base_of_v<T, Owner>)
    operator T() const;
};

template <class T, std::size_t... MEMBERS>
consteval bool TakesMembers(std::index_sequence<MEMBERS...>) {
    return requires { T{(void(MEMBERS), AnyMember<T>())...}; };
}

/// The members of an aggregate and its bases. Looks upwards from a number that it has at least.
template <class T, std::size_t LEAST = 0>
consteval std::size_t CountMembers() {
    if constexpr (TakesMembers<T>(std::make_index_sequence<LEAST + 1>()))
        return CountMembers<T, LEAST + 1>();
    else
        return LEAST;
}

template <class T>
consteval std::size_t CountFields() {
    constexpr Unbuilt<T> record;
    std::size_t count = 0;
    T::VisitFields(record.value, [&count](const char*, const auto&) { count++; });
    return count;
}

template <class T>
consteval std::array<const char*, CountFields<T>()> NamesOfFields() {
    constexpr Unbuilt<T> record;
    std::array<const char*, CountFields<T>()> names{};
    std::size_t next = 0;
    T::VisitFields(record.value, [&](const char* name, const auto&) { names[next++] = name; });
    return names;
}

/// No template: there are hundreds of records.
inline void ExpectListed(const std::type_info& type, std::size_t members, std::span<const char* const> names) {
    EXPECT_EQ(members, names.size()) << TypeName(type) << " has members that FIELDS lacks";
    std::set<std::string_view> known;
    for (const char* name : names)
        EXPECT_TRUE(known.insert(name).second) << TypeName(type) << " lists " << name << " twice";
}

/// A member that is missing in FIELDS compiles, and is then neither read nor written. Looks at nested records too. Some
/// members may be left out on purpose: the header of a message.
template <class T, std::size_t LEFT_OUT = 0>
void ExpectAllFieldsListed();

/// What is no record has no list, but may hold records.
template <class T>
struct ListedFields {
    static void Expect() {
        if constexpr (Record<T>)
            ExpectAllFieldsListed<T>();
    }
};
template <class T>
struct ListedFields<Secret<T>> : ListedFields<T> {};
template <class T>
struct ListedFields<std::optional<T>> : ListedFields<T> {};
template <class T>
struct ListedFields<std::vector<T>> : ListedFields<T> {};
template <class T, std::size_t SIZE>
struct ListedFields<std::array<T, SIZE>> : ListedFields<T> {};
template <class T>
struct ListedFields<std::map<std::string, T>> : ListedFields<T> {};

template <class T, std::size_t LEFT_OUT>
void ExpectAllFieldsListed() {
    static_assert(std::is_aggregate_v<T>, "the members of other classes can't be counted");
    static constexpr auto NAMES = NamesOfFields<T>();
    ExpectListed(typeid(T), CountMembers<T, NAMES.size()>() - LEFT_OUT, NAMES);
    const Unbuilt<T> record;
    T::VisitFields(record.value, []<class Field>(const char*, const Field&) { ListedFields<Field>::Expect(); });
}
