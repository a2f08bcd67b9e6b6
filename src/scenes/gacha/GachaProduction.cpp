#include "scenes/gacha/GachaProduction.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/data/DetailedData.hpp"
#include "assets/sound/BgmPlayer.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "assets/sound/SoundPlayer.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "engine/Application.hpp"
#include "engine/sound/Sound.hpp"
#include "graphics/illustration/Painting.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "scenes/characters/CharacterDetailFunction.hpp"
#include "scenes/gacha/GachaResult.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/LoadingView.hpp"
#include "shell/chrome/UIFade.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>
#include <utility>

namespace {

Rarity RarityOf(const DrawnCharacter& drawn) {
    return Rarity(CharacterParameterGenerator::Property(drawn.id)->character_gasha_category);
}

/// The cover has the colour of what follows, so that nothing goes dark on the way.
template <class T, class Fill>
bool ChangeUnder(Color cover, Fill fill) {
    GeneralRoot::Instance()->GetUIFade()->SetFadeParam(cover, UIFade::defaultTime);
    return ChangeTo<T>(std::move(fill), T::TAG, SceneChangeProductionType::Fade);
}

}

Routine GachaProduction::FetchProc() {
    const Ref<AssetLoader> loader = AssetHolderRoot::Instance()->loader;
    const std::string music = BgmPlayer::CueSheetOf(BgmState::GachaProduction);
    for (const char* const bundle : {"gacha/production_00", "ui/texture/gasha_hold", "ui/texture/gasha_release"})
        co_yield loader->DownloadAssetBundle(bundle, {}, false);
    for (const std::string& sound :
         {std::string(GachaProductionManager::SOUND_BANK_SE), music, CueSheetWrapper::BankOf(music)})
        co_yield loader->DownloadAssetBundle(AssetLoader::StreamingName(sound), {}, true);
}

Routine GachaProduction::ShowProc(std::int32_t seriesId, Zephyk::Api::ExecuteGashaResponse response, bool isFirstDraw) {
    constexpr Color SKY{0.36f, 0.68f, 0.8f, 1};
    const auto setUp = [=](GachaProduction& film) {
        film.SetTutorial(isFirstDraw);
        film.gashaSeriesId = seriesId;
        film.response = response;
    };
    while (!ChangeUnder<GachaProduction>(SKY, setUp))
        co_yield NextFrame;
}

Routine GachaProduction::Load() {
    cardTop->alpha = 0;
    skipButton->GetGameObject().SetActive(false);
    sceneObject->Find("touchArea")->SetActive(false); // the film wants to hear of touches on nothing
    drawn = DrawnCharacter::All();
    Rarity best = Rarity::Hero;
    for (const DrawnCharacter& one : drawn)
        best = std::max(best, RarityOf(one));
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
    if (!drawn.empty())
        coming = StartCoroutine(ComeProc(0));
    manager->PlayProduction();
}

/// He is fetched and painted while the player looks at the film, or at somebody else.
Routine GachaProduction::ComeProc(std::size_t index) {
    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    const std::int32_t id = drawn[index].id;
    const Ref<CharacterCard> card = CardOf(index);
    co_yield card->ShowQuietly(id, assets->characterDetailedHolder);
    if (const Ref<CharDetailsAnimation>& illustration = card->Illustration())
        illustration->ImageCastEnabled(false); // taps lead on
    card->SetLoop(true);
    if (const auto held = assets->characterDetailedHolder->GetCardAsset(id);
        held && !Application::Current().GetSound().HasCueSheet(held->voiceCueSheet)) {
        voices.push_back(held->voiceCueSheet);
        co_yield card->LoadVoice();
    }
    co_yield Painting(card->GetGameObject(), 2);
}

/// Each card stays until the sky shows the next one coming.
Routine GachaProduction::PlayingProc() {
    co_yield NextFrame; // the film may have ended just now, by a key of an action that still runs
    for (std::size_t i = 0; i < drawn.size(); i++) {
        const Rarity rarityOfCard = RarityOf(drawn[i]);
        {
            const LoadingView view(coming->KeepWaiting());
            SetFrameActive(!coming->KeepWaiting()); // the sign for waiting lies there
            co_yield coming;
        }
        cardTop->alpha = 0;
        manager->view->camera->SetEnabled(true);
        ShowWords(drawn[i]);
        if (i > 0)
            GeneralRoot::Instance()->SetNextBlock(rarityOfCard == Rarity::Sparking ? 2 : 1);
        co_yield manager->PlayAppearance(rarityOfCard, i == 0);
        co_yield CardProc(i);
    }
    co_yield ChangeNextScene();
}

Routine GachaProduction::CardProc(std::size_t index) {
    constexpr int FLASH = 90, SHINE = 100;
    constexpr Seconds BREATH{0.05f}, BEFORE_TAP{0.9f};
    for (const Ref<CharacterCard>& card : cards)
        card->GetGameObject().Get<CanvasGroup>()->alpha = card == CardOf(index) ? 1 : 0;
    for (Animator* const part : cardTop->GetGameObject().GetInChildren<Animator>())
        part->Play("in");
    cardTop->alpha = 1;
    SoundPlayer& sounds = *GeneralRoot::Instance()->SysSoundPlayer();
    for (const int cue : {FLASH, SHINE})
        sounds.PlaySound(GachaProductionManager::SOUND_BANK_SE, cue + int(RarityOf(drawn[index])));
    co_yield BREATH;
    manager->view->camera->SetEnabled(false); // it lies behind the card
    CardOf(index)->Speak();
    co_yield BEFORE_TAP;
    if (index + 1 < drawn.size())
        coming = StartCoroutine(ComeProc(index + 1));
    newMark->SetActive(drawn[index].isNew);
    tapButton->SetActive(true);
    auto isTapped = [wasHeld = Utility::IsTouching()]() mutable { // letting go of the vane is no tap
        return Utility::IsTouchRelease() && !std::exchange(wasHeld, false);
    };
    while (!isTapped())
        co_yield NextFrame;
    CardOf(index)->StopVoice();
    tapButton->SetActive(false);
    newMark->SetActive(false);
}

/// It bears the name.
void GachaProduction::SetFrameActive(bool isActive) {
    frame->GetGameObject().SetActive(isActive);
    rarity->GetGameObject().SetActive(isActive);
}

void GachaProduction::ShowWords(const DrawnCharacter& drawn) {
    const auto character = CharacterParameterGenerator::Property(drawn.id);
    nameText->SetText(CharacterFunction::GetCardName(drawn.id));
    rarity->SetWord(CharacterDetailFunction::GetRarityWord(*character));
    constexpr std::array FRAMES{"frame-bronze", "frame-silver", "frame-gold"};
    constexpr std::array LIGHTS{Color{0.93f, 1, 1, 1}, Color{1, 0.93f, 0.72f, 1}, Color{1, 0.9f, 1, 1}};
    SetFrameActive(true);
    frame->sprite = FRAMES[std::size_t(RarityOf(drawn))];
    shine->color = LIGHTS[std::size_t(RarityOf(drawn))];
    constexpr int SHINES_FROM = 8; // of rarity
    effect->SetActive(character->character_rarity >= SHINES_FROM);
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
    constexpr Color LAGOON{0.07f, 0.38f, 0.42f, 1};
    GeneralRoot::Instance()->SetNextBlock(FAREWELL);
    const auto setUp = [id = gashaSeriesId, given = response](GachaResult& result) { result.Setup(id, given); };
    while (!ChangeUnder<GachaResult>(LAGOON, setUp))
        co_yield NextFrame;
}

void GachaProduction::Dispose() {
    for (const Ref<CharacterCard>& card : cards)
        card->Clear();
    manager->Dispose();
    AssetHolderRoot::Instance()->characterDetailedHolder->DisposeAll(true);
    for (const std::string& voice : std::exchange(voices, {}))
        CueSheetWrapper::UnregisterCueSheet(voice);
    SceneBase::Dispose();
}
