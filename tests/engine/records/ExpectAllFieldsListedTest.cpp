#include "support/engine/ExpectAllFieldsListed.hpp"

#include <gtest/gtest-spi.h>

namespace {

struct Header {
    int number = 0;
    FIELDS()
};

struct Part {
    Secret<std::string> key;
    std::array<std::uint8_t, 4> bytes{};
    std::optional<int> maybe;
    FIELDS(key, bytes, maybe)
};

struct Whole : Header {
    std::vector<Part> parts;
    std::map<std::string, Part> byName;
    std::string text;
    FIELDS(parts, byName, text)
};

struct Forgetful {
    int a = 0, b = 0, c = 0;
    FIELDS(a, c)
};

struct Repetitive {
    int a = 0, b = 0;
    FIELDS(a, a)
};

struct HoldsForgetful {
    std::vector<Forgetful> list;
    FIELDS(list)
};

TEST(ExpectAllFieldsListed, CountsTheMembersOfBasesToo) {
    ExpectAllFieldsListed<Part>();
    ExpectAllFieldsListed<Whole, 1>();
}

TEST(ExpectAllFieldsListed, FindsForgottenAndRepeatedFields) {
    EXPECT_NONFATAL_FAILURE(ExpectAllFieldsListed<Forgetful>(), "Forgetful has members that FIELDS lacks");
    EXPECT_NONFATAL_FAILURE(ExpectAllFieldsListed<Repetitive>(), "lists a twice");
    EXPECT_NONFATAL_FAILURE(ExpectAllFieldsListed<HoldsForgetful>(), "Forgetful has members");
}

}
