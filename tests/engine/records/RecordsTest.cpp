#include "engine/records/Records.hpp"
#include "engine/assets/AssetStore.hpp"

#include <gtest/gtest.h>

namespace {

struct Inner {
    int x = 1, y = 2;
    FIELDS(x, y)
    friend bool operator==(const Inner&, const Inner&) = default;
};

struct Everything {
    std::int64_t large = 0;
    float small = 0;
    double exact = 0;
    bool flag = false;
    std::string text;
    std::optional<int> maybe;
    std::vector<Inner> list;
    std::map<std::string, std::vector<int>> map;
    Secret<std::string> token;
    FIELDS(large, small, exact, flag, text, maybe, list, map, token)
    friend bool operator==(const Everything&, const Everything&) = default;
};

TEST(Records, ReadBackExactly) {
    const Everything record{.large = 9'007'199'254'740'993,
                            .small = 0.1f,
                            .exact = 1e300,
                            .flag = true,
                            .text = "\"日本\"\n\t",
                            .maybe = -3,
                            .list = {{3, 4}, {}},
                            .map = {{"a.b", {1, 2}}, {"", {}}},
                            .token = "secret"};
    const std::string text = ToJsonText(record);
    EXPECT_EQ(FromJsonText<Everything>(text), record);
    EXPECT_NE(text.find("\"small\": 0.1,"), text.npos) << text;
    EXPECT_EQ(JsonWriter(SecretsAre::Hidden).Write(record).ToString().find("secret"), std::string::npos);
}

TEST(Records, FilesMayLackAndHoldMoreThanTheRecord) {
    const auto record = FromJsonText<Everything>(R"({"list": [{"y": 5}, [7, 8]], "unknown": {}, "maybe": null})");
    EXPECT_EQ(record.list, (std::vector<Inner>{{1, 5}, {7, 8}}));
    EXPECT_EQ(record.maybe, std::nullopt);
}

TEST(Records, WhatNoFileCanHoldCostsOnlyItself) {
    Everything record{.small = NAN, .exact = INFINITY, .text = "cut \xE6\x97", .list = {{3, 4}}};
    const auto read = FromJsonText<Everything>(ToJsonText(record));
    EXPECT_EQ(read.small, 0);
    EXPECT_EQ(read.exact, 0);
    EXPECT_EQ(read.text, "cut \uFFFD");
    EXPECT_EQ(read.list, record.list);
}

struct Widths {
    std::uint8_t byte = 255;
    std::int32_t low = std::numeric_limits<std::int32_t>::min();
    std::uint32_t high = std::numeric_limits<std::uint32_t>::max();
    std::int64_t lowest = std::numeric_limits<std::int64_t>::min();
    std::uint64_t highest = std::numeric_limits<std::uint64_t>::max();
    FIELDS(byte, low, high, lowest, highest)
};

TEST(Records, WholeNumbersKeepAllTheirBits) {
    Widths zeros{0, 0, 0, 0, 0};
    JsonReader().Read(Json::Parse(ToJsonText(Widths())), zeros);
    EXPECT_EQ(ToJsonText(zeros), ToJsonText(Widths()));
    EXPECT_EQ(zeros.highest, Widths().highest);
}

TEST(Records, SayWhatIsWrong) {
    for (const char* text : {"{", "", R"({"large": "1"})", R"({"list": {}})", R"({"flag": 1})", "[1] x"})
        EXPECT_ANY_THROW(FromJsonText<Everything>(text)) << text;
}

TEST(AssetStore, SweepsWhatNobodyHolds) {
    int loads = 0;
    AssetStore<int> store([&loads](const std::string& name) {
        if (name == "missing")
            throw std::runtime_error("no such asset");
        return std::make_shared<const int>(++loads);
    });
    const Asset<int> held = store.Get("a");
    (void)store.Get("b");
    EXPECT_EQ(store.Sweep(), 1U);
    EXPECT_EQ(*store.Get("a").Get(), 1);
    EXPECT_THROW(store.Get("missing"), std::runtime_error);
    EXPECT_THROW(store.Get("missing"), std::runtime_error);
}

TEST(Json, TellsTheLineOfAMistakeAndSurvivesAnyDamage) {
    const std::string text = "{\n  \"a\": [1, {\"b\": -2.5e3}],\n  \"c\": \"\\u00e9\",\n  \"d\": [true, null]\n}";
    ASSERT_NO_THROW(Json::Parse(text));
    const auto mistakeIn = [](const std::string& damaged) -> std::string {
        try {
            Json::Parse(damaged);
            return "";
        } catch (const std::runtime_error& error) {
            return error.what();
        }
    };
    const std::string deep(100'000, '[');
    EXPECT_NE(mistakeIn(deep), "");
    EXPECT_NE(mistakeIn(deep + std::string(deep.size(), ']')).find("too deep"), std::string::npos);
    std::string lacksComma = text;
    lacksComma.erase(text.find(",\n  \"d\""), 1);
    EXPECT_TRUE(mistakeIn(lacksComma).ends_with("(line 4)")) << mistakeIn(lacksComma);
    for (std::size_t place = 0; place < text.size(); place++) {
        EXPECT_NE(mistakeIn(text.substr(0, place)), "") << place;
        for (const char other : {'{', ']', '"', ',', '\\', '\0', '\xff'}) {
            std::string damaged = text;
            damaged[place] = other;
            mistakeIn(damaged);
        }
    }
}

}
