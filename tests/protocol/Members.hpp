#pragma once

#include "engine/core/Log.hpp"
#include "protocol/runtime/Wire.hpp"

#include <gtest/gtest.h>

#include <cstdarg>
#include <set>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace Quillet::Runtime {

/// Called by the compiler's dump of a record, once for each line that it would print.
inline int NoteMember(std::vector<std::string>& members, const char* format, ...) {
    if (!std::string_view(format).starts_with("%s%s %s ="))
        return 0;
    std::va_list values;
    va_start(values, format);
    const std::string_view indent = va_arg(values, const char*);
    (void)va_arg(values, const char*); // the type
    const std::string name = va_arg(values, const char*);
    va_end(values);
    if (indent.size() == 2) // else it belongs to a base or to another record
        members.push_back(name);
    return 0;
}

/// A member that FIELDS forgets compiles, and is lost both ways.
inline void ExpectAllListed(const std::type_info& type, const std::vector<std::string>& members,
                            const std::set<std::string_view>& listed) {
    for (const std::string& member : members)
        EXPECT_TRUE(listed.contains(member)) << TypeName(type) << "::" << member;
}

template <class T>
void ExpectAllMembersListed(const T& value);

template <class T>
void ExpectAllMembersListed(const std::vector<T>&) {
    ExpectAllMembersListed(T());
}

/// Also in the records that it holds.
template <class T>
void ExpectAllMembersListed(const T& value) {
    if constexpr (Record<T>) {
        std::vector<std::string> members;
        std::set<std::string_view> listed;
        __builtin_dump_struct(&value, NoteMember, members);
        T::VisitFields(value, [&listed](const char* name, const auto& field) {
            listed.insert(name);
            ExpectAllMembersListed(field);
        });
        ExpectAllListed(typeid(T), members, listed);
    }
}

}
