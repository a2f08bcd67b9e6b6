#include "scenes/characters/CharacterCard.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/data/DetailedData.hpp"
#include "assets/sound/SoundPlayer.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"
#include "engine/loading/Template.hpp"
#include "engine/sound/Sound.hpp"
#include "shell/chrome/GeneralRoot.hpp"

Routine CharacterCard::Show(std::int32_t characterId, Ref<CharacterDetailedHolder> cards) {
    Clear();
    if (!cards->GetCardAsset(characterId)) {
        Answer loaded;
        cards->AddCardAsset(characterId, loaded.Hand());
        co_yield loaded;
    }
    const std::shared_ptr<const DetailedData> card = cards->GetCardAsset(characterId);
    if (!card)
        co_return;
    illustration = &Instantiate(card->Illustration(), GetGameObject());
    voiceCueSheet = card->voiceCueSheet;
}

Routine CharacterCard::ShowQuietly(std::int32_t characterId, Ref<CharacterDetailedHolder> cards) {
    const std::string asset = CharacterParameterGenerator::Property(characterId)->character_asset_name;
    co_yield AssetHolderRoot::Instance()->loader->DownloadAssetBundle(DetailedData::NameOf(asset), {}, false);
    co_yield Show(characterId, cards);
}

void CharacterCard::LateUpdate() {
    if (illustration)
        illustration->UpdateIphoneXScale();
}

void CharacterCard::Clear() {
    StopVoice();
    Application::Current().GetSound().ForgetWaves(voiceCueSheet); // those of all he looks at would fill the memory
    voiceCueSheet.clear();
    if (illustration)
        Application::Current().GetObjects().Destroy(illustration->GetGameObject());
}

Routine CharacterCard::LoadVoice() {
    const std::string voice = voiceCueSheet; // somebody else may be here meanwhile
    if (voice.empty())
        co_return;
    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    if (!assets->loader->isCashAssetBundle(voice, true)) // without the gauge of AddCueSheetProc, which keeps taps away
        co_yield assets->loader->DownloadAssetBundle(AssetLoader::StreamingName(voice), {}, true);
    co_yield assets->AddCueSheetProc(voice, false);
}

void CharacterCard::SetLoop(bool isLoop) {
    if (!illustration)
        return;
    if (isLoop)
        illustration->StartLoopAnimation(true);
    else
        illustration->CharacterDetailStopLoopAnimation();
}

void CharacterCard::Speak() {
    constexpr int GREETING = 0;
    StopVoice();
    if (!voiceCueSheet.empty())
        voiceIndex = GeneralRoot::Instance()->SysSoundPlayer()->PlaySound(voiceCueSheet, GREETING, true);
}

/// Once it has ended, somebody else may have its place.
void CharacterCard::StopVoice() {
    SoundPlayer& player = *GeneralRoot::Instance()->SysSoundPlayer();
    if (player.IsPlaying(voiceCueSheet))
        player.StopSound(voiceIndex, false);
    voiceIndex = -1;
}
