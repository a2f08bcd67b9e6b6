#pragma once

#include "assets/holders/PictureHolder.hpp"
#include "requests/MissionManager.hpp"
#include "scenes/missions/MissionListUserInfoArea.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/IconScrollList.hpp"

/// A screen on which the player takes the rewards of his missions.
class MissionRewards : public SceneBase {
public:
    Ref<MissionListUserInfoArea> userInfoArea;
    FIELDS_OF(SceneBase, userInfoArea)

    /// Those that its list shows, in this order.
    const std::vector<MissionInfoData>& Shown() const { return shown; }
    void Receive(std::vector<std::int32_t> missionIds);

    void SceneActive(bool isActive, bool isAdditube) override;
    void SceneUpdate() override;

protected:
    /// Whenever they have changed.
    virtual void ShowMissions() = 0;
    /// What the player has just been given has been shown to him. Whoever then leaves the screen notes it in `isLeft`.
    virtual Routine RewardsShown([[maybe_unused]] std::vector<MissionInfoData> rewarded) { co_return; }

    /// Those that players choose from, in the order in which they are offered.
    static constexpr std::array TYPES{MissionType::Event, MissionType::Beginner, MissionType::Daily,
                                      MissionType::Normal};
    static std::string NameOf(MissionType type);
    /// The missions with the pictures of their types.
    Routine LoadMissions(MissionHolder::BannerType pictures);
    void Dispose() override;

    static std::vector<MissionInfoData> MissionsOf(MissionType type);
    static std::vector<std::int32_t> Complete(const std::vector<MissionInfoData>& missions);

    /// In `scrollList`, with the buttons that take their rewards. Only those of another type begin at the top.
    void ShowIn(IconScrollList& scrollList, MissionType type);

    std::vector<MissionInfoData> shown;
    bool isLeft = false;

private:
    Routine ReceiveProc(std::vector<std::int32_t> missionIds);
    Routine ExplainProc(std::int32_t missionId);
    Routine ReloadProc();
    Routine ShowLevels(std::int32_t levelBefore, std::vector<Zephyk::Api::RewardResult> rewards);

    bool isOutdated = false;
    std::optional<MissionType> shownType;
};
