#pragma once

#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// How far the player is from his next level. It rises level by level when missions bring points.
class MissionListUserInfoArea : public Component {
public:
    Ref<CommonGage> missionPtGauge;
    Ref<TextExpansion> lv, nextText, nextMissionPt;
    FIELDS(missionPtGauge, lv, nextText, nextMissionPt)

    /// What the player has now, from where the next move begins.
    void Init();
    /// From there to what he has then. A touch ends it.
    Routine Rise();

private:
    void Show(std::int64_t points);

    std::int64_t shownPoints = 0;
};
