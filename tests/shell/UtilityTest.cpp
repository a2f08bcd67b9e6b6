#include "shell/util/Extensions.hpp"

#include <gtest/gtest.h>

namespace {

TEST(Direction, CornersBelongToFrontAndBack) {
    const std::vector<std::pair<Vector2, Direction::Type>> cases{
        {{0, 1}, Direction::Type::Front}, {{1, 0}, Direction::Type::Right},  {{-1, 0}, Direction::Type::Left},
        {{1, -1}, Direction::Type::Back}, {{-1, 1}, Direction::Type::Front}, {{0, -1}, Direction::Type::Back}};
    for (const auto& [direction, type] : cases)
        EXPECT_EQ(Direction::GetDirection(direction), type) << direction.x << " " << direction.y;
}

TEST(CollectionExtension, IncludeMergesWhatBothHave) {
    std::map<std::string, int> amounts{{"a", 1}, {"b", 2}};
    CollectionExtension::Include(amounts, {{"b", 3}, {"c", 4}}, [](int old, int added) { return old * 10 + added; });
    EXPECT_EQ(amounts, (std::map<std::string, int>{{"a", 1}, {"b", 23}, {"c", 4}}));
}

TEST(EnhancedJsonUtility, WrapsLists) {
    const std::vector<int> list{1, 2};
    const std::string text = EnhancedJsonUtility::ToJson(list);
    EXPECT_EQ(text, R"({"elems":[1,2]})");
    std::vector<int> read;
    EnhancedJsonUtility::FromJson(text, read);
    EXPECT_EQ(read, list);
}

TEST(Interpolator, ReturnsTheValueBeforeItsOwnStep) {
    Interpolator value(10, 20, 1);
    EXPECT_EQ(value.Update(0.5f), 10);
    EXPECT_EQ(value.Update(0.5f), 15);
    EXPECT_TRUE(value.IsCompleted());
    EXPECT_EQ(Interpolator(0, 5, 0).Update(1), 5);
}

}
