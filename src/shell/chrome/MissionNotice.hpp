#pragma once

#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/AnimationContller.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A background for each type of mission, of which one is shown.
struct MissionBannerData {
    Ref<CanvasGroup> begginer_object, daily_object, event_object, normal_object;
    FIELDS(begginer_object, daily_object, event_object, normal_object)
};

/// The banner that tells of missions that are complete, one after the other.
class MissionNotice : public Component {
public:
    static constexpr float BANNER_WAIT_TIME = 3; // in seconds, once it is in

    Ref<TextExpansion> TitleText;
    MissionBannerData BannerObject;
    Ref<AnimationContller> MainAnimation;
    Ref<CanvasGroup> MainGroup;
    FIELDS(MainGroup, TitleText, BannerObject, MainAnimation)

    void PoolItem(const std::vector<std::int32_t>& missionIds);
    /// Shows all that wait, also those that come meanwhile.
    void Show();
    /// Until it is shown again, with the mission that it has told of last.
    void Hide();
    void ForceStop();
    /// Forgets what waits, unless it is being shown.
    void PoolClear();

private:
    Routine Notice();
    void NoticeShow(std::int32_t missionId);

    std::vector<std::int32_t> pool;
    bool isShow = false;
};
