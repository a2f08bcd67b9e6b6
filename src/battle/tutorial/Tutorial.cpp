#include "battle/tutorial/Tutorial.hpp"

#include "battle/BattleManager.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"

#include <algorithm>

namespace {

using Selecting = VariableTeamStatus::NextCosmoSelectingMethod;

std::vector<CosmoType> ToCosmos(const std::string& letters) {
    std::vector<CosmoType> cosmos;
    std::ranges::transform(letters, std::back_inserter(cosmos), [](char letter) { return CosmoType(letter - 'A'); });
    return cosmos;
}

VariableTeamStatus& StatusOf(TeamManager& team) {
    return team.status->variableTeamStatus;
}

}

Tutorial::Tutorial(BattleManager& battle, GuidedBattle guidedBattle)
    : battle(battle), script(std::move(guidedBattle)), playerLibrary(StatusOf(*battle.playerTeam).cosmoLibrary),
      enemyLibrary(StatusOf(*battle.enemyTeam).cosmoLibrary) {
    if (script.isGaugeWon)
        battle.judgmentGameManager->forceResult = JudgmentGameManager::ForceResult::WIN;
}

std::unique_ptr<Tutorial> Tutorial::Of(BattleManager& battle) {
    const BattleSetting::Spec& spec = battle.battleSetting.spec;
    if (spec.mode != BattleSetting::Mode::Tutorial)
        return nullptr;
    const Asset<GuidedBattles> written = Asset<GuidedBattles>::Load("battle/guided_battles");
    const auto found = std::ranges::find_if(written->battles, [&](const GuidedBattle& script) {
        return script.modeParam == spec.modeParam && (script.storyId == -1 || script.storyId == spec.storyId);
    });
    if (found != written->battles.end())
        return std::make_unique<Tutorial>(battle, *found);
    Log("battle", "nobody has written the lesson " + std::to_string(spec.storyId));
    return nullptr;
}

void Tutorial::BeginTurn(std::int32_t turn) {
    VariableTeamStatus &player = StatusOf(*battle.playerTeam), &enemy = StatusOf(*battle.enemyTeam);
    const auto hand = std::size_t(turn) - 1;
    if (turn == script.criticalTurn + 1)
        isCriticalOver = battle.sequenceManager->IsCurrentActionPlayerTeam();
    if (script.tiedTurn > 0 && (turn == script.tiedTurn || turn == script.tiedTurn + 1))
        LevelSpeeds(turn == script.tiedTurn);
    if (turn == 1 && script.hands.empty()) {
        player.ResetCosmoLibrary(ToCosmos(script.dealt.player), Selecting::Sequentially);
        enemy.ResetCosmoLibrary(ToCosmos(script.dealt.enemy), Selecting::Sequentially);
    } else if (hand < script.hands.size()) {
        player.ResetCosmoLibrary(ToCosmos(script.hands[hand].player), Selecting::Fixed);
        enemy.ResetCosmoLibrary(ToCosmos(script.hands[hand].enemy), Selecting::Fixed);
    } else if (hand == script.hands.size()) {
        player.ResetCosmoLibrary(playerLibrary, Selecting::AtRandom);
        enemy.ResetCosmoLibrary(enemyLibrary, Selecting::AtRandom);
    }
}

void Tutorial::LevelSpeeds(bool isTied) {
    constexpr std::int32_t EVEN = 5;
    auto kept = speeds.begin();
    for (const Ref<TeamManager>& team : {battle.playerTeam, battle.enemyTeam})
        for (VariableCharacterStatus& member : team->status->variableCharaStatus)
            for (SkillStatus& skill : member.chargeSkillStatus)
                if (isTied)
                    speeds.push_back(std::exchange(skill.speed, EVEN));
                else
                    skill.speed = *kept++;
}

bool Tutorial::IsManagedDamage() const {
    return script.hands.empty() || std::size_t(battle.currentTurn) <= script.hands.size();
}

bool Tutorial::IsForcedCritical() const {
    return script.criticalTurn > 0 && battle.currentTurn >= script.criticalTurn && !isCriticalOver &&
           battle.sequenceManager->IsCurrentActionPlayerTeam();
}

bool Tutorial::IsPlayersAttackIn(std::int32_t turn) const {
    return battle.currentTurn == turn && battle.sequenceManager->IsCurrentActionPlayerTeam();
}

bool Tutorial::IsDue(const GuidedBattle::Explanation& explanation, GuideMoment moment) const {
    using enum GuidedBattle::Side;
    const GuidedBattle::Side acting = battle.sequenceManager->IsCurrentActionPlayerTeam() ? Player : Enemy;
    return explanation.at == moment && (explanation.turn == 0 || explanation.turn == battle.currentTurn) &&
           (explanation.by == Any || explanation.by == acting) && !told.contains(explanation.id);
}

Routine Tutorial::Explain(GuideMoment moment) {
    const auto due = std::ranges::find_if(script.explanations,
                                          [&](const GuidedBattle::Explanation& each) { return IsDue(each, moment); });
    if (due == script.explanations.end() || !battle.audience->IsWatching())
        co_return;
    told.insert(due->id);
    const std::string text = "LES_" + std::to_string(due->id);
    const GuideTarget target = due->shows;
    const Ref<BattleManager> paused = &battle;
    // Whoever closes the battle's menu lets everything go on.
    while (paused && (paused->audience->IsExplaining() || paused->IsPaused(PauseHud)))
        co_yield NextFrame;
    if (!paused)
        co_return;
    paused->SetPause(true, PauseBattle);
    const Finally resume([paused] {
        if (paused)
            paused->SetPause(false, PauseBattle);
    });
    co_yield paused->audience->Explain(text, target);
}
