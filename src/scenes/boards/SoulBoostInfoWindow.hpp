#pragma once

#include "engine/core/Rows.hpp"
#include "engine/ui/Toolkit.hpp"
#include "shell/icons/GeneralItemIcon.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// What the panel that was tapped last raises and costs.
class SoulBoostInfoWindow : public Component {
public:
    Ref<CanvasGroup> MyCanvas;
    Ref<TextExpansion> PowerupTitle, PowerupNomalText, OpenText;
    Ref<GameObject> ActiveGroup;                        // the costs, until it is released
    Ref<ButtonExpansion> CostButton, PowerupCoreButton; // tell where to find them, and of the next class
    Ref<GeneralSmallSoulIcon> Cost;
    Ref<GameObject> ErrorMessageCanvas;
    Ref<TextExpansion> ErrorMessage; // what the core still needs
    FIELDS(MyCanvas, PowerupTitle, PowerupNomalText, OpenText, ActiveGroup, CostButton, PowerupCoreButton, Cost,
           ErrorMessageCanvas, ErrorMessage)
    OPERATIONS(OnSelectDetailButton)

    void Disable();
    void Setting(std::int32_t boostId, bool isCost);

    /// Of the panel alone.
    std::vector<ItemParamData> Materials() const;

    void OnSelectDetailButton();

private:
    void ShowCost();

    Rows<GeneralSmallSoulIcon> costs;
    std::int32_t shown = 0;
};
