#include "scenes/battle/BattleCutin.hpp"

#include "data/master/CharacterGroup.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/texts/NumberedText.hpp"
#include "figures/Look.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>

void BattleCutin::Show(const Side& side, const Speaker& speaker) {
    const auto phrase = item_assist_phrase::GetData(speaker.phraseId);
    const auto character = phrase ? character_property_master::GetData(phrase->character_id) : nullptr;
    side.picture->GetGameObject().SetActive(character != nullptr);
    if (character)
        side.picture->sprite = "cut-ins/" + (speaker.isStray ? Look::StrayOf(character->character_asset_name)
                                                             : character->character_asset_name);
    side.name->SetText(speaker.name);
    side.message->SetText(phrase ? NumberedText("ASP_{0:D4}", speaker.phraseId) : "");
    if (side.honor)
        side.honor->SetHonor(speaker.honorId);
}

void BattleCutin::OnEnable() {
    loading.emplace();
    SceneRoot::Instance()->SetSceneRootObj(false);
}

void BattleCutin::OnDisable() {
    loading.reset();
    if (SceneRoot::IsExist()) // the game may end
        SceneRoot::Instance()->SetSceneRootObj(true);
}

Routine BattleCutin::Play(Speaker enemySpeaker, Speaker playerSpeaker) {
    constexpr Seconds TIME{2};
    Show(enemy, enemySpeaker);
    Show(player, playerSpeaker);
    const std::array pictures{enemy.picture, player.picture};
    while (std::ranges::count_if(pictures, [](const auto& picture) { return picture->IsUnpacking(); }) > 0)
        co_yield NextFrame;
    GetGameObject().SetActive(true);
    GeneralRoot::Instance()->PlaySe(SystemSound::Versus);
    co_yield TIME;
}
