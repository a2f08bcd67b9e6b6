/*
 * Lets a character be chosen by asset name and shows the card with its voices. Load fills the
 * choice and runs ShowProc for the first entry; OnCharacter runs it again for later ones. Clear
 * gives up what was shown before, ahead of each new card and in Dispose.
 */
#include "devtools/viewers/CardIllustTest.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/data/DetailedData.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "assets/sound/SoundPlayer.hpp"
#include "data/DataBaseRoot.hpp"
#include "graphics/character/Looks.hpp"
#include "shell/chrome/GeneralRoot.hpp"

Routine CardIllustTest::Load() {
    ShowEffect(false);
    const std::vector<std::string> drawn = Looks()->NamesIn("characters");
    ids.clear();
    characterSelect->options.clear();
    // Takes characters that have a drawing, and each asset name once: if IDs 101 and 102 share a
    // name, the first row wins. Both lists must grow together, because ShowProc finds the ID by
    // the position of the option.
    for (const auto& row : DataBaseRoot::Instance()->MasterData->DebugCharacterProperyList())
        if (std::ranges::count(drawn, row->character_asset_name) > 0 &&
            std::ranges::count(characterSelect->options, row->character_asset_name) == 0) {
            ids.push_back(row->character_id);
            characterSelect->options.push_back(row->character_asset_name);
        }
    characterSelect->SetValue(0);
    co_yield ShowProc();
}

Routine CardIllustTest::ShowProc() {
    Clear();
    if (ids.empty())
        co_return;
    const Ref<CharacterDetailedHolder> cards = AssetHolderRoot::Instance()->characterDetailedHolder;
    const std::int32_t id = ids.at(std::size_t(characterSelect->Value()));
    co_yield card->Show(id, cards);
    card->SetLoop(true);
    // The voice comes before the steps are shown, since CueSteps reads the cues of the sheet at
    // once.
    co_yield card->LoadVoice();
    if (const auto data = cards->GetCardAsset(id))
        voices->Show(data->voiceCueSheet);
}

void CardIllustTest::OnClickVoice(int cueId) {
    GeneralRoot::Instance()->SysSoundPlayer()->PlaySound(voices->Sheet(), cueId, true);
}

void CardIllustTest::ShowEffect(bool isOn) {
    isEffect = isOn;
    effect->SetActive(isOn);
    effectText->SetText(isOn ? "EF : ON" : "EF : OFF");
}

void CardIllustTest::Clear() {
    card->Clear();
    // The name is empty until a first sheet has been shown, and then there is nothing to
    // unregister.
    if (!voices->Sheet().empty())
        CueSheetWrapper::UnregisterCueSheet(voices->Sheet());
    AssetHolderRoot::Instance()->characterDetailedHolder->DisposeAll(true);
}

void CardIllustTest::Dispose() {
    Clear();
    DeveloperScreen::Dispose();
}
