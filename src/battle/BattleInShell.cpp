#include "battle/BattleManager.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/framework/OpenScenes.hpp"

// What the shell asks of a battle.

/// Whose own dialogs may be closed.
bool AndroidBackButton::IsGuidedBattle() {
    const std::string tag = CurrentSceneTag();
    const bool isOwnDialog = tag == "StoryBattlePauseDialog" || tag == "RetireDialog";
    return BattleManager::IsExist() && BattleManager::Instance()->isTutorialGuide() && !isOwnDialog;
}
