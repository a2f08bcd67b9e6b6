#include "scenes/gacha/GachaProduction.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/data/DetailedData.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "assets/sound/SoundPlayer.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/Application.hpp"
#include "engine/sound/Sound.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "scenes/characters/CharacterDetailFunction.hpp"
#include "scenes/gacha/GachaResult.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/OpenDialog.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>
#include <utility>

namespace {

Rarity RarityOf(const DrawnCharacter& drawn) {
    return Rarity(CharacterParameterGenerator::Property(drawn.id)->character_gasha_category);
}

}

void GachaProduction::Setup(std::int32_t seriesId, const Zephyk::Api::ExecuteGashaResponse& drawn) {
    gashaSeriesId = seriesId;
    response = drawn;
}

Routine GachaProduction::Load() {
    cardTop->alpha = 0;
    skipButton->GetGameObject().SetActive(false);
    sceneObject->Find("touchArea")->SetActive(false); // the film wants to hear of touches on nothing
    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    cards = DrawnCharacter::All();
    for (const DrawnCharacter& drawn : cards) {
        Answer loaded;
        assets->characterDetailedHolder->AddCardAsset(drawn.id, loaded.Hand());
        co_yield loaded;
        if (const auto held = assets->characterDetailedHolder->GetCardAsset(drawn.id);
            held && !Application::Current().GetSound().HasCueSheet(held->voiceCueSheet)) {
            voices.push_back(held->voiceCueSheet);
            co_yield assets->AddCueSheetProc(held->voiceCueSheet, false);
        }
    }
    Rarity best = Rarity::Hero;
    for (const DrawnCharacter& drawn : cards)
        best = std::max(best, RarityOf(drawn));
    Answer built;
    manager->isTutorial = IsTutorial();
    manager->Load(0, best, built.Hand());
    co_yield built;
}

void GachaProduction::DoneStart() {
    SceneBase::DoneStart();
    skipButton->GetGameObject().SetActive(true);
    manager->onEndProduction = Bound(this, [this] {
        StartCoroutine(ShowSkipProc());
        StartCoroutine(PlayingProc());
    });
    manager->PlayProduction();
}

/// A character is there before he arrives, so that he is painted by then.
Routine GachaProduction::PlayingProc() {
    for (std::size_t i = 0; i < cards.size(); i++) {
        const Rarity rarityOfCard = RarityOf(cards[i]);
        cardTop->alpha = 0;
        co_yield card->Show(cards[i].id, AssetHolderRoot::Instance()->characterDetailedHolder);
        if (const Ref<CharDetailsAnimation>& illustration = card->Illustration())
            illustration->ImageCastEnabled(false); // taps lead on
        card->SetLoop(true);
        ShowWords(cards[i]);
        manager->view->camera->SetEnabled(true);
        if (i > 0)
            GeneralRoot::Instance()->SetNextBlock(rarityOfCard == Rarity::Sparking ? 2 : 1);
        co_yield manager->PlayAppearance(rarityOfCard, i == 0);
        co_yield CardProc(cards[i]);
    }
    co_yield ChangeNextScene();
}

Routine GachaProduction::CardProc(DrawnCharacter drawn) {
    constexpr int FLASH = 90, SHINE = 100;
    constexpr Seconds BREATH{0.05f}, BEFORE_TAP{0.6f};
    cardTop->GetGameObject().SetActive(false); // its parts come anew
    cardTop->GetGameObject().SetActive(true);
    cardTop->alpha = 1;
    SoundPlayer& sounds = *GeneralRoot::Instance()->SysSoundPlayer();
    for (const int cue : {FLASH, SHINE})
        sounds.PlaySound(GachaProductionManager::SOUND_BANK_SE, cue + int(RarityOf(drawn)));
    co_yield BREATH;
    manager->view->camera->SetEnabled(false); // it lies behind the card
    card->Speak();
    co_yield BEFORE_TAP;
    newMark->SetActive(drawn.isNew);
    tapButton->SetActive(true);
    auto isTapped = [wasHeld = Utility::IsTouching()]() mutable { // letting go of the vane is no tap
        return Utility::IsTouchRelease() && !std::exchange(wasHeld, false);
    };
    while (!isTapped())
        co_yield NextFrame;
    tapButton->SetActive(false);
    newMark->SetActive(false);
}

void GachaProduction::ShowWords(const DrawnCharacter& drawn) {
    const auto character = CharacterParameterGenerator::Property(drawn.id);
    nameText->SetText(
        NumberedText("MDL_{0:D4}", CharacterParameterGenerator::GetModelId(
                                       CharacterParameterGenerator::GetModelName(character->character_asset_name))));
    rarity->SetWord(CharacterDetailFunction::GetRarityWord(*character));
    constexpr std::array FRAMES{"frame-bronze", "frame-silver", "frame-gold"};
    constexpr std::array LIGHTS{Color{0.93f, 1, 1, 1}, Color{1, 0.93f, 0.72f, 1}, Color{1, 0.9f, 1, 1}};
    frame->sprite = FRAMES[std::size_t(RarityOf(drawn))];
    shine->color = LIGHTS[std::size_t(RarityOf(drawn))];
    boostIconObj->SetActive(RankEventFunction::IsSpecial(drawn.id));
    newMark->SetActive(false);
    tapButton->SetActive(false);
}

void GachaProduction::OnSkip() {
    if (manager->isPlaying())
        return manager->RequestGachaEnd(true);
    StopAllCoroutines();
    StartCoroutine(ChangeNextScene());
}

Routine GachaProduction::ShowSkipProc() {
    constexpr Seconds WAIT{1};
    skipButton->GetGameObject().SetActive(false);
    co_yield WAIT;
    skipButton->GetGameObject().SetActive(true);
}

Routine GachaProduction::ChangeNextScene() {
    constexpr int FAREWELL = 3;
    GeneralRoot::Instance()->SetNextBlock(FAREWELL);
    while (
        !ChangeTo<GachaResult>([id = gashaSeriesId, drawn = response](GachaResult& result) { result.Setup(id, drawn); },
                               GachaResult::TAG, SceneRoot::SceneChangeProductionType::Fade))
        co_yield NextFrame;
}

void GachaProduction::Dispose() {
    card->Clear();
    manager->Dispose();
    AssetHolderRoot::Instance()->characterDetailedHolder->DisposeAll(true);
    for (const std::string& voice : std::exchange(voices, {}))
        CueSheetWrapper::UnregisterCueSheet(voice);
    SceneBase::Dispose();
}
