#pragma once

#include "engine/ui/Toolkit.hpp"

/// The icon of a rank of rated battles: a background for each group of ranks, and a number in it.
class OnlineBattleRankIcon : public Component {
public:
    std::vector<std::string> bgSprites, numSprites;
    Ref<Image> bgImage, numImage;
    FIELDS(bgSprites, numSprites, bgImage, numImage)

    /// Ranks below 0 count as 0. One that has no pictures leaves what is there.
    void Setup(std::int32_t rank);
};
