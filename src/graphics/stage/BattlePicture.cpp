#include "graphics/stage/BattlePicture.hpp"

#include "battle/BattleManager.hpp"
#include "battle/field/Projectile.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/drawing/Renderer.hpp"
#include "figures/places/Places.hpp"
#include "graphics/character/CharacterModelManager.hpp"
#include "graphics/stage/ActionPicture.hpp"
#include "graphics/stage/PrepareModels.hpp"
#include "graphics/stage/ShotPicture.hpp"

#include <algorithm>

Routine BattlePicture::Prepare(BattleSetting setting) {
    std::vector<std::string> names{"shadow"};
    if (const std::string stage = GeneralStage::GetAssetNameFromId(setting.stage.id); !stage.empty())
        std::ranges::move(PartsOfStage(stage), std::back_inserter(names));
    for (const TeamInfo& team : {setting.playerTeam, setting.enemyTeam})
        for (const CharacterMasterProxy& character : team.battleCharacters)
            std::ranges::move(PartsOf(character.LookName()), std::back_inserter(names));
    return PrepareModels(std::move(names));
}

void BattlePicture::Start() {
    ActionView::Start();
    if (BattleManager::IsExist() && BattleManager::Instance()->battleSetting.spec.mode == BattleSetting::Mode::Preview)
        orvelCamera->SetupNormalCameraPreviewMode();
}

void BattlePicture::Update() {
    ActionView::Update();
    const Ref<BattleManager> battle = BattleManager::Instance();
    if (!battle)
        return;
    const StageSetting& setting = battle->battleSetting.stage;
    if (setting.id != 0 && std::exchange(askedStage, setting.id) != setting.id) {
        stage->axis = 4; // between the fighters: a reversed one shows the player what the opponent would have seen
        stage->CreateBg(setting, {});
    }
    ShowCharacters(*battle);
    ShowShots();
    ShowAura(*battle);
    ShowKnockOuts(*battle);
    if (!isEndShown && battle->currentFlowRole() == FlowRole::Result)
        ShowEnd(*battle);
}

void BattlePicture::ShowCharacters(const BattleManager& battle) {
    if (!IsTurnOf(3))
        return;
    for (const bool isPlayer : {true, false})
        for (const Ref<CharacterBase>& character : battle.GetTeam(isPlayer).charaList)
            if (auto* const known = character->GetGameObject().Get<ActionPicture>()) {
                if (isWaiting)
                    known->SetVisible(false); // it has been drawn
            } else {
                character->GetGameObject().Add<ActionPicture>().Show(*this);
                if (isWaiting)
                    return; // one a frame
            }
}

void BattlePicture::Reveal() {
    ActionView::Reveal();
    for (const bool isPlayer : {true, false})
        for (const Ref<CharacterBase>& character : BattleManager::Instance()->GetTeam(isPlayer).charaList)
            if (auto* const known = character->GetGameObject().Get<ActionPicture>())
                known->SetVisible(true);
}

/// Behind the blow that does it the stage darkens for a moment, so that one sees its sparks also in snow by day.
void BattlePicture::ShowKnockOuts(const BattleManager& battle) {
    constexpr float DARKEST = 0.6f, SECONDS = 0.5f;
    std::ptrdiff_t now = 0;
    for (const Ref<TeamManager>& team : {battle.playerTeam, battle.enemyTeam})
        now += std::ranges::count_if(team->charaList, [](const auto& character) { return character->IsDeadCause(); });
    const bool isNew = now > std::exchange(knockOuts, now);
    if (!isNew && darkness <= 0)
        return;
    darkness = isNew ? DARKEST : std::max(darkness - Clock().DeltaTime() * DARKEST / SECONDS, 0.0f);
    stage->SetBlackout(GeneralStage::Darkening::KnockOut, {0.12f, 0.1f, 0.3f, 1}, darkness);
}

/// The winner cheers in a rain of confetti, if that is the player's side. Else the colours have gone.
void BattlePicture::ShowEnd(const BattleManager& battle) {
    using enum BattleManager::Result;
    const bool isWon = battle.battleResult == Win;
    const CharacterBase& winner = battle.GetTeam(isWon).activeChara();
    if ((!isWon && battle.battleResult != Lose) || winner.GetActionName() != "DemoWin")
        return;
    isEndShown = true;
    auto* const shown = winner.GetGameObject().Get<ActionPicture>();
    if (isWon && shown)
        shown->Generate(
            {.model = "effects/triumph", .position = shown->GetTransform().LocalToWorld().Point({0, 3, 0.4f})});
    else
        orvelCamera->CurrentEntry().colorParam = {
            .isEnable = true, .gradient = {0.72f, 0.80f, 1, 1}, .saturation = 0.3f};
}

/// Whose side has all cosmos of a kind glows while the players choose, unless a condition holds him.
void BattlePicture::ShowAura(const BattleManager& battle) {
    const FlowRole role = battle.currentFlowRole();
    const bool isChoosing = role >= FlowRole::CommandBegin && role <= FlowRole::CommandEnd;
    if (std::exchange(isAuraShown, isChoosing) == isChoosing)
        return;
    bool doesAnyGlow = false;
    for (const Ref<TeamManager>& team : {battle.playerTeam, battle.enemyTeam}) {
        const bool glows =
            isChoosing && team->status->variableTeamStatus.IsCosmoMax() && !team->activeChara().isActionInProgress();
        doesAnyGlow |= glows;
        if (auto* const model = team->activeChara().GetGameObject().Get<CharacterModelManager>())
            model->SetMaterialShaderAuraMask(glows ? Color{1, 1, 1, 1} : Color{0, 0, 0, 1}, true);
    }
    orvelCamera->SetAuraFilterNormalCamera(doesAnyGlow);
}

void BattlePicture::ShowShots() {
    if (HitboxManager::IsExist())
        for (Projectile* const shot : HitboxManager::Instance()->Shots())
            if (auto* const shooter = shot->Hit().owner->GetGameObject().Get<ActionPicture>();
                shooter && !shot->GetGameObject().Get<ShotPicture>())
                shot->GetGameObject().Add<ShotPicture>().Show(*shooter);
}
