#include "scenes/tour/TourBattle.hpp"

#include "assets/LanguageMasterData.hpp"
#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/loading/Template.hpp"

#include <algorithm>
#include <map>

namespace {

TeamInfo MakeTeam(std::int32_t firstCharacter, std::int32_t seed) {
    TeamInfo team{.randomSeed = seed};
    for (std::int32_t id = firstCharacter; id < firstCharacter + 3; id++)
        team.battleCharacters.emplace_back(id, -1, CharacterMasterProxy::Growth{.level = 20}, true);
    return team;
}

void ShowPortrait(const GameObject& portrait, const CharacterBase& fighter) {
    static const std::map<std::int32_t, std::string> COLOURS{
        {0, "red"}, {1, "green"}, {2, "blue"}, {70, "white"}, {71, "black"}}; // by group of attributes
    constexpr std::array FRAMES{"bronze", "silver", "gold", "platinum"};      // by rarity
    const CharacterMasterProxy& character = fighter.charaMaster();
    const auto property = character_property_master::GetData(character.character_id());
    const auto attribute = character_attribute_master::GetData(character.character_attribute_id());
    const std::string& colour = COLOURS.at(attribute->attribute_group_id);
    Image& ground = *portrait.Get<Image>();
    Image& face = *portrait.Find("face")->Get<Image>();
    ground.sprite = "portrait-" + colour;
    face.sprite = "characters/" + character.character_asset_name();
    ground.color = face.color = fighter.variableStatus().Health() > 0 ? Color{1, 1, 1} : Color{0.45f, 0.42f, 0.5f};
    portrait.Find("frame")->Get<Image>()->sprite =
        std::string("frame-") + FRAMES.at(std::size_t(property->character_rarity));
    portrait.Find("element")->Get<Image>()->sprite = "icons/" + colour;
    portrait.Find("level/number")->Get<TextExpansion>()->SetText(std::to_string(character.level()));
}

}

void TourBattle::SetUpScene() {
    TourPage::SetUpScene();
    battle = &Instantiate(Template<BattleManager>{"Battle"}, GetGameObject());
    const int seed = Clock().Frame();
    battle->SetBattleSetting({.playerTeam = MakeTeam(1, seed),
                              .enemyTeam = MakeTeam(4, seed + 1),
                              .spec = {.lastTurn = -1, .timeLimit = -1, .supplyCosmo = 4}});
    battle->StartCoroutine(BeginProc(battle));
}

Routine TourBattle::BeginProc(Ref<BattleManager> battle) {
    co_yield battle->Initialize();
    battle->StartBattleFlow();
}

void TourBattle::Update() {
    if (!battle || !battle->isBattleStart)
        return;
    Show(player, *battle->playerTeam);
    Show(enemy, *battle->enemyTeam);
    constexpr std::array NAMES{"TOU_0191", "TOU_0192", "TOU_0193"};
    for (std::size_t i = 0; i < skills.size(); i++)
        skills[i]->SetText(LanguageMasterData::GetLocalizeText(
            NAMES[i], {battle->playerTeam->status->variableTeamStatus.CosmoByType(CosmoType(i))}));
    if (battle->battleResult >= BattleManager::Result::Lose)
        ShowResult(battle->battleResult == BattleManager::Result::Win ? "TOU_0197" : "TOU_0198");
    else if (battle->currentFlowRole() == FlowRole::CommandPhase)
        Say("TOU_0196", {battle->currentTurn});
}

void TourBattle::Show(const Card& card, const TeamManager& team) const {
    const CharacterBase& character = team.activeChara();
    const VariableCharacterStatus& status = character.variableStatus();
    const auto property = character_property_master::GetData(character.charaMaster().character_id());
    ShowPortrait(*card.portrait, character);
    for (std::size_t i = 0; i < card.waiting.size(); i++) {
        const CharacterBase* const next = team.GetCharacterInQueue(int(i) + 1);
        card.waiting[i]->SetActive(next != nullptr);
        if (next)
            ShowPortrait(*card.waiting[i], *next);
    }
    card.name->SetText(LanguageMasterData::GetLocalizeText(property->character_standard_name_id));
    card.health->SetText(Format("{0} / {1}", {status.Health(), status.maxHealth}));
    const float share = float(status.Health()) / float(status.maxHealth);
    card.bar->fillAmount += (share - card.bar->fillAmount) * std::min(Clock().DeltaTime() * 6, 1.0f);
}

void TourBattle::ShowResult(const std::string& textId) {
    result->SetText(LanguageMasterData::GetLocalizeText(textId));
    result->GetGameObject().Parent()->SetActive(true);
    said->GetGameObject().Parent()->SetActive(false);
    for (const Ref<ButtonExpansion>& command : commands)
        command->GetGameObject().SetActive(false);
}

void TourBattle::OnSkill(int type) {
    if (battle->playerTeam->command->ReserveCommand_ChargeSkill(CosmoType(type)))
        battle->enemyTeam->command->ReserveCommand_Auto();
}

void TourBattle::OnCharge() {
    if (battle->playerTeam->command->ReserveCommand_Charge())
        battle->enemyTeam->command->ReserveCommand_Auto();
}

void TourBattle::OnChange() {
    if (battle->playerTeam->command->ReserveCommand_Change(1))
        battle->enemyTeam->command->ReserveCommand_Auto();
}
