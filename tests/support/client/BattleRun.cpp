#include "support/client/BattleRun.hpp"

#include "battle/BattleTypes.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/AbilityEffectGroup.hpp"
#include "engine/core/Pending.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "support/engine/ContentFolder.hpp"

#include <algorithm>
#include <chrono>

namespace {

using Random = std::minstd_rand;

int Below(Random& random, int limit) {
    return int(random() % unsigned(limit));
}

TypeTable BattleTypes() {
    TypeTable types;
    AddBattleTypes(types);
    return types;
}

/// Everything about a side that follows from the seed, whichever client it plays on.
class Fighter {
public:
    explicit Fighter(unsigned seed) : random(seed) { random.discard(10); }

    TeamInfo MakeTeam();
    void AddAbilities(TeamManager& team);
    std::shared_ptr<const AbilityEffectBase> MakeEffect();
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
    const auto add = [&](std::vector<CharacterMasterProxy>& characters, int count) {
        for (int i = 0; i < count; i++)
            characters.emplace_back(
                specs[std::size_t(Below(random, int(specs.size())))].character_id, -1,
                CharacterMasterProxy::Growth{.level = level, .supportSkill = CosmoType(Below(random, 3))}, true);
    };
    add(info.battleCharacters, size);
    add(info.backupCharacters, Below(random, 4));
    return info;
}

/// A random ability for each character, beside those of the tables.
void Fighter::AddAbilities(TeamManager& team) {
    using enum AbilityTrigger;
    constexpr std::array TRIGGERS{
        Init, Standby,  AnyCosmo, PlayerHealthRate, EnemyHealthRate, Commanded, Marrowfall, UseCharge, ProcChargeSkill,
        Hit,  Critical, ChangeIn, ChangeOut,        PlayerDead,      EnemyDead, PlayerDown, TurnEnd,   Dodge};
    for (int index = 0; std::size_t(index) < team.charaList.size(); index++) {
        auto trigger = std::make_shared<AbilityTriggerOnEnable>();
        trigger->trigger = TRIGGERS[std::size_t(Below(random, int(TRIGGERS.size())))];
        trigger->useParameter = Below(random, 2);
        trigger->method = AbilityTriggerCommon::ComparisonMethod::AtLeast;
        trigger->parameter = Below(random, 50);
        AbilityEffectHolder holder{
            .trigger = trigger,
            .triggerPosition = TriggerPosition(Below(random, 3)),
            .effect = MakeEffect(),
            .target = {.side = TargetSide(Below(random, 3)), .character = TargetCharacter(Below(random, 4))},
            .invokableCount = Below(random, 4)};
        holder.attribute = (Below(random, 3) ? AbilityEffectGroup::Negative : AbilityEffectGroup::Positive) |
                           AbilityEffectGroup::Condition | holder.effect->OwnAttribute();
        holder.paramsByCosmo.fill(float(1 + Below(random, 50)));
        holder.durationByCosmo.fill(Below(random, 4) - 1);
        team.abilityManager.abilities.push_back({.effectHolders = {std::move(holder)}, .ownerIndex = index});
    }
}

std::shared_ptr<const AbilityEffectBase> Fighter::MakeEffect() {
    using Kind = Btl::Condition;
    switch (Below(random, 10)) {
    case 0:
        return std::make_shared<AbilityEffect_ForceCharacterChange>();
    case 1: {
        auto clench = std::make_shared<AbilityEffect_AttachClench>();
        clench->attachConditionInfo = {{Kind::Clench}};
        clench->healByRate = Below(random, 2);
        return clench;
    }
    case 2: {
        auto removal = std::make_shared<AbilityEffectRemoveCondition>();
        for (const std::uint32_t side : {AbilityEffectGroup::Positive, AbilityEffectGroup::Negative})
            for (const std::uint32_t logic :
                 {0U, AbilityEffectGroup::GameLogicChanges | AbilityEffectGroup::PassTheTurn})
                removal->removeTargetAttributes.push_back(side | AbilityEffectGroup::Condition | logic);
        return removal;
    }
    case 3: {
        auto coolTime = std::make_shared<AbilityEffectControlCoolTime>();
        coolTime->isReduction = Below(random, 2);
        return coolTime;
    }
    case 4: {
        auto cosmo = std::make_shared<AbilityEffectInstantCosmo>();
        cosmo->controlCosmoKind = std::uint32_t(Below(random, 64));
        return cosmo;
    }
    case 5: {
        auto heal = std::make_shared<AbilityEffect_Heal>();
        heal->healByRate = true;
        return heal;
    }
    default: {
        constexpr std::array KINDS{Kind::Poison,      Kind::Hellfire,           Kind::Stun,
                                   Kind::Freeze,      Kind::HealthRegeneration, Kind::SpeedChargeSkillReverse,
                                   Kind::BlockChange, Kind::AttackRate,         Kind::Dodge,
                                   Kind::ArgumentRate};
        auto attach = std::make_shared<AbilityEffectAttachCondition>();
        const Kind kind = KINDS[std::size_t(Below(random, int(KINDS.size())))];
        attach->attachConditionInfo = {{kind, ConditionSubType(Below(random, 4) ? 0 : Below(random, 5))}};
        attach->asTeamCondition = kind == Kind::BlockChange;
        attach->asGameLogicCondition = kind == Kind::SpeedChargeSkillReverse;
        return attach;
    }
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

Content BareBattleContent() {
    Content content(CONTENT_FOLDER);
    content.Add("templates/BattleCharacterWrapper.json", R"({"component": "CharacterBase"})");
    return content;
}

BattleRun::Outcome BattleRun::Play() const {
    TestEngine engine(BattleTypes(), isBare ? BareBattleContent() : Content(CONTENT_FOLDER));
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

    using Watch = std::chrono::steady_clock;
    std::optional<Watch::time_point> start;
    constexpr double LONGEST = 3000; // seconds
    for (double time = 0; time < LONGEST && !outcome.hasEnded;) {
        const double seconds = frameTime();
        time += seconds;
        if (!start && battle.isBattleStart)
            start = Watch::now();
        if (!start)
            Pending::WaitForAll(std::chrono::seconds(10)); // for what the fighters can do
        engine.GetApplication().Step(seconds);
        if (battle.currentFlowRole() != FlowRole::CommandPhase)
            continue;
        player.Choose(*battle.playerTeam, battle.currentTurn);
        enemy.Choose(*battle.enemyTeam, battle.currentTurn);
    }
    if (start)
        outcome.fightSeconds = std::chrono::duration<double>(Watch::now() - *start).count();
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
