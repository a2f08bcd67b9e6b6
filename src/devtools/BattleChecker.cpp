#include "devtools/BattleChecker.hpp"

#include "battle/BattleManager.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "engine/loading/SceneFiller.hpp"

void BattleChecker::SetUpScene() {
    SceneBase::SetUpScene();
    for (const character_spec_master_novir& row : character_spec_master_novir::data())
        characters.push_back(row.character_id);
    for (std::size_t member = 0; member < members.size(); member++)
        ShowMember(member);
}

void BattleChecker::ShowMember(std::size_t member) const {
    const Team& team = member < playerTeam.size() ? playerTeam : enemyTeam;
    const std::int32_t id = characters.at(members[member] % characters.size());
    team[member % team.size()]->GetButtonImage()->sprite =
        "characters/" + CharacterParameterGenerator::Property(id)->character_asset_name;
}

void BattleChecker::OnMember(int member) {
    members.at(std::size_t(member))++;
    ShowMember(std::size_t(member));
}

TeamInfo BattleChecker::MakeTeam(std::size_t firstMember) const {
    TeamInfo team{.randomSeed = std::int32_t(Clock().Frame() + firstMember), .aiDataAssetName = "ai_story"};
    for (std::size_t member = firstMember; member < firstMember + playerTeam.size(); member++)
        team.battleCharacters.emplace_back(characters[members[member] % characters.size()], -1,
                                           CharacterMasterProxy::Growth{.level = level}, true);
    return team;
}

void BattleChecker::BattleStart() {
    if (battle)
        return;
    choice->SetActive(false);
    battle = &Instantiate(battleTemplate, *sceneObject);
    battle->SetBattleSetting({.playerTeam = MakeTeam(0),
                              .enemyTeam = MakeTeam(playerTeam.size()),
                              .spec = {.mode = BattleSetting::Mode::Test, .timeLimit = 30, .supplyCosmo = 4}});
    battle->onTerminateBattle.Add(Bound(this, [this] { StartCoroutine(EndProc()); }));
    picture = &Instantiate(pictureTemplate, *sceneObject);
    battle->StartCoroutine(BeginProc(battle));
}

Routine BattleChecker::BeginProc(Ref<BattleManager> started) {
    co_yield started->Initialize();
    hud = &Instantiate(hudTemplate, *sceneObject); // its icons come with the battle
    started->StartBattleFlow();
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
}
