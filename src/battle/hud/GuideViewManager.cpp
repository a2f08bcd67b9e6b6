#include "battle/hud/GuideViewManager.hpp"

#include "battle/hud/HudController.hpp"

Routine GuideViewManager::Tell(std::string textId) {
    isTelling = true;
    const Finally end([this] { isTelling = false; });
    text->UpdateLocalize(textId);
    isRead = false;
    co_yield HudController::PlayGroups({HudType::Guide}, HudController::PlayType::In);
    while (!isRead)
        co_yield NextFrame;
    co_yield HudController::PlayGroups({HudType::Guide}, HudController::PlayType::Out);
}
