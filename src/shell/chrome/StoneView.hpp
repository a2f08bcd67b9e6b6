#pragma once

#include "shell/widgets/TextExpansion.hpp"

/// The number of the player's stones in the header.
class StoneView : public Component {
public:
    static constexpr std::int32_t disp_stone_max = 999999; // of more only this is shown, and a plus

    Ref<TextExpansion> countText;
    FIELDS(countText)

    void UpdateStone(std::int32_t stoneNum);
};
