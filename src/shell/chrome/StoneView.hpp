#pragma once

#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// The number of the player's stones in the header.
class StoneView : public Component {
public:
    static constexpr std::int32_t disp_stone_max = 999999; // of more only this is shown, and a plus

    Ref<ButtonExpansion> button;
    Ref<TextExpansion> countText;
    FIELDS(button, countText)
    OPERATIONS(OpenShop)

    void UpdateStone(std::int32_t stoneNum);
    void OpenShop();
};
