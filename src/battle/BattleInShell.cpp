#include "battle/BattleManager.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/framework/SceneRoot.hpp"

// What the shell asks of a battle.

/// Whose own dialogs may be closed.
bool AndroidBackButton::IsGuidedBattle() {
    const std::string tag = SceneRoot::Instance()->CurrentSceneTag();
    const bool isOwnDialog = tag == "StoryBattlePauseDialog" || tag == "RetireDialog";
    return BattleManager::IsExist() && BattleManager::Instance()->isTutorialGuide() && !isOwnDialog;
}
