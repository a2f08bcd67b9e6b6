#include "engine/math/Exact.hpp"

#include <gtest/gtest.h>

#include <bit>
#include <cstdint>
#include <random>

namespace {

double UlpsApart(double a, double b) {
    return a == b ? 0 : std::abs(static_cast<double>(std::bit_cast<std::int64_t>(a) - std::bit_cast<std::int64_t>(b)));
}

TEST(Exact, AgreesWithTheCLibraryWithinAFewUnits) {
    struct Case {
        const char* name;
        double (*ours)(double);
        double (*theirs)(double);
        double from, to, ulps;
    };
    const Case cases[]{
        {"atan", Exact::Atan, std::atan, -50, 50, 2}, {"log", Exact::Log, std::log, 1e-6, 1e6, 2},
        {"exp", Exact::Exp, std::exp, -50, 50, 2},    {"sin", Exact::Sin, std::sin, -3, 3, 4},
        {"cos", Exact::Cos, std::cos, -1.5, 1.5, 4},
    };
    std::mt19937_64 random(1);
    for (const Case& one : cases) {
        std::uniform_real_distribution<double> arguments(one.from, one.to);
        for (int i = 0; i < 20'000; i++) {
            const double x = arguments(random);
            ASSERT_LE(UlpsApart(one.ours(x), one.theirs(x)), one.ulps) << one.name << " " << x;
        }
    }
}

TEST(Exact, GivesTheseBitsEverywhere) {
    EXPECT_EQ(std::bit_cast<std::uint64_t>(Exact::Atan(0.7)), 0x3FE38B112D7BD4ADULL);
    EXPECT_EQ(std::bit_cast<std::uint64_t>(Exact::Log(10)), 0x40026BB1BBB55516ULL);
    EXPECT_EQ(Exact::Pow(1.5, 10), 57.6650390625);
}

TEST(Exact, KnowsItsEdges) {
    EXPECT_EQ(Exact::Log(0), -INFINITY);
    EXPECT_TRUE(std::isnan(Exact::Log(-1)));
    EXPECT_EQ(Exact::Exp(1000), INFINITY);
    EXPECT_EQ(Exact::Exp(-1000), 0);
    EXPECT_NEAR(Exact::Atan2(-1, -1), -2.35619449, 1e-8);
    EXPECT_NEAR(Exact::Pow(2, 0.5), 1.41421356, 1e-8);
    EXPECT_EQ(Exact::TruncateTo<std::int32_t>(-2.9), -2);
    EXPECT_EQ(Exact::TruncateTo<std::int32_t>(1e20), 2147483647);
    EXPECT_EQ(Exact::TruncateTo<std::int64_t>(9.3e18), INT64_MAX);
    EXPECT_EQ(Exact::TruncateTo<std::uint8_t>(-5), 0);
    EXPECT_EQ(Exact::TruncateTo<std::int32_t>(NAN), 0);
}

}
