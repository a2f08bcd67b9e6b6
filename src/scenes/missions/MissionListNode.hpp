#pragma once

#include "requests/MissionManager.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/IconScrollList.hpp"

/// A mission with what it brings.
class MissionListNode : public IconBase {
public:
    Ref<TextExpansion> TitleText, TimeText, countText;
    Ref<Image> gauge_image;
    Ref<GameObject> clear_text;
    std::array<Ref<ItemIcon>, 4> RewardList; // the last shows the points for the player's level
    Ref<ButtonExpansion> ClearButton, DetailButton;
    std::array<Ref<GameObject>, 4> backgrounds; // of beginners', everyday, events' and daily missions
    FIELDS_OF(IconBase, backgrounds, TitleText, TimeText, gauge_image, countText, clear_text, RewardList, ClearButton,
              DetailButton)

    /// Its buttons take the reward, or tell how to get it. Both name the mission.
    void Show(const MissionInfoData& mission, CallbackOf<std::int32_t> receive, CallbackOf<std::int32_t> explain);
};
