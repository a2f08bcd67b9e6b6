#pragma once

#include "engine/core/Log.hpp"
#include "engine/records/FieldTypes.hpp"
#include "engine/records/Records.hpp"

#include <gtest/gtest.h>

#include <set>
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

/// A member that is missing in FIELDS compiles, and is then neither read nor written. Looks at nested records too. Some
/// members may be left out on purpose: the header of a message.
template <class T>
void ExpectAllFieldsListed(std::size_t leftOut = 0);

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

template <class T>
void ExpectAllFieldsListed(std::size_t leftOut) {
    static_assert(std::is_aggregate_v<T>, "the members of other classes can't be counted");
    constexpr std::size_t LISTED = CountFields<T>();
    EXPECT_EQ((CountMembers<T, LISTED>()), LISTED + leftOut) << TypeName(typeid(T)) << " has members that FIELDS lacks";

    const T record{};
    std::set<const void*> fields;
    T::VisitFields(record, [&fields]<class Field>(const char* name, const Field& field) {
        EXPECT_TRUE(fields.insert(&field).second) << TypeName(typeid(T)) << " lists " << name << " twice";
        ListedFields<Field>::Expect();
    });
}
