#include "scenes/tour/TourIllustration.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/data/DetailedData.hpp"
#include "assets/sound/SoundPlayer.hpp"
#include "data/master/CharacterGroup.hpp"
#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"
#include "engine/loading/Template.hpp"
#include "graphics/character/Looks.hpp"
#include "shell/chrome/GeneralRoot.hpp"

#include <algorithm>

void TourIllustration::SetUpScene() {
    TourPage::SetUpScene();
    GameObject& plate = *said->GetGameObject().Parent();
    plate.SetSiblingIndex(plate.Parent()->Children().size() - 1); // before the illustration
    OnStep(0);
}

void TourIllustration::OnStep(int by) {
    const std::vector<std::string> cast = Looks()->NamesIn("characters");
    const int count = static_cast<int>(cast.size());
    shown = (shown + by + count) % count;
    const MasterRows<character_property_master> characters = character_property_master::data();
    const auto character =
        std::ranges::find(characters, cast[std::size_t(shown)], &character_property_master::character_asset_name);
    if (character == characters.end())
        return;
    const Ref<CharacterDetailedHolder> cards = AssetHolderRoot::Instance()->characterDetailedHolder;
    cards->AddCardAsset(character->character_id, Bound(this, [this, cards, id = character->character_id] {
                            if (const auto card = cards->GetCardAsset(id))
                                Show(*card);
                        }));
    Say(character->character_standard_name_id);
}

void TourIllustration::Show(const DetailedData& card) {
    if (illustration)
        Application::Current().GetObjects().Destroy(illustration->GetGameObject());
    illustration = &Instantiate(card.Illustration(), *stage);
    illustration->UpdateIphoneXScale();
    illustration->SetLoopFlag(true);
    const std::string voice = card.voiceCueSheet;
    StartCoroutine(AssetHolderRoot::Instance()->AddCueSheetProc(voice, false));
    illustration->flickInput->AddOnClickEvent(Bound(this, [this, voice] { OnTapped(voice); }));
}

/// Characters greet whoever taps them. The end of a swipe is a click too, but no tap.
void TourIllustration::OnTapped(const std::string& voice) {
    constexpr int GREETING = 0;
    if (illustration->IsTapImage())
        GeneralRoot::Instance()->GetSoundPlayer()->PlaySound(voice, GREETING, true);
}
