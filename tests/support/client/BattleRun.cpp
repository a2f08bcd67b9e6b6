#include "support/client/BattleRun.hpp"

#include "battle/BattleTypes.hpp"
#include "battle/ai/AIEngine.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/peer/MatchingManager.hpp"
#include "battle/peer/PeerTeam.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/AbilityEffectGroup.hpp"
#include "data/master/ItemGroup.hpp"
#include "engine/core/Pending.hpp"
#include "engine/loading/Template.hpp"
#include "engine/math/FreeRandom.hpp"
#include "graphics/character/CharacterAssets.hpp"
#include "graphics/stage/ActionScripts.hpp"
#include "hud/HudTypes.hpp"
#include "support/client/LossyLink.hpp"
#include "support/engine/ContentFolder.hpp"

#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <iostream>
#include <map>

namespace {

using Random = std::minstd_rand;

int Below(Random& random, int limit) {
    return int(random() % unsigned(limit));
}

/// Everything about a side that follows from the seed, whichever client it plays on.
class Fighter {
public:
    explicit Fighter(unsigned seed) : random(seed) { random.discard(10); }

    TeamInfo MakeTeam();
    TeamInfo MakeFullTeam(int level);
    void AddAbilities(TeamManager& team);
    /// Some hold a skill back to answer faster or slower ones.
    void AddCounter(TeamManager& team, int index);
    std::shared_ptr<const AbilityEffectBase> MakeEffect();
    /// Once a turn, like a player who taps a button. Sometimes nobody does.
    void Choose(TeamManager& team, std::int32_t turn);
    /// Where the gauge of the mini-game is stopped.
    std::int32_t MakeScore() { return 50 + Below(random, 4) * 300; }

private:
    void Add(std::vector<CharacterMasterProxy>& characters, int count, int level);
    /// In anything that fits.
    void Dress(CharacterMasterProxy& character);
    bool Try(CommandLauncher& command, int choice) const;

    Random random;
    std::set<std::int32_t> members; // nobody stands in a team twice
    std::int32_t lastTurn = 0;
};

TeamInfo Fighter::MakeTeam() {
    TeamInfo info{.randomSeed = std::int32_t(random())};
    const int level = 1 + Below(random, 100), size = 1 + Below(random, 3);
    Add(info.battleCharacters, size, level);
    Add(info.backupCharacters, Below(random, 4), level);
    for (std::vector<CharacterMasterProxy>* const part : {&info.battleCharacters, &info.backupCharacters})
        for (CharacterMasterProxy& character : *part)
            Dress(character);
    return info;
}

TeamInfo Fighter::MakeFullTeam(int level) {
    TeamInfo info{.randomSeed = std::int32_t(random()), .aiDataAssetName = "ai_story", .aiDataMarrowfallMax = 1000};
    Add(info.battleCharacters, 3, level);
    Add(info.backupCharacters, 3, level);
    return info;
}

void Fighter::Add(std::vector<CharacterMasterProxy>& characters, int count, int level) {
    const MasterRows<character_spec_master_novir> specs = character_spec_master_novir::data();
    while (count > 0) {
        const std::int32_t id = specs[std::size_t(Below(random, int(specs.size())))].character_id;
        if (!members.insert(id).second)
            continue;
        count--;
        characters.emplace_back(
            id, -1, CharacterMasterProxy::Growth{.level = level, .supportSkill = CosmoType(Below(random, 3))}, true);
    }
}

void Fighter::Dress(CharacterMasterProxy& character) {
    std::vector<SEquipmentInfo> pieces;
    for (auto kinds : item_equipment::AllDataByPart()) {
        std::erase_if(kinds, [&](const auto& kind) { return kind->cond_level > character.level(); });
        if (Below(random, 2) == 0)
            continue;
        const item_equipment& item = *kinds.at(std::size_t(Below(random, int(kinds.size()))));
        SEquipmentInfo& piece = pieces.emplace_back();
        piece.equipmentId = item.item_id;
        const std::array slots{&piece.ability1, &piece.ability2, &piece.ability3};
        for (std::size_t slot = 0; slot < slots.size(); slot++)
            if (const auto row = equipment_ability_table::GetData(item.GetSlotAbilityTableID(int(slot)));
                row && !row->table.empty()) {
                const equipment_ability_table::Table& ability =
                    row->table[std::size_t(Below(random, int(row->table.size())))];
                slots[slot]->abilityId = ability.equipment_ability_id;
                slots[slot]->effectParam1 = ability.equipment_effect1_param_max;
                slots[slot]->effectParam2 = ability.equipment_effect2_param_min;
            }
    }
    character.SetEquipments(std::move(pieces));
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
        if (holder.target.character == TargetCharacter::OwnerCharacter)
            holder.target.side = TargetSide::Own; // all else is logged
        holder.attribute = (Below(random, 3) ? AbilityEffectGroup::Negative : AbilityEffectGroup::Positive) |
                           AbilityEffectGroup::Condition | holder.effect->OwnAttribute();
        holder.paramsByCosmo.fill(float(1 + Below(random, 50)));
        holder.durationByCosmo.fill(Below(random, 4) - 1);
        team.abilityManager.abilities.push_back({.effectHolders = {std::move(holder)}, .ownerIndex = index});
        if (Below(random, 3) == 0)
            AddCounter(team, index);
    }
}

void Fighter::AddCounter(TeamManager& team, int index) {
    auto& skills = team.status->variableCharaStatus[std::size_t(index)].chargeSkillStatus;
    skills[std::size_t(Below(random, 3))].attackType = AttackParameterType::CounterStrikeAttack;
    auto trigger = std::make_shared<AbilityTriggerCommon>();
    trigger->trigger = AbilityTrigger::CounterSpeed;
    trigger->useParameter = true;
    trigger->method = Below(random, 2) ? AbilityTriggerCommon::ComparisonMethod::AtLeast
                                       : AbilityTriggerCommon::ComparisonMethod::AtMost;
    trigger->parameter = 1 + Below(random, 9);
    auto ready = std::make_shared<AbilityEffectAttachCondition>();
    ready->attachConditionInfo = {{Btl::Condition::CounterChargeSkill, {}, 1}};
    ready->consumption = ConditionManager::ConsumptionTiming::UseCounter;
    AbilityEffectHolder holder{.trigger = trigger, .effect = ready};
    holder.attribute = AbilityEffectGroup::Positive | AbilityEffectGroup::Condition;
    team.abilityManager.abilities.push_back({.effectHolders = {std::move(holder)}, .ownerIndex = index});
}

std::shared_ptr<const AbilityEffectBase> Fighter::MakeEffect() {
    using Kind = Btl::Condition;
    switch (Below(random, 10)) {
    case 0:
        return std::make_shared<AbilityEffect_ForceCharacterChange>();
    case 1: {
        auto clench = std::make_shared<AbilityEffect_AttachClench>();
        clench->attachConditionInfo = {{Kind::Clench, {}, 1}};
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
        attach->attachConditionInfo = {{kind, ConditionSubType(Below(random, 4) ? 0 : Below(random, 5)), 1}};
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

/// All that both sides counted, in an order that doesn't depend on the client.
std::vector<std::int32_t> GetCounts(const BattleManager& battle) {
    std::vector<std::int32_t> counts;
    for (const Ref<TeamManager>& team : battle.TeamsInOrder())
        for (std::int32_t counter = 0; counter < std::int32_t(Stats::Counter::_Num); counter++)
            counts.push_back(team->statsMgr.GetCount(Stats::Counter(counter)));
    return counts;
}

/// Whoever fell was counted once.
void CheckKnockOuts(const BattleManager& battle, std::vector<std::string>& log) {
    for (const Ref<TeamManager>& team : battle.TeamsInOrder()) {
        const auto fallen =
            std::ranges::count_if(team->status->variableCharaStatus, &VariableCharacterStatus::IsDeadCause);
        const std::int32_t counted = team->OpponentTeam->statsMgr.GetCount(Stats::Counter::KO);
        if (counted != fallen)
            log.push_back(std::to_string(fallen) + " have fallen, but " + std::to_string(counted) + " were counted");
    }
}

Routine Begin(Ref<BattleManager> battle, std::function<void()> addAbilities) {
    co_yield battle->Initialize();
    addAbilities();
    battle->StartBattleFlow();
}

/// What the other client tells of its side.
TeamInfo Meet(TestEngine& engine, LossyLink& link, const TeamInfo& own) {
    constexpr std::int32_t STAGE = 5;
    auto& matching = engine.AddObject("select").Add<MatchingManager>();
    matching.Initialize(MatchingManager::Ready, {.playerTeam = own}, STAGE);
    while (!matching.IsOver() && link.IsConnected() && link.Exchange(false))
        engine.Run(1);
    return matching.enemyTeamInfo;
}

/// The side with some other bytes, as far as a client would believe that there is such a side.
TeamInfo Forge(const TeamInfo& team, Random random) {
    constexpr int CHANGES = 4;
    const std::string right = PeerWire::Write(PeerTeam::ToMessage(team));
    while (true) {
        std::string forged = right;
        for (int i = 0; i < CHANGES; i++)
            forged[std::size_t(Below(random, int(forged.size())))] = char(Below(random, 256));
        const auto message = PeerWire::Read<TeamInfoMessage>(forged);
        try {
            if (message)
                return PeerTeam::FromMessage(*message);
        } catch (const std::exception&) { // the next one, then
        }
    }
}

std::string FindFault(const std::string& how, std::int32_t seed, const BattleRun::Outcome& outcome,
                      const BattleRun::Outcome& expected) {
    const std::string where = "battle " + std::to_string(seed) + " " + how + ": ";
    if (!outcome.log.empty())
        return where + outcome.log.front();
    if (!outcome.hasEnded)
        return where + "hangs after " + (outcome.digest.empty() ? "nothing" : outcome.digest.back().ToString());
    const auto [left, right] = std::ranges::mismatch(expected.digest, outcome.digest);
    if (left != expected.digest.end() || right != outcome.digest.end())
        return where + (right == outcome.digest.end() ? "ends" : right->ToString()) + " instead of " +
               (left == expected.digest.end() ? "the end" : left->ToString());
    return outcome.counts == expected.counts ? "" : where + "counts something else";
}

}

TypeTable BattleTypes() {
    TypeTable types;
    AddBattleTypes(types);
    AddHudTypes(types);
    AddActionScripts(types);
    return types;
}

Content BattleContent() {
    Content content(CONTENT_FOLDER);
    AddFaceScripts(content);
    return content;
}

Content BareBattleContent() {
    Content content(CONTENT_FOLDER);
    content.Add("templates/BattleCharacterWrapper.json", R"({"component": "CharacterBase"})");
    return content;
}

BattleRun::Outcome BattleRun::Play() const {
    TestEngine engine(BattleTypes(), isBare ? BareBattleContent() : BattleContent());
    AddDataBase(engine);
    std::array fighters{Fighter(unsigned(seed) * 2 + 1), Fighter(unsigned(seed) * 2 + 2)};
    Fighter& player = fighters[areSidesSwapped];
    Fighter& enemy = fighters[!areSidesSwapped];

    LossyLink* const link = socket < 0 ? nullptr : &engine.AddObject("link").Add<LossyLink>();
    if (link)
        link->Open(socket, unsigned(seed) + areSidesSwapped, isLinkSilent);
    auto& battle = Instantiate(Template<BattleManager>{"Battle"}, engine.AddObject("scene"));
    const auto makeTeam = [&](Fighter& fighter) {
        return isByComputer ? fighter.MakeFullTeam(1 + seed % 100) : fighter.MakeTeam();
    };
    const TeamInfo playerTeam = makeTeam(player);
    TeamInfo enemyTeam = makeTeam(enemy);
    if (link && !isLinkSilent)
        enemyTeam = Meet(engine, *link, playerTeam);
    if (isEnemyForged)
        enemyTeam = Forge(enemyTeam, Random(unsigned(seed)));
    FreeRandom::Seed(unsigned(seed));
    battle.SetBattleSetting({.playerTeam = playerTeam,
                             .enemyTeam = enemyTeam,
                             .spec = {.mode = BattleSetting::Mode::Online,
                                      .lastTurn = 20,
                                      .timeLimit = 5,
                                      .supplyCosmo = 4,
                                      .isNetwork = link != nullptr},
                             .playerInitiative = !areSidesSwapped});
    Outcome outcome;
    battle.isAutoPlay = isByComputer;
    battle.playerTeam->aiEngine->SetEnabled(isByComputer);
    battle.enemyTeam->aiEngine->SetEnabled(isByComputer);
    battle.onTerminateBattle.Add(Free([&outcome] { outcome.hasEnded = true; }));
    battle.StartCoroutine(Begin(&battle, [&] {
        if (isByComputer)
            return;
        player.AddAbilities(*battle.playerTeam);
        enemy.AddAbilities(*battle.enemyTeam);
    }));

    std::optional<std::clock_t> start;
    constexpr double LONGEST = 3000; // seconds
    for (double time = 0; time < LONGEST;) {
        const double seconds = frameTime();
        time += seconds;
        if (!start && battle.isBattleStart)
            start = std::clock();
        if (!start)
            Pending::WaitForAll(std::chrono::seconds(10)); // for what the fighters can do
        engine.GetApplication().Step(seconds);
        if (JudgmentGameManager& game = *battle.judgmentGameManager;
            !isByComputer && game.isActive() && !game.GetDeclare(true).enable) {
            if (!link)
                game.DeclareScore(enemy.MakeScore(), 1, false);
            game.DeclareScore(player.MakeScore(), 1, true);
        }
        if (link ? !link->Exchange(outcome.hasEnded) : outcome.hasEnded)
            break;
        if (link && link->errors > outcome.linkErrors) {
            outcome.linkErrors = link->errors;
            battle.Terminate(BattleManager::Result::Draw); // as whoever began the battle would
        }
        if (battle.currentFlowRole() != FlowRole::CommandPhase || isByComputer)
            continue;
        player.Choose(*battle.playerTeam, battle.currentTurn);
        if (!link)
            enemy.Choose(*battle.enemyTeam, battle.currentTurn);
    }
    if (start)
        outcome.fightSeconds = double(std::clock() - *start) / CLOCKS_PER_SEC;
    outcome.digest = battle.turnDigest.Lines();
    outcome.counts = GetCounts(battle);
    outcome.log = engine.Log();
    CheckKnockOuts(battle, outcome.log);
    return outcome;
}

std::function<double()> UnevenFrameTime(unsigned seed) {
    return
        [random = Random(seed)]() mutable { return Below(random, 10) == 0 ? 0.3 : 0.004 + Below(random, 60) / 1000.0; };
}

const BattleRun::Outcome& FightBare(std::int32_t seed) {
    static std::map<std::int32_t, BattleRun::Outcome> last;
    if (!last.contains(seed))
        last = {{seed, BattleRun{.seed = seed, .isBare = true, .frameTime = [] { return 0.5; }}.Play()}};
    return last.at(seed);
}

std::string FindDifference(std::int32_t seed) {
    const BattleRun::Outcome& bare = FightBare(seed);
    const std::vector<std::pair<const char*, BattleRun>> runs{
        {"at 60 frames a second", {.seed = seed}},
        {"at uneven frame times", {.seed = seed, .frameTime = UnevenFrameTime(unsigned(seed) * 2)}},
        {"from the other side",
         {.seed = seed, .areSidesSwapped = true, .frameTime = UnevenFrameTime(unsigned(seed) * 2 + 1)}}};
    std::string fault = FindFault("bare", seed, bare, bare);
    for (auto run = runs.begin(); fault.empty() && run != runs.end(); ++run)
        fault = FindFault(run->first, seed, run->second.Play(), bare);
    return fault;
}

std::string FindPeerDifference(std::int32_t seed, bool isLinkSilent) {
    const BattleRun::Outcome& bare = FightBare(seed); // both clients know it
    std::array<int, 2> sockets{};
    if (socketpair(AF_UNIX, SOCK_SEQPACKET, 0, sockets.data()) != 0)
        return "no sockets";
    const pid_t child = fork();
    const bool isOther = child == 0;
    close(sockets[!isOther]);
    const BattleRun::Outcome outcome = BattleRun{.seed = seed,
                                                 .areSidesSwapped = isOther,
                                                 .isBare = seed % 2 == 0,
                                                 .frameTime = UnevenFrameTime(unsigned(seed) * 2 + isOther),
                                                 .socket = sockets[isOther],
                                                 .isLinkSilent = isLinkSilent}
                                           .Play();
    std::string fault = FindFault(isOther ? "on the other client" : "on one of two clients", seed, outcome,
                                  isLinkSilent ? outcome : bare);
    if (fault.empty() && outcome.linkErrors != isLinkSilent)
        fault = "battle " + std::to_string(seed) + (isLinkSilent ? " goes on alone" : " gives up the link");
    if (isOther) {
        std::cerr << fault << (fault.empty() ? "" : "\n");
        _exit(!fault.empty());
    }
    close(sockets[0]);
    int status = 0;
    waitpid(child, &status, 0);
    return fault.empty() && status != 0 ? "battle " + std::to_string(seed) + " fails on the other client" : fault;
}
