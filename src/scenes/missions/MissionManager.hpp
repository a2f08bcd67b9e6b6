#pragma once

#include "engine/core/GameObject.hpp"

/// Knows the player's missions, and tells of those that are complete.
class MissionManager : public Component {
public:
    /// Shows the notices that wait.
    void ShowCompleteNotice([[maybe_unused]] bool isForce) { noticeCount++; }

    /// How often a screen gave the occasion.
    int NoticeCount() const { return noticeCount; }

private:
    int noticeCount = 0;
};
