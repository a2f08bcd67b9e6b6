#pragma once

#include "scenes/missions/MissionRewards.hpp"
#include "shell/widgets/Badge.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// A type of missions, with how many rewards wait there.
class MissionSelectNode : public Component {
public:
    Ref<ButtonExpansion> button;
    Ref<Image> bannerImage;
    Ref<TextExpansion> nameText;
    Ref<Badge> badge;
    FIELDS(button, bannerImage, nameText, badge)
};

/// The types of missions that the player has.
class MissionSelect : public MissionRewards {
public:
    static constexpr const char* TAG = "MissionSelect";

    std::array<Ref<MissionSelectNode>, TYPES.size()> nodeList;
    Ref<ButtonExpansion> lumpReward;
    Ref<Badge> lumpBadge; // of all types
    FIELDS_OF(MissionRewards, nodeList, lumpReward, lumpBadge)
    OPERATIONS(LumpGainRewardEvent)

    Routine Load() override;
    /// Of all types.
    void LumpGainRewardEvent();

protected:
    void ShowMissions() override;
};
