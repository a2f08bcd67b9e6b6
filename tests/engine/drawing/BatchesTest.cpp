#include "engine/drawing/Batches.hpp"

#include <gtest/gtest.h>

#include <algorithm>
#include <random>

namespace {

const Material* Kind(std::uintptr_t kind) {
    return reinterpret_cast<const Material*>(kind); // never looked into
}

DrawnPicture Shown(std::uintptr_t kind, Rect bounds) {
    return {{nullptr, Kind(kind)}, bounds};
}

bool Overlap(const Rect& a, const Rect& b) {
    return a.min.x < b.Max().x && b.min.x < a.Max().x && a.min.y < b.Max().y && b.min.y < a.Max().y;
}

}

TEST(Batches, RowsOfAListAreDrawnTogether) {
    constexpr int ROWS = 40;
    std::vector<DrawnPicture> pictures{Shown(1, {{0, 0}, {600, 4000}})};
    for (int row = 0; row < ROWS; row++) {
        const float y = static_cast<float>(row) * 100;
        pictures.push_back(Shown(2, {{10, y}, {580, 90}}));
        pictures.push_back(Shown(3, {{20, y + 10}, {70, 70}}));
        pictures.push_back(Shown(4, {{100, y + 10}, {400, 70}}));
    }
    EXPECT_EQ(MakeBatches(pictures).size(), 4u);
}

TEST(Batches, CardsWithTheSameLayersAreDrawnTogether) {
    std::vector<DrawnPicture> pictures;
    for (int card = 0; card < 20; card++) {
        const Rect place{{static_cast<float>(card) * 100, 0}, {90, 90}};
        for (const std::uintptr_t kind : {1, 2, 1, 3}) // ground, face, frame, number
            pictures.push_back(Shown(kind, place));
    }
    EXPECT_EQ(MakeBatches(pictures).size(), 4u);
}

TEST(Batches, WhatOverlapsStaysInOrder) {
    std::mt19937 random(1);
    const auto pick = [&random](int below) { return static_cast<float>(random() % static_cast<unsigned>(below)); };
    for (int round = 0; round < 200; round++) {
        std::vector<DrawnPicture> pictures;
        for (int i = 0; i < 60; i++)
            pictures.push_back(Shown(random() % 4, {{pick(100), pick(100)}, {pick(30), pick(30)}}));
        std::vector<const DrawnPicture*> drawn;
        for (const Batch& batch : MakeBatches(pictures))
            for (const DrawnPicture* picture : batch.pictures) {
                EXPECT_EQ(picture->state, batch.state);
                drawn.push_back(picture);
            }
        ASSERT_EQ(drawn.size(), pictures.size());
        for (std::size_t later = 0; later < drawn.size(); later++)
            for (std::size_t earlier = 0; earlier < later; earlier++)
                ASSERT_TRUE(drawn[earlier] < drawn[later] || !Overlap(drawn[earlier]->bounds, drawn[later]->bounds));
    }
}
