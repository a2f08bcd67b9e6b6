#include "devtools/BattleChecker.hpp"

#include "battle/BattleManager.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "devtools/BattleDummyForOutgame.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "scenes/story/PlayerTeam.hpp"
#include "scenes/story/StoryFunction.hpp"

void BattleChecker::SetUpScene() {
    SceneBase::SetUpScene();
    constexpr std::int32_t NOBODY = 9000; // holds a place in the tables, and has no model
    for (const character_spec_master_novir& row : character_spec_master_novir::data())
        if (row.character_id != NOBODY)
            characters.push_back(row.character_id);
    for (std::size_t member = 0; member < chosen.members.size(); member++)
        ShowMember(member);

    stories = {-1};
    storySelect->options = {"-"};
    for (const story_master& battle : story_master::data()) {
        stories.push_back(battle.story_master_id);
        storySelect->options.push_back(StoryFunction::GetBattleName(battle.story_master_id));
    }
    storySelect->SetValue(chosen.story);
    backgrounds.clear();
    backgroundSelect->options.clear();
    for (const stage_master& stage : stage_master::data()) {
        backgrounds.push_back(stage.battle_stage_id);
        backgroundSelect->options.push_back(stage.battle_stage_asset_name);
    }
    backgroundSelect->SetValue(chosen.background);
}

void BattleChecker::ShowMember(std::size_t member) const {
    const Team& team = member < playerTeam.size() ? playerTeam : enemyTeam;
    const std::int32_t id = characters.at(chosen.members[member] % characters.size());
    team[member % team.size()]->GetButtonImage()->sprite =
        "characters/" + CharacterParameterGenerator::Property(id)->character_asset_name;
}

void BattleChecker::OnMember(int member) {
    chosen.members.at(std::size_t(member))++;
    ShowMember(std::size_t(member));
}

TeamInfo BattleChecker::MakeTeam(std::size_t firstMember) const {
    TeamInfo team{.randomSeed = std::int32_t(Clock().Frame() + firstMember), .aiDataAssetName = "ai_story"};
    for (std::size_t member = firstMember; member < firstMember + playerTeam.size(); member++)
        team.battleCharacters.emplace_back(characters[chosen.members[member] % characters.size()], -1,
                                           CharacterMasterProxy::Growth{.level = level}, true);
    return team;
}

BattleSetting BattleChecker::MakeSetting() {
    chosen.story = storySelect->Value();
    chosen.background = backgroundSelect->Value();
    BattleSetting setting{.playerTeam = MakeTeam(0),
                          .enemyTeam = MakeTeam(playerTeam.size()),
                          .spec = {.mode = BattleSetting::Mode::Test, .timeLimit = 30, .supplyCosmo = 4}};
    if (const auto story = story_master::GetData(stories.at(std::size_t(chosen.story))))
        setting = MakeStorySetting(*story, std::move(setting.playerTeam));
    if (chosen.story == 0)
        setting.stage.id = backgrounds.at(std::size_t(chosen.background));
    return setting;
}

void BattleChecker::BattleStart() {
    if (battle)
        return;
    choice->SetActive(false);
    battle = &Instantiate(battleTemplate, *sceneObject);
    battle->SetBattleSetting(MakeSetting());
    battle->onTerminateBattle.Add(Bound(this, [this] { StartCoroutine(EndProc()); }));
    StartCoroutine(BeginProc());
}

/// What shows the battle needs the assets that it loads.
Routine BattleChecker::BeginProc() {
    co_yield battle->Initialize();
    picture = &Instantiate(pictureTemplate, *sceneObject);
    hud = &Instantiate(hudTemplate, *sceneObject);
    battle->StartBattleFlow();
}

Routine BattleChecker::EndProc() {
    co_yield NextFrame;
    for (const Ref<Component>& part : {Ref<Component>(hud), Ref<Component>(picture), Ref<Component>(battle)})
        Application::Current().GetObjects().Destroy(part->GetGameObject());
    co_yield NextFrame;
    choice->SetActive(true);
}

void AddDeveloperTypes(TypeTable& types) {
    types.Add<BattleChecker>("BattleChecker");
    types.Add<BattleDummyForOutgame>("BattleDummyForOutgame");
}
