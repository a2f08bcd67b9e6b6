/*
 * Tests the small helpers for optional values and for matching a std::any by type, in particular
 * what they do when there is nothing to get or nothing fits.
 */
#include "protocol/runtime/Option.hpp"
#include "protocol/runtime/Matcher.hpp"

#include <gtest/gtest.h>

#include <string>

namespace Quillet::Runtime {

TEST(Option, EmptyOneThrowsAndMapsToAnEmptyOne) {
    const auto length = [](const std::string& text) { return text.size(); };
    EXPECT_EQ(Option<std::string>("abc").Map(length).Get(), 3U);
    EXPECT_TRUE(Option<std::string>().Map(length).IsEmpty());
    EXPECT_THROW(Option<int>().Get(), std::out_of_range);
    // The extra parentheses keep the macro from splitting its argument at the comma between the
    // template arguments.
    EXPECT_THROW((Either<std::string, int>::Left("no host").GetRight()), std::out_of_range);
}

TEST(Matcher, RunsTheFirstCaseThatFits) {
    const std::any message = 5;
    std::string story;
    const bool isMatched = Match(message)
                               .Case<std::string>([&](const std::string&) { story += "text"; })
                               .Case<int>([&](int) { story += "first"; })
                               .Case<int>([&](int) { story += "second"; })
                               .IsMatched();
    EXPECT_TRUE(isMatched);
    EXPECT_EQ(story, "first");
    // The stored int is not converted to double: a case fits by the exact type.
    EXPECT_FALSE(Match(message).Case<double>([](double) {}).IsMatched());
}

}
