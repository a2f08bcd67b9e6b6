#pragma once

#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// The icon of a rank of rated battles: its number on a ground for each group of ranks.
class OnlineBattleRankIcon : public Component {
public:
    std::vector<std::string> bgSprites;
    int ranksPerSprite = 3;
    Ref<Image> bgImage;
    Ref<TextExpansion> numText;
    FIELDS(bgSprites, ranksPerSprite, bgImage, numText)

    /// Ranks below 0 count as 0, and those beyond the last group belong to it.
    void Setup(std::int32_t rank);
};
