#include "battle/BattleManager.hpp"
#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/framework/SceneRoot.hpp"

// What the shell asks of a battle.

/// Whose own dialogs may be closed.
bool AndroidBackButton::IsGuidedBattle() {
    const std::string tag = SceneRoot::Instance()->CurrentSceneTag();
    const bool isOwnDialog = tag == "StoryBattlePauseDialog" || tag == "RetireDialog";
    return BattleManager::IsExist() && BattleManager::Instance()->isTutorialGuide() && !isOwnDialog;
}

void SceneRoot::DropBattle() {
    if (BattleManager::IsExist())
        Application::Current().GetObjects().Destroy(BattleManager::Instance()->GetGameObject());
}
