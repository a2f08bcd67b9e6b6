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

    /// A guided battle, in which the player can't go his own way.
    bool isTutorialGuide() const { return isGuide; }
    void SetTutorialGuide(bool value) { isGuide = value; }

private:
    bool isGuide = false;
    TutorialMessage lastTutorialMessage = TutorialMessage::NOTHING;
};
