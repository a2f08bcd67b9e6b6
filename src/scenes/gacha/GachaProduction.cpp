#include "scenes/gacha/GachaProduction.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/data/DetailedData.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "assets/sound/SoundPlayer.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"
#include "graphics/illustration/CharDetailsAnimation.hpp"
#include "scenes/characters/CharacterDetailFunction.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

void GachaProduction::Setup(std::int32_t seriesId, const Zephyk::Api::ExecuteGashaResponse& drawn) {
    gashaSeriesId = seriesId;
    response = drawn;
}

Routine GachaProduction::Load() {
    cardTop->alpha = 0;
    skipButton->GetGameObject().SetActive(false);
    sceneObject->Find("touchArea")->SetActive(false); // the film wants to hear of touches on nothing
    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    const ItemParameter& gains = *UserDataRoot::Instance()->itemParameter;
    const ItemInsAdd* const drawn = gains.GetItemInsAdd(ItemParameter::TAG_GASHA_REWARD);
    const ItemInsResult* const before = gains.GetItemInsResult(ItemParameter::TAG_GASHA_REWARD);
    cards.clear();
    for (const ItemInsAdd::AddCharacter& character :
         drawn ? drawn->addCharacterList : std::vector<ItemInsAdd::AddCharacter>()) {
        const auto known =
            std::ranges::find(before->resultCharacterList, character.id, &ItemInsResult::ResultCharacter::id);
        const auto least = CharacterParameterGenerator::GetMinShardMaster(character.id);
        cards.push_back(
            {.characterId = character.id,
             .rarity = Rarity(CharacterParameterGenerator::Property(character.id)->character_gasha_category),
             .isNew = known != before->resultCharacterList.end() && least && known->oldZpower < least->shard_num &&
                      std::ranges::find(cards, character.id, &Card::characterId) == cards.end()});
    }
    for (const Card& card : cards) {
        Answer loaded;
        assets->characterDetailedHolder->AddCardAsset(card.characterId, loaded.Hand());
        co_yield loaded;
        if (const auto held = assets->characterDetailedHolder->GetCardAsset(card.characterId);
            held && std::ranges::find(voices, held->voiceCueSheet) == voices.end()) {
            voices.push_back(held->voiceCueSheet);
            co_yield assets->AddCueSheetProc(held->voiceCueSheet, false);
        }
    }
    Answer built;
    manager->isTutorial = IsTutorial();
    manager->Load(0, cards.empty() ? Rarity::Hero : std::ranges::max(cards, {}, &Card::rarity).rarity, built.Hand());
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

Routine GachaProduction::PlayingProc() {
    for (std::size_t i = 0; i < cards.size(); i++) {
        Prepare(cards[i]);
        manager->view->camera->SetEnabled(true);
        if (i > 0)
            GeneralRoot::Instance()->SetNextBlock(cards[i].rarity == Rarity::Sparking ? 2 : 1);
        co_yield manager->PlayAppearance(cards[i].rarity);
        co_yield CardProc(cards[i]);
    }
    ChangeNextScene();
}

Routine GachaProduction::CardProc(Card card) {
    constexpr int FLASH = 90, SHINE = 100, GREETING = 0;
    constexpr Seconds BREATH{0.05f}, BEFORE_TAP{0.6f};
    cardTop->GetGameObject().SetActive(false); // its parts come anew
    cardTop->GetGameObject().SetActive(true);
    cardTop->alpha = 1;
    SoundPlayer& sounds = *GeneralRoot::Instance()->SysSoundPlayer();
    for (const int cue : {FLASH, SHINE})
        sounds.PlaySound(GachaProductionManager::SOUND_BANK_SE, cue + int(card.rarity));
    co_yield BREATH;
    manager->view->camera->SetEnabled(false); // it lies behind the card
    if (const auto held = AssetHolderRoot::Instance()->characterDetailedHolder->GetCardAsset(card.characterId))
        GeneralRoot::Instance()->GetSoundPlayer()->PlaySound(held->voiceCueSheet, GREETING, true);
    co_yield BEFORE_TAP;
    newMark->SetActive(card.isNew);
    tapButton->SetActive(true);
    while (!Utility::IsTouchRelease())
        co_yield NextFrame;
    tapButton->SetActive(false);
    newMark->SetActive(false);
}

/// So early that the illustration is painted when the character arrives.
void GachaProduction::Prepare(const Card& card) {
    cardTop->alpha = 0;
    if (charaImage)
        Application::Current().GetObjects().Destroy(charaImage->GetGameObject());
    if (const auto held = AssetHolderRoot::Instance()->characterDetailedHolder->GetCardAsset(card.characterId)) {
        charaImage = &Instantiate(held->Illustration(), *charaParent);
        charaImage->StartLoopAnimation(true);
        charaImage->UpdateHome(false);
        charaImage->UpdateIphoneXScale();
        charaImage->ImageCastEnabled(false); // taps lead on
    }
    const auto character = CharacterParameterGenerator::Property(card.characterId);
    nameText->SetText(
        NumberedText("MDL_{0:D4}", CharacterParameterGenerator::GetModelId(
                                       CharacterParameterGenerator::GetModelName(character->character_asset_name))));
    rarity->SetWord(CharacterDetailFunction::GetRarityWord(*character));
    constexpr std::array FRAMES{"frame-bronze", "frame-silver", "frame-gold"};
    constexpr std::array LIGHTS{Color{0.93f, 1, 1, 1}, Color{1, 0.93f, 0.72f, 1}, Color{1, 0.9f, 1, 1}};
    frame->sprite = FRAMES[std::size_t(card.rarity)];
    shine->color = LIGHTS[std::size_t(card.rarity)];
    newMark->SetActive(false);
    tapButton->SetActive(false);
}

void GachaProduction::OnSkip() {
    if (manager->isPlaying())
        return manager->RequestGachaEnd(true);
    StopAllCoroutines();
    ChangeNextScene();
}

Routine GachaProduction::ShowSkipProc() {
    constexpr Seconds WAIT{1};
    skipButton->GetGameObject().SetActive(false);
    co_yield WAIT;
    skipButton->GetGameObject().SetActive(true);
}

void GachaProduction::ChangeNextScene() {
    constexpr int FAREWELL = 3;
    GeneralRoot::Instance()->SetNextBlock(FAREWELL);
    SceneRoot::Instance()->ChangeInstantScene(nextSceneTag, {}, {}, SceneRoot::SceneChangeProductionType::Fade);
}

void GachaProduction::Dispose() {
    manager->Dispose();
    AssetHolderRoot::Instance()->characterDetailedHolder->DisposeAll(true);
    for (const std::string& voice : std::exchange(voices, {}))
        CueSheetWrapper::UnregisterCueSheet(voice);
    SceneBase::Dispose();
}
