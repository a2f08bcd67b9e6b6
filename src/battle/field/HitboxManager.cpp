#include "battle/field/HitboxManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/action/CharacterSoundPlayer.hpp"
#include "battle/action/KeyPicture.hpp"
#include "battle/field/Projectile.hpp"
#include "battle/team/TeamManager.hpp"

namespace {

void PlayCue(const CharacterBase& chara, CharacterSoundPlayer::CueSheetType sheet, int cueId) {
    if (auto* const sounds = chara.GetGameObject().Get<CharacterSoundPlayer>())
        sounds->PlayCue(sheet, cueId, 0);
}

}

void HitboxManager::Update() {
    LetShotsMeet();
    std::erase_if(hits, [](const HitContext& context) { return !context.owner || !context.target; });
    if (hits.empty() || !CanProcess())
        return;
    for (const Ref<TeamManager>& team : BattleManager::Instance()->TeamsInOrder())
        ProcessHitSources(*team);
}

/// Two who strike each other wait until both have come to their last blow, unless one of them is armoured.
bool HitboxManager::CanProcess() const {
    const BattleManager& battle = *BattleManager::Instance();
    const CharacterBase &player = battle.playerTeam->activeChara(), &enemy = battle.enemyTeam->activeChara();
    const auto isArmored = [](const CharacterBase& chara) {
        return chara.teamManager->status->currentConditionFlag.Has(ConditionFlag::Armor);
    };
    return !IsStriking(player) || !IsStriking(enemy) || isArmored(player) != isArmored(enemy) ||
           (HasLastBlow(player) && HasLastBlow(enemy));
}

/// Who has nothing more to come keeps nobody waiting.
bool HitboxManager::IsStriking(const CharacterBase& chara) const {
    const auto isOwn = [&](const HitContext& hit) { return hit.owner.Get() == &chara; };
    return chara.hitResult == HitResult::Hit && !chara.isProcessedLastHit &&
           (chara.IsActing() || std::ranges::any_of(hits, isOwn) ||
            std::ranges::any_of(ShotsThatStrike(), [&](const Projectile* shot) { return isOwn(shot->Hit()); }));
}

bool HitboxManager::HasLastBlow(const CharacterBase& chara) const {
    return std::ranges::any_of(hits,
                               [&](const HitContext& hit) { return hit.isLastInAction && hit.owner.Get() == &chara; });
}

void HitboxManager::ProcessHitSources(const TeamManager& team) {
    const auto isOfSide = [&](const HitContext& context) { return context.owner->teamManager.Get() == &team; };
    const auto isFinal = [](const HitContext& context) { return context.isLastInAction && context.hitCount <= 1; };
    const bool areOthersLeft =
        std::ranges::any_of(hits, [&](const HitContext& context) { return isOfSide(context) && !isFinal(context); }) ||
        std::ranges::any_of(ShotsThatStrike(), [&](const Projectile* shot) { return isOfSide(shot->Hit()); });
    std::vector<HitContext> due;
    for (HitContext& context : hits) {
        if (!isOfSide(context) || (isFinal(context) && areOthersLeft))
            continue;
        context.hitTimer += team.DeltaTime();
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
    return !hits.empty() || !ShotsThatStrike().empty();
}

void HitboxManager::ProcessHitContext(HitContext& context) {
    using enum CharacterSoundPlayer::CueSheetType;
    constexpr int GUARDED = 5;
    const bool isLast = context.hitCount < 1 && context.isLastInAction;
    if (context.hitResult == HitResult::Guard) {
        context.owner->OnSendGuard(*context.target, isLast);
        PlayCue(*context.target, Common, GUARDED);
    }
    if (context.hitResult != HitResult::Hit)
        return;
    const bool isDodged = context.target->teamManager->status->currentConditionFlag.Has(ConditionFlag::Dodge);
    const auto pictureOf = [](const Ref<CharacterBase>& chara) { return chara->GetGameObject().Get<KeyPicture>(); };
    if (isLast) // which ends, in a hurry, what the owner is heard with
        context.owner->OnSendHit(context.reaction, *context.target);
    if (!isDodged && context.seCueId >= 0)
        PlayCue(*context.owner, UniqueSound, context.seCueId);
    if (!isLast) {
        if (auto* const struck = pictureOf(context.target); struck && !isDodged)
            struck->Flinch();
        return;
    }
    if (context.owner->orvelEngine)
        context.owner->orvelEngine->AddHitboxId(context.hitboxId);
    auto* const picture = pictureOf(context.owner);
    if (picture && !isDodged && !context.effect.prefab.name.empty())
        picture->ShowEffect(context.effect);
}

void HitboxManager::Launch(HitContext hit, std::shared_ptr<const Orvel::Projectile> shot, float lifeTime) {
    std::erase_if(shots, [](const Ref<Projectile>& old) { return !old; });
    shots.push_back(&GetGameObject().AddChild("shot").Add<Projectile>());
    shots.back()->Launch(std::move(hit), std::move(shot), lifeTime);
}

std::vector<Projectile*> HitboxManager::Shots() const {
    std::vector<Projectile*> flying;
    for (const Ref<Projectile>& shot : shots)
        if (shot && shot->Enabled() && shot->Hit().owner && shot->Hit().target)
            flying.push_back(shot.Get());
    return flying;
}

std::vector<Projectile*> HitboxManager::ShotsThatStrike() const {
    std::vector<Projectile*> striking = Shots();
    std::erase_if(striking, [](const Projectile* shot) { return shot->IsMissing(); });
    return striking;
}

void HitboxManager::EndShots(const CharacterBase& owner, const Orvel::Projectile& shot) {
    for (Projectile* const projectile : Shots())
        if (projectile->Hit().owner.Get() == &owner && &projectile->Shot() == &shot)
            projectile->End();
}

/// Of several last ones the oldest goes first.
bool HitboxManager::MustWait(const Projectile& shot) const {
    if (!shot.Hit().isLastInAction || shot.IsMissing())
        return false;
    for (const Projectile* const other : ShotsThatStrike()) {
        if (other == &shot)
            return false;
        if (other->Hit().owner == shot.Hit().owner)
            return true;
    }
    return false;
}

/// Each of one side with the first of the other side that it comes upon. Which side is the player's own differs between
/// two clients, and must change nothing.
void HitboxManager::LetShotsMeet() {
    const std::vector<Projectile*> flying = ShotsThatStrike();
    if (std::ranges::none_of(flying, [](const Projectile* shot) { return shot->Hit().hitResult == HitResult::Clash; }))
        return;
    const Ref<TeamManager> first = BattleManager::Instance()->TeamsInOrder().front();
    const auto isOfFirst = [&](const Projectile* shot) { return shot->Hit().owner->teamManager == first; };
    for (Projectile* const shot : flying)
        for (Projectile* const other : flying)
            if (isOfFirst(shot) && !isOfFirst(other) && shot->Enabled() && other->Enabled() && !MustWait(*shot) &&
                !MustWait(*other) && shot->Meets(*other)) {
                shot->Clash(*other);
                other->Clash(*shot);
            }
}

void HitboxManager::DropHits(const CharacterBase& owner) {
    const auto isOwn = [&](const HitContext& context) { return context.owner.Get() == &owner; };
    std::erase_if(hits, isOwn);
    for (Projectile* const shot : ShotsThatStrike())
        if (isOwn(shot->Hit()))
            shot->Miss();
}
