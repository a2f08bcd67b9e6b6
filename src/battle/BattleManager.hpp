#pragma once

#include "shell/framework/SingletonComponent.hpp"

/// Directs the battle. There is one only while a battle is loaded.
class BattleManager : public SingletonComponent<BattleManager> {
public:
    enum class TutorialMessage {
        NOTHING,
        EnterCosmoOut,
        ExitPlayerActionAnnounceIn,
        ExitMarrowfallCaptionIn,
        EnterEnemySkillAnnouncePlay
    };
    FIELDS()

    void ReceiveTutorialMessage(TutorialMessage message) { lastTutorialMessage = message; }
    TutorialMessage LastTutorialMessage() const { return lastTutorialMessage; }

private:
    TutorialMessage lastTutorialMessage = TutorialMessage::NOTHING;
};
