#include "support/client/BattleRun.hpp"

#include "data/AbilityEffectGroup.hpp"
#include "battle/BattleTypes.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "support/client/TimedActions.hpp"
#include "support/engine/ContentFolder.hpp"

#include <algorithm>

namespace {

using Random = std::minstd_rand;

int Below(Random& random, int limit) {
    return int(random() % unsigned(limit));
}

TypeTable BattleTypes() {
    TypeTable types;
    AddBattleTypes(types);
    types.Add<TimedActions>("TimedActions");
    return types;
}

Content BattleContent(bool isBare) {
    Content content(CONTENT_FOLDER);
    if (!isBare)
        content.Add("templates/BattleCharacterWrapper.json",
                    R"({"component": "CharacterBase", "add": {"TimedActions": {}}})");
    return content;
}

/// Everything about a side that follows from the seed, whichever client it plays on.
class Fighter {
public:
    explicit Fighter(unsigned seed) : random(seed) { random.discard(10); }

    TeamInfo MakeTeam();
    void AddAbilities(TeamManager& team);
    /// Once a turn, like a player who taps a button. Sometimes nobody does.
    void Choose(TeamManager& team, std::int32_t turn);

private:
    bool Try(CommandLauncher& command, int choice) const;

    Random random;
    std::int32_t lastTurn = 0;
};

TeamInfo Fighter::MakeTeam() {
    const MasterRows<character_spec_master_novir> specs = character_spec_master_novir::data();
    TeamInfo info{.randomSeed = std::int32_t(random())};
    const int level = 1 + Below(random, 100), size = 1 + Below(random, 3);
    for (int i = 0; i < size; i++)
        info.battleCharacters.emplace_back(
            specs[std::size_t(Below(random, int(specs.size())))].character_id, -1,
            CharacterMasterProxy::Growth{.level = level, .supportSkill = CosmoType(Below(random, 3))}, true);
    return info;
}

void Fighter::AddAbilities(TeamManager& team) {
    using enum AbilityTrigger;
    using Kind = Btl::Condition;
    constexpr std::array TRIGGERS{Init, Standby, Commanded, ProcChargeSkill, Hit, ChangeIn, PlayerDead, TurnEnd, Dodge};
    constexpr std::array KINDS{Kind::Poison,
                               Kind::Hellfire,
                               Kind::Stun,
                               Kind::Freeze,
                               Kind::HealthRegeneration,
                               Kind::SpeedChargeSkillReverse,
                               Kind::BlockChange,
                               Kind::AttackRate,
                               Kind::Dodge,
                               Kind::ForceChange,
                               Kind::Clench};
    for (int index = 0; std::size_t(index) < team.charaList.size(); index++) {
        const AbilityTrigger trigger = TRIGGERS[std::size_t(Below(random, int(TRIGGERS.size())))];
        const Kind kind = KINDS[std::size_t(Below(random, int(KINDS.size())))];
        const bool isOnOwnSide = Below(random, 3) == 0;
        const auto argument = float(10 + Below(random, 40));
        const ConditionManager::AttachEffect effect{
            .attribute = AbilityEffectGroup::Negative | AbilityEffectGroup::Condition,
            .attachConditionInfo = {{kind == Kind::ForceChange ? Kind::DisableByForceChange : kind}},
            .testEffectKinds = {kind},
            .baseDuration = Below(random, 3)};
        team.abilityManager.abilities.push_back(
            {index, trigger, [=](CharacterBase& owner) {
                 TeamManager& target = isOnOwnSide ? *owner.teamManager : *owner.teamManager->OpponentTeam;
                 ConditionManager& conditions = *BattleManager::Instance()->conditionManager;
                 if (kind == Kind::SpeedChargeSkillReverse)
                     return conditions.AttachToGameLogic(effect, argument,
                                                         {owner.teamManager->isLocalTeam, owner.charaIndex});
                 const bool isAttached =
                     conditions.TryAttachToCharacter(effect, argument, target.isLocalTeam, target.activeCharaIndex,
                                                     {owner.teamManager->isLocalTeam, owner.charaIndex});
                 if (isAttached && kind == Kind::ForceChange)
                     target.status->reservedForceChange = true;
             }});
    }
}

void Fighter::Choose(TeamManager& team, std::int32_t turn) {
    if (lastTurn == turn)
        return;
    lastTurn = turn;
    std::array<int, 8> choices{0, 1, 2, 3, 4, 5, 6, 7};
    for (std::size_t i = choices.size(); i > 1; i--)
        std::swap(choices[i - 1], choices[std::size_t(Below(random, int(i)))]);
    if (Below(random, 20) > 0)
        (void)std::ranges::any_of(choices, [&](int choice) { return Try(*team.command, choice); });
}

bool Fighter::Try(CommandLauncher& command, int choice) const {
    if (choice < 3)
        return command.ReserveCommand_ChargeSkill(CosmoType(choice));
    if (choice < 5)
        return command.ReserveCommand_SupportSkill(choice - 2);
    if (choice < 7)
        return command.ReserveCommand_Change(choice - 4);
    return command.ReserveCommand_Charge();
}

Routine Begin(Ref<BattleManager> battle, std::function<void()> addAbilities) {
    co_yield battle->Initialize();
    addAbilities();
    battle->StartBattleFlow();
}

}

BattleRun::Outcome BattleRun::Play() const {
    TestEngine engine(BattleTypes(), BattleContent(isBare));
    AddDataBase(engine);
    std::array fighters{Fighter(unsigned(seed) * 2 + 1), Fighter(unsigned(seed) * 2 + 2)};
    Fighter& player = fighters[areSidesSwapped];
    Fighter& enemy = fighters[!areSidesSwapped];

    auto& battle = Instantiate(Template<BattleManager>{"Battle"}, engine.AddObject("scene"));
    battle.SetBattleSetting(
        {.playerTeam = player.MakeTeam(),
         .enemyTeam = enemy.MakeTeam(),
         .spec = {.mode = BattleSetting::Mode::Online, .lastTurn = 20, .timeLimit = 5, .supplyCosmo = 4},
         .playerInitiative = !areSidesSwapped});
    Outcome outcome;
    battle.onTerminateBattle.Add(Free([&outcome] { outcome.hasEnded = true; }));
    battle.StartCoroutine(Begin(&battle, [&] {
        player.AddAbilities(*battle.playerTeam);
        enemy.AddAbilities(*battle.enemyTeam);
    }));

    constexpr double LONGEST = 3000; // seconds
    for (double time = 0; time < LONGEST && !outcome.hasEnded;) {
        const double seconds = frameTime();
        time += seconds;
        engine.GetApplication().Step(seconds);
        if (battle.currentFlowRole() != FlowRole::CommandPhase)
            continue;
        player.Choose(*battle.playerTeam, battle.currentTurn);
        enemy.Choose(*battle.enemyTeam, battle.currentTurn);
    }
    outcome.digest = battle.turnDigest.Lines();
    outcome.log = engine.Log();
    return outcome;
}

std::function<double()> UnevenFrameTime(unsigned seed) {
    return
        [random = Random(seed)]() mutable { return Below(random, 10) == 0 ? 0.3 : 0.004 + Below(random, 60) / 1000.0; };
}

std::string FindDifference(std::int32_t seed) {
    const std::vector<std::pair<const char*, BattleRun>> runs{
        {"at 60 frames a second", {.seed = seed}},
        {"at uneven frame times", {.seed = seed, .frameTime = UnevenFrameTime(unsigned(seed))}},
        {"from the other side", {.seed = seed, .areSidesSwapped = true}},
        {"bare", {.seed = seed, .isBare = true, .frameTime = [] { return 0.5; }}}};
    std::vector<TurnDigest::Line> expected;
    for (const auto& [name, run] : runs) {
        const BattleRun::Outcome outcome = run.Play();
        const std::string where = "battle " + std::to_string(seed) + " " + name + ": ";
        if (!outcome.log.empty())
            return where + outcome.log.front();
        if (!outcome.hasEnded)
            return where + "hangs after " + (outcome.digest.empty() ? "nothing" : outcome.digest.back().ToString());
        if (expected.empty())
            expected = outcome.digest;
        const auto [left, right] = std::ranges::mismatch(expected, outcome.digest);
        if (left != expected.end() || right != outcome.digest.end())
            return where + (right == outcome.digest.end() ? "ends" : right->ToString()) + " instead of " +
                   (left == expected.end() ? "the end" : left->ToString());
    }
    return {};
}
