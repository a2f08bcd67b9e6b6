#include "hud/ClearConditionsViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "hud/HudController.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/GeneralRoot.hpp"

Routine ClearConditionsViewManager::PlayAnimation(std::string text) {
    const Ref<FinalCamera> camera = GeneralRoot::IsExist() ? GeneralRoot::Instance()->GetFinalCamera() : nullptr;
    const auto blur = [camera](bool isBlurred) {
        if (camera)
            camera->Pause(isBlurred, {});
    };
    blur(true);
    const Finally clear([blur] { blur(false); });
    contentsText->SetText(text);
    co_yield HudController::PlayGroups({HudType::ClearConditions}, HudController::PlayType::In);
    const Touches& touches = Application::Current().GetDevice().touches;
    for (float time = 0; time < viewTime && touches.Now().empty() && BattleManager::IsExist();
         time += BattleManager::Instance()->systemDeltaTime())
        co_yield NextFrame;
    co_yield HudController::PlayGroups({HudType::ClearConditions}, HudController::PlayType::Out);
}
