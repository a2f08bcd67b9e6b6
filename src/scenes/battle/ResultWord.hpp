#pragma once

#include "protocol/messages/online/RatingMessages.hpp"
#include "shell/widgets/WordImage.hpp"

/// How a battle has ended, in large letters. Whoever breaks off a rated one has lost it. Nothing for a result that the
/// game doesn't know.
inline void ShowResultWord(WordImage& image, Zephyk::Api::BattleResultForZephykApi result, bool isRated = true) {
    const std::array WORDS{"lose", "win", "draw", isRated ? "lose" : "draw"};
    const auto index = std::size_t(result);
    image.SetWord(index < WORDS.size() ? WORDS[index] : "");
}
