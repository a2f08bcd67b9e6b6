#include "battle/field/HitboxManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/action/KeyPicture.hpp"
#include "battle/field/Projectile.hpp"
#include "battle/team/TeamManager.hpp"

void HitboxManager::Update() {
    if (hits.empty())
        return;
    std::erase_if(hits, [](const HitContext& context) { return !context.owner || !context.target; });
    const BattleManager& battle = *BattleManager::Instance();
    for (const Ref<TeamManager>& team : battle.TeamsInOrder())
        ProcessHitSources(team->isLocalTeam, team->isLocalTeam ? battle.playerDeltaTime() : battle.opponentDeltaTime());
}

/// The final blow waits for the others of its side.
void HitboxManager::ProcessHitSources(bool isPlayer, float seconds) {
    const auto isOfSide = [&](const HitContext& context) {
        return context.owner->teamManager->isLocalTeam == isPlayer;
    };
    const auto isFinal = [](const HitContext& context) { return context.isLastInAction && context.hitCount <= 1; };
    const bool areOthersLeft =
        std::ranges::any_of(hits, [&](const HitContext& context) { return isOfSide(context) && !isFinal(context); });
    std::vector<HitContext> due;
    for (HitContext& context : hits) {
        if (!isOfSide(context) || (isFinal(context) && areOthersLeft))
            continue;
        context.hitTimer += seconds;
        if (context.hitTimer <= context.hitDeltaTime)
            continue;
        context.hitTimer = 0;
        context.hitCount--;
        due.push_back(context);
    }
    std::erase_if(hits, [](const HitContext& context) { return context.hitCount < 1; });
    for (HitContext& context : due) // they may drop or add others
        ProcessHitContext(context);
}

bool HitboxManager::IsHitInProgress() const {
    return !hits.empty() || std::ranges::any_of(GetGameObject().Children(), [](const auto& child) {
        const auto* const projectile = child->template Get<Projectile>();
        return projectile && !projectile->IsMissing();
    });
}

void HitboxManager::ProcessHitContext(HitContext& context) {
    const bool isLast = context.hitCount < 1 && context.isLastInAction;
    if (context.hitResult == HitResult::Guard)
        context.owner->OnSendGuard(*context.target, isLast);
    if (context.hitResult != HitResult::Hit || !isLast)
        return;
    context.owner->OnSendHit(context.reaction, *context.target);
    if (context.owner->orvelEngine)
        context.owner->orvelEngine->AddHitboxId(context.hitboxId);
    auto* const picture = context.owner->GetGameObject().Get<KeyPicture>();
    const bool isDodged = context.target->teamManager->status->currentConditionFlag.Has(ConditionFlag::Dodge);
    if (picture && !isDodged && !context.effect.prefab.name.empty())
        picture->ShowEffect(context.effect);
}

void HitboxManager::Launch(HitContext hit, const Orvel::Projectile& shot, float lifeTime) {
    GetGameObject().AddChild("shot").Add<Projectile>().Launch(std::move(hit), shot, lifeTime);
}

void HitboxManager::DropHits(const CharacterBase& owner) {
    const auto isOwn = [&](const HitContext& context) { return context.owner.Get() == &owner; };
    std::erase_if(hits, isOwn);
    for (const auto& child : GetGameObject().Children())
        if (auto* const projectile = child->Get<Projectile>(); projectile && isOwn(projectile->Hit()))
            projectile->Miss();
}
