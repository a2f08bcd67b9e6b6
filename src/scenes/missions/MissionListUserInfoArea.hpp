#pragma once

#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// How far the player is from his next level. It rises level by level when missions bring points.
class MissionListUserInfoArea : public Component {
public:
    Ref<CommonGage> missionPtGauge;
    Ref<TextExpansion> lv, nextText, nextMissionPt;
    Ref<ButtonExpansion> rewardListButton;
    FIELDS(missionPtGauge, lv, nextText, nextMissionPt, rewardListButton)
    OPERATIONS(OnSpListButton)

    /// What the player has now, from where the next move begins.
    void Init();
    /// From there to what he has then. A touch ends it.
    Routine Rise();

    /// What the next levels bring.
    void OnSpListButton();

private:
    void Show(std::int64_t points);

    std::int64_t shownPoints = 0;
};
