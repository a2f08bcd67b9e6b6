#include "battle/hud/ClearConditionsViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/hud/HudController.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"

Routine ClearConditionsViewManager::PlayAnimation(std::string text) {
    contentsText->SetText(text);
    co_yield HudController::PlayGroups({HudType::ClearConditions}, HudController::PlayType::In);
    const Touches& touches = Application::Current().GetDevice().touches;
    for (float time = 0; time < viewTime && touches.Now().empty() && BattleManager::IsExist();
         time += BattleManager::Instance()->systemDeltaTime())
        co_yield NextFrame;
    co_yield HudController::PlayGroups({HudType::ClearConditions}, HudController::PlayType::Out);
}
