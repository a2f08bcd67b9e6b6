// Fights a battle between two teams that the computer plays, and leaves pictures of it. Run it from the top folder:
//
//     battle-pictures <folder> <seed> <first second> <last second> <seconds between them> [stage] [quality] [action]
//     [character] [opponent] [pace]
//
// With an action, the player's first character plays that one from the first second on, and nobody else acts. When an
// opponent is named, that one plays it instead; "-" names none. Its blows land, and whoever a skill helps or curses
// shows it. Its pace is 1, or 3 for a battle that is told to go fast.
//
// It prints what both sides do in each, and what the frames cost: their own work, and drawing. Where others use the
// machine too, the processor time of all threads tells more than the clock.

#include "GameTypes.hpp"
#include "battle/BattleManager.hpp"
#include "battle/ai/AIEngine.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/master/AbilityGroup.hpp"
#include "data/records/SettingRecords.hpp"
#include "engine/core/Pending.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/loading/Template.hpp"
#include "engine/math/FreeRandom.hpp"
#include "engine/ui/Toolkit.hpp"
#include "graphics/character/CharacterAssets.hpp"
#include "graphics/stage/BattlePicture.hpp"
#include "graphics/stage/GeneralStage.hpp"
#include "support/client/DataBase.hpp"
#include "support/engine/ContentFolder.hpp"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <filesystem>

namespace {

using Clock = std::chrono::steady_clock;

double Milliseconds(Clock::time_point since) {
    return std::chrono::duration<double, std::milli>(Clock::now() - since).count();
}

/// Of all threads of this process, so far.
double ProcessorMilliseconds() {
    return 1000.0 * double(std::clock()) / CLOCKS_PER_SEC;
}

/// The asset name is that of who comes first; empty for anybody.
TeamInfo MakeTeam(int seed, const std::string& first = "") {
    TeamInfo info{.randomSeed = seed, .aiDataAssetName = "ai_story", .aiDataMarrowfallMax = 1000};
    std::vector<character_spec_master_novir> specs; // of friends: the last row stands for anybody else
    std::ranges::copy_if(character_spec_master_novir::data(), std::back_inserter(specs),
                         &character_spec_master_novir::release_flag);
    const auto add = [&](std::size_t index) {
        info.battleCharacters.emplace_back(specs[index % specs.size()].character_id, -1,
                                           CharacterMasterProxy::Growth{.level = 20}, true);
    };
    for (std::size_t i = 0; i < specs.size() && !first.empty(); i++)
        if (const auto character = character_property_master::GetData(specs[i].character_id);
            character && character->character_asset_name == first)
            add(i);
    for (std::size_t i = 0; info.battleCharacters.size() < 3; i++)
        add(std::size_t(seed) * 3 + i);
    return info;
}

Routine Begin(Ref<BattleManager> battle) {
    co_yield battle->Initialize();
    battle->StartBattleFlow();
}

/// Who is on the field, and does what.
std::string Describe(const TeamManager& team) {
    const CharacterBase& character = team.activeChara();
    return character.charaMaster().character_asset_name() + " " + character.orvelEngine->GetActionName();
}

/// What follows a skill that strikes nobody, as in a battle.
void ShowWhomItTouched(CharacterBase& actor, const std::string& action) {
    const auto type = CosmoType(action.back() - 'A');
    const SkillStatus& skill = actor.variableStatus().GetChageSkillStatus(type);
    std::vector<std::string> own, other;
    if (const auto ability = IsDamageSkill(skill.attackType) ? nullptr : ability_master::GetData(skill.abilityId))
        ability->GetBuffDeBuffName(&own, &other);
    if (!own.empty())
        actor.PlayContinuousAction(own);
    if (!other.empty())
        actor.teamManager->OpponentTeam->activeChara().PlayContinuousAction(other);
}

/// The median, or what so large a part of them stays below.
double Median(std::vector<double> times, double part = 0.5) {
    std::ranges::sort(times);
    return times.empty() ? 0 : times[std::size_t(double(times.size()) * part)];
}

}

int main(int count, char** arguments) {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    if (words.size() < 5)
        return 1;
    const int seed = std::stoi(words[1]);
    const double first = std::stod(words[2]), last = std::stod(words[3]), between = std::stod(words[4]);
    std::filesystem::create_directories(words[0]);
    TestEngine engine(GameTypes(), GameContent(CONTENT_FOLDER));
    Application& application = engine.GetApplication();
    Renderer& renderer = application.GetRenderer();
    UseCharacterModels(application);
    AddDataBase(engine);
    FreeRandom::Seed(unsigned(seed));
    const std::string action = words.size() > 7 ? words[7] : "";
    const bool isOpponents = words.size() > 9 && words[9] != "-";

    GameObject& scene = engine.AddObject("scene");
    scene.Add<Canvas>();
    scene.GetTransform().Stretch();
    auto& battle = Instantiate(Template<BattleManager>{"Battle"}, scene);
    battle.SetBattleSetting({.playerTeam = MakeTeam(seed, words.size() > 8 ? words[8] : ""),
                             .enemyTeam = MakeTeam(seed + 1, isOpponents ? words[9] : ""),
                             .stage = {.id = words.size() > 5 ? GeneralStage::GetIdFromAssetName(words[5]) : 5},
                             .spec = {.mode = BattleSetting::Mode::Story,
                                      .lastTurn = 20,
                                      .timeLimit = action.empty() ? 5 : 1000,
                                      .supplyCosmo = 4},
                             .playerInitiative = true});
    battle.isAutoPlay = action.empty();
    auto& picture = Instantiate(Template<BattlePicture>{"BattlePicture"}, scene);
    if (words.size() > 6 && !words[6].empty())
        picture.quality = Saved::ScreenQuality(std::stoi(words[6]));
    battle.StartCoroutine(Begin(&battle));

    std::vector<double> steps, drawings, work;
    bool hasBegun = false, hasActed = false, isSkill = false;
    double next = first;
    for (double time = 0; time <= last;) {
        if (!hasBegun)
            Pending::WaitForAll(std::chrono::seconds(10));
        hasBegun = hasBegun || battle.isBattleStart;
        const Clock::time_point start = Clock::now();
        if (hasBegun && !action.empty() && time >= first && !std::exchange(hasActed, true)) {
            CharacterBase& actor = (isOpponents ? battle.enemyTeam : battle.playerTeam)->activeChara();
            actor.hitResult = HitResult::Hit;
            if (action.starts_with("SSA")) // which leads the camera in a fast battle, too
                actor.teamManager->status->currentConditionFlag.Add(ConditionFlag::ChargeSkillSSA);
            if (words.size() > 10) // before the action chooses how it is seen
                battle.fastForwardTimeMultiplier = std::stof(words[10]);
            actor.PlayAction(action, 0, true);
            isSkill = action.starts_with("Skill") || action.starts_with("SSASkill");
        } else if (isSkill) {
            CharacterBase& actor = (isOpponents ? battle.enemyTeam : battle.playerTeam)->activeChara();
            if (!actor.IsActing() && std::exchange(isSkill, false))
                ShowWhomItTouched(actor, action);
        }
        application.Step(1 / 60.0);
        if (!hasBegun)
            continue;
        steps.push_back(Milliseconds(start));
        time += 1 / 60.0;
        if (time < next)
            continue;
        next += between;
        const Clock::time_point drawing = Clock::now();
        const double workBefore = ProcessorMilliseconds();
        renderer.Draw();
        renderer.Finish();
        drawings.push_back(Milliseconds(drawing));
        work.push_back(ProcessorMilliseconds() - workBefore);
        std::array<char, 32> name{};
        std::snprintf(name.data(), name.size(), "/%06.2f.png", time);
        renderer.Picture().WritePng(words[0] + name.data());
        std::printf("%s %s | %s\n", name.data() + 1, Describe(*battle.playerTeam).c_str(),
                    Describe(*battle.enemyTeam).c_str());
    }
    std::printf("frame %.2f ms, drawing %.2f ms (%.2f ms of processor time, %.2f at best), %zu calls, result %d\n",
                Median(steps), Median(drawings), Median(work), Median(work, 0.1), renderer.DrawCalls(),
                int(battle.battleResult));
    for (const std::string& line : engine.Log())
        std::printf("%s\n", line.c_str());
    return 0;
}
