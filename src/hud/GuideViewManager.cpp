#include "hud/GuideViewManager.hpp"

#include "hud/ActionAnnounceViewManager.hpp"
#include "hud/HitDamageViewManager.hpp"
#include "hud/HudController.hpp"
#include "hud/MainSkillViewManager.hpp"
#include "hud/SkillAnnounceManager.hpp"
#include "hud/SupportSkillViewManager.hpp"
#include "hud/TeamView.hpp"

#include <algorithm>

namespace {

std::vector<const Component*> ControlsOf(GuideTarget target) {
    const Ref<MainSkillViewManager> skills = MainSkillViewManager::Instance();
    const auto& helpers = SupportSkillViewManager::Instance()->supportSkillDesc;
    const Ref<TeamViewManager> teams = TeamViewManager::Instance();
    const auto& members = teams->playerTeam->slots;
    const Ref<ActionAnnounceViewManager> announce = ActionAnnounceViewManager::Instance();
    switch (target) {
    case GuideTarget::Skills:
        return {skills->chargeSkillDesc.front().Get(), skills->chargeSkillDesc.back()->quickInfo.Get()};
    case GuideTarget::DeepBreath:
        return {skills->chargeDesc.Get()};
    case GuideTarget::Supporters:
        return {helpers.front().Get(), helpers.back()->quickInfo.Get()};
    case GuideTarget::Waiting:
        return {members.at(1).Get(), members.back().Get()};
    case GuideTarget::Fighter:
        return {members.front().Get()};
    case GuideTarget::Opponent:
        return {teams->opponentTeam->slots.front().Get()};
    case GuideTarget::Action:
        return {announce->special->IsPlaying() ? announce->special.Get() : announce->player.Get()};
    case GuideTarget::Damage:
        return {HitDamageViewManager::Instance()->opponent.Get()};
    case GuideTarget::Effects:
        return {SkillAnnounceManager::Instance()->enemy.banners.front().Get(),
                SkillAnnounceManager::Instance()->enemy.banners.back().Get()};
    default:
        return {};
    }
}

}

/// Above the fighters, where nobody stands; below them when what it speaks of is up there.
void GuideViewManager::PlacePlate(bool isHigh) const {
    constexpr float MARGIN = 16;
    Transform& place = plate->GetTransform();
    const float reach = (place.Parent()->Size().y - place.Size().y) / 2 - MARGIN;
    place.anchoredPosition.y = isHigh ? reach : -reach;
}

void GuideViewManager::PointAt(GuideTarget target) const {
    frame->GetGameObject().SetActive(target != GuideTarget::Nothing);
    if (target == GuideTarget::Nothing)
        return PlacePlate(true);
    constexpr float MARGIN = 24;
    constexpr float FAR = std::numeric_limits<float>::max();
    const Matrix toWorld = frame->GetTransform().Parent()->LocalToWorld(), toHere = toWorld.Inverse();
    Vector2 low{FAR, FAR}, high{-FAR, -FAR};
    for (const Component* const control : ControlsOf(target)) {
        const Transform& place = control->GetGameObject().GetTransform();
        for (const Vector2 corner : {place.LocalRect().min, place.LocalRect().Max()}) {
            const Vector3 here = toHere.Point(place.LocalToWorld().Point({corner.x, corner.y, 0}));
            low = {std::min(low.x, here.x), std::min(low.y, here.y)};
            high = {std::max(high.x, here.x), std::max(high.y, here.y)};
        }
    }
    frame->GetTransform().SetSize({high.x - low.x + MARGIN, high.y - low.y + MARGIN});
    frame->GetTransform().SetPosition(toWorld.Point({(low.x + high.x) / 2, (low.y + high.y) / 2, 0}));
    PlacePlate(low.y + high.y < 0);
}

Routine GuideViewManager::Tell(std::string textId, GuideTarget target) {
    isTelling = true;
    const Finally end([this] { isTelling = false; });
    text->UpdateLocalize(textId);
    PointAt(target);
    co_yield HudController::PlayGroups({HudType::Guide}, HudController::PlayType::In);
    isRead = false; // whoever tapped before couldn't read it yet
    while (!isRead)
        co_yield NextFrame;
    co_yield HudController::PlayGroups({HudType::Guide}, HudController::PlayType::Out);
}
