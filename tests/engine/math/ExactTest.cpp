#include "engine/math/Exact.hpp"

#include <gtest/gtest.h>

#include <bit>
#include <cstdint>
#include <limits>
#include <random>
#include <vector>

namespace {

double UlpsApart(double a, double b) {
    return a == b ? 0 : std::abs(static_cast<double>(std::bit_cast<std::int64_t>(a) - std::bit_cast<std::int64_t>(b)));
}

TEST(Exact, AgreesWithTheCLibraryToTheLastBits) {
    constexpr double ULPS = 2; // the library's own result may be off by one
    struct Case {
        const char* name;
        double (*ours)(double);
        double (*theirs)(double);
        double from, to;
    };
    const Case cases[]{
        {"atan", Exact::Atan, std::atan, -50, 50},
        {"log", Exact::Log, std::log, 0, 3},
        {"log", Exact::Log, std::log, 0, 1e9},
        {"pow", [](double x) { return Exact::Pow(1.1, x); }, [](double x) { return std::pow(1.1, x); }, -3000, 3000},
        {"pow -7", [](double x) { return Exact::Pow(x, -7); }, [](double x) { return std::pow(x, -7); }, -9, 9},
    };
    std::mt19937_64 random(1);
    for (const Case& one : cases) {
        std::uniform_real_distribution<double> arguments(one.from, one.to);
        for (int i = 0; i < 20'000; i++) {
            const double x = arguments(random);
            ASSERT_LE(UlpsApart(one.ours(x), one.theirs(x)), ULPS) << one.name << " " << x;
        }
    }
}

TEST(Exact, AgreesWithTheCLibraryAtTheEdges) {
    constexpr double ENDLESS = std::numeric_limits<double>::infinity(), NONE = std::numeric_limits<double>::quiet_NaN();
    const std::vector<double> edges{0.0, -0.0, 0.5, -0.5, 1, -1, 2, -2, 3, -3, 1e300, -1e300, ENDLESS, -ENDLESS, NONE};
    const auto same = [](double a, double b) {
        return std::isnan(a) ? std::isnan(b) : UlpsApart(a, b) <= 1 && std::signbit(a) == std::signbit(b);
    };
    for (const double a : edges) {
        EXPECT_PRED2(same, Exact::Log(a), std::log(a)) << a;
        EXPECT_PRED2(same, Exact::Atan(a), std::atan(a)) << a;
        for (const double b : edges)
            EXPECT_PRED2(same, Exact::Pow(a, b), std::pow(a, b)) << a << " " << b;
    }
}

TEST(Exact, GivesTheseBitsEverywhere) {
    // The doubles next to the true results
    const std::vector<std::pair<double, std::uint64_t>> results{
        {Exact::Atan(0.7), 0x3FE38B112D7BD4AD},
        {Exact::Log(10), 0x40026BB1BBB55516},
        {Exact::Pow(1.1, 0.7), 0x3FF11A98737912E1},
    };
    for (const auto& [result, bits] : results)
        EXPECT_EQ(std::bit_cast<std::uint64_t>(result), bits) << result;
}

TEST(Exact, PowersThatFitAreExact) {
    for (int base = 2; base <= 50; base++) {
        constexpr double LARGEST = 0x1p53;
        int exponent = 0;
        for (double power = 1; power <= LARGEST; power *= base)
            ASSERT_EQ(Exact::Pow(base, exponent++), power) << base;
    }
}

TEST(Exact, TruncatesEveryNumberToOneThatFits) {
    EXPECT_EQ(Exact::TruncateTo<std::int32_t>(-2.9), -2);
    EXPECT_EQ(Exact::TruncateTo<std::int32_t>(1e20), 2147483647);
    EXPECT_EQ(Exact::TruncateTo<std::int64_t>(9.3e18), INT64_MAX);
    EXPECT_EQ(Exact::TruncateTo<std::uint8_t>(-5), 0);
    EXPECT_EQ(Exact::TruncateTo<std::int32_t>(NAN), 0);
}

}
