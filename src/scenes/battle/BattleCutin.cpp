#include "scenes/battle/BattleCutin.hpp"

#include "assets/LanguageMasterData.hpp"
#include "data/master/CharacterGroup.hpp"
#include "shell/chrome/GeneralRoot.hpp"

void BattleCutin::Show(const Side& side, const Speaker& speaker) {
    const auto spec = character_property_master::GetData(speaker.characterId);
    side.picture->sprite = spec ? "cut-ins/" + spec->character_asset_name : "";
    side.name->SetText(speaker.name);
    side.message->SetText(speaker.phraseId < 0 ? ""
                                               : LanguageMasterData::GetLocalizeText(
                                                     Format("ASP_{0:D4}", {std::int64_t(speaker.phraseId)})));
}

Routine BattleCutin::Play(Speaker enemySpeaker, Speaker playerSpeaker) {
    constexpr int SOUND = 30;
    constexpr Seconds TIME{2};
    Show(enemy, enemySpeaker);
    Show(player, playerSpeaker);
    GetGameObject().SetActive(true);
    GeneralRoot::Instance()->PlaySe(SOUND);
    co_yield TIME;
}
