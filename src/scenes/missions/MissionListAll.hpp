#pragma once

#include "scenes/missions/MissionRewards.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "shell/widgets/ScrollBanner.hpp"

/// The missions of one type. Banners lead to the others.
class MissionListAll : public MissionRewards {
public:
    static constexpr const char* TAG = "MissionListAll";

    Ref<ScrollBanner> scrollBanner;
    Ref<TextExpansion> nameText;
    Ref<IconScrollList> scrollList;
    Ref<GameObject> listEmptyTextObj;
    Ref<ButtonExpansion> lumpReward;
    FIELDS_OF(MissionRewards, scrollBanner, nameText, scrollList, listEmptyTextObj, lumpReward)
    OPERATIONS(LumpGainRewardEvent)

    Routine Load() override;
    /// Of the type that is shown.
    void LumpGainRewardEvent();

protected:
    void ShowMissions() override;

private:
    void ShowBanners();
    void ShowType(int page);

    std::vector<MissionType> types; // that have missions
};
