#pragma once

#include "engine/core/GameObject.hpp"

/// Knows the player's missions, and tells of those that are complete.
class MissionManager : public Component {
public:
    /// Something has changed that may complete missions: the server is asked before the next screen.
    bool isMissionCompleteCheckDirty = false;

    /// Shows the notices that wait.
    void ShowCompleteNotice([[maybe_unused]] bool isForce) { noticeCount++; }

    /// How often a screen gave the occasion.
    int NoticeCount() const { return noticeCount; }

    /// All points that the player ever got, which raise his level.
    std::int64_t TotalUserExp() const { return userExp; }
    std::int32_t UserLevel() const { return userLevel; }
    void UpdateTotalUserExp(std::int64_t totalUserExp, std::int32_t level) {
        userExp = totalUserExp;
        userLevel = level;
    }

private:
    int noticeCount = 0;
    std::int64_t userExp = 0;
    std::int32_t userLevel = 0; // until it is known
};
