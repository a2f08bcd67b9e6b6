#pragma once

#include "data/ItemParamData.hpp"
#include "engine/core/GameObject.hpp"
#include "protocol/messages/growth/MissionMessages.hpp"
#include "rules/missions/MissionFunction.hpp"
#include "shell/chrome/MissionNotice.hpp"

#include <map>
#include <memory>
#include <optional>

struct FoughtBattle;
struct sparking_point_master;

/// A mission that the player has.
struct MissionInfoData {
    std::int32_t missionId = -1, setId = -1, sortId = -1, conditionId = -1;
    MissionType type = MissionType::Normal;
    bool isComplete = false; // its reward waits
    std::int64_t missionEndTime = -1, rewardEndTime = -1;
    std::vector<ItemParamData> rewardItems;
    std::int64_t rewardSp = 0;
    std::int32_t clearNeed = 0, clearCurrent = 0;

    /// With the points for the player's level.
    std::vector<ItemParamData> AllRewards() const;
};

/// Knows the player's missions, and tells of those that are complete. Lives for the whole run. What takes time is a
/// routine, for whoever asks to start and wait for. A request that fails leads to the title, which ends them all.
class MissionManager : public Component {
public:
    static constexpr std::size_t MAX_REQUEST_MISSIONPROGRESS_LIMIT_ = 30; // entries in one page of progress

    Maybe<MissionNotice> CompleteNotice;
    FIELDS(CompleteNotice)

    static Ref<MissionManager> Instance();

    // The missions: complete ones first, then those that are nearly done
    const std::vector<MissionInfoData>& MissionInfoList() const { return missions; }
    /// Which ones the screen with all missions shows, and is to show when it opens.
    MissionType currentMissionType = MissionType::Beginner;

    // Learn them anew, all or those of some sets
    Routine Init() { return UpdateMissionData(); }
    Routine UpdateMissionData();
    Routine MissionInfoRequest(std::vector<std::int32_t> missionSetIds);

    // Tell the server what the player did
    Routine RequestSNS() { return RequestMissionProgress({Count(1, 1)}); } // linked the account
    Routine RequestInfomation() { return RequestMissionProgress({Count(174, 1)}); }
    Routine RequestCharacterBonus(std::int32_t count) { return RequestMissionProgress({Count(1008, count)}); }
    /// What happened in a battle, for its result (see ResultCall).
    static Zephyk::Api::MissionPages BattleRequest(const FoughtBattle& battle);

    /// The callback gets nothing when it was too late for a reward. The player has been told then, and is on the way to
    /// the missions that are left.
    using Reward = std::optional<Zephyk::Api::GetMissionRewardResponse>;
    Routine MissionRewardRequest(std::vector<std::int32_t> missionIds, CallbackOf<const Reward&> finished,
                                 bool isMissionSelect);

    // Which missions have been completed
    /// Something has changed that may complete missions: the server is asked before the next screen.
    bool isMissionCompleteCheckDirty = false;
    /// For the banner, which waits for an occasion.
    Routine CompleteRequest();
    /// For screens that show missions.
    Routine CompleteSetIdRequest(CallbackOf<const std::vector<std::int32_t>&> finished);
    /// An occasion for the banner; without `active` it waits for the next one.
    void ShowCompleteNotice(bool active);
    void ForceNoticeStop();

    // All points that the player ever got, which raise his level
    static std::int32_t UserLevel();
    static void UpdateTotalUserExp(std::int64_t totalUserExp, std::int32_t level);
    // The rewards of this level, of the next, and of the next that is worth showing. Nothing when there is none. The
    // last two throw as long as the level isn't known.
    using LevelReward = std::shared_ptr<const sparking_point_master>;
    LevelReward SpCurrentRewardItem() const { return RewardOfLevel(UserLevel()); }
    LevelReward SpNextRewardItem() const { return RewardOfLevel(NextLevel()); }
    LevelReward SpNextMileStone() const;
    static LevelReward RewardOfLevel(std::int32_t level);

private:
    Routine MissionTypeRequest();
    static Zephyk::Api::MissionProgress Count(std::int32_t conditionId, std::int32_t count);
    static Routine RequestMissionProgress(std::vector<Zephyk::Api::MissionProgress> done);
    const MissionInfoData* Find(std::int32_t missionId) const;
    std::int32_t NextLevel() const;

    std::map<std::int32_t, Zephyk::Api::MissionTypeInfo> sets;
    std::vector<MissionInfoData> missions;
};
