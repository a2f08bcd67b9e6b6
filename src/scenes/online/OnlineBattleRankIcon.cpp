#include "scenes/online/OnlineBattleRankIcon.hpp"

#include <algorithm>

void OnlineBattleRankIcon::Setup(std::int32_t rank) {
    rank = std::max(rank, 0);
    if (!bgSprites.empty())
        bgImage->sprite = bgSprites[std::min(std::size_t(rank / ranksPerSprite), bgSprites.size() - 1)];
    numText->SetText(std::to_string(rank));
}
