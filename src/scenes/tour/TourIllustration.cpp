#include "scenes/tour/TourIllustration.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/sound/SoundPlayer.hpp"
#include "data/master/CharacterGroup.hpp"
#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"
#include "engine/core/Scenes.hpp"
#include "engine/loading/Template.hpp"
#include "graphics/illustration/DetailedData.hpp"
#include "shell/chrome/GeneralRoot.hpp"

#include <algorithm>
#include <vector>

void TourIllustration::SetUpScene() {
    TourPage::SetUpScene();
    GameObject& plate = *said->GetGameObject().Parent();
    plate.SetSiblingIndex(plate.Parent()->Children().size() - 1); // before the illustration
    OnStep(0);
}

void TourIllustration::OnStep(int by) {
    const std::vector<std::string> cast = Application::Current().GetScenes().GetContent().NamesIn("characters");
    const int count = static_cast<int>(cast.size());
    shown = (shown + by + count) % count;
    const std::string& asset = cast[static_cast<std::size_t>(shown)];
    if (illustration)
        Application::Current().GetObjects().Destroy(illustration->GetGameObject());
    const std::shared_ptr<const DetailedData> card = DetailedData::Of(asset);
    illustration = &Instantiate(card->Illustration(), *stage);
    illustration->UpdateIphoneXScale();
    illustration->SetLoopFlag(true);
    const std::string voice = card->voiceCueSheet;
    StartCoroutine(AssetHolderRoot::Instance()->AddCueSheetProc(voice, false));
    illustration->flickInput->AddOnClickEvent(Bound(this, [this, voice] { OnTapped(voice); }));
    const auto& characters = character_property_master::data();
    const auto row = std::ranges::find(characters, asset, &character_property_master::character_asset_name);
    if (row != characters.end())
        Say(row->character_standard_name_id);
}

/// Characters greet whoever taps them. The end of a swipe is a click too, but no tap.
void TourIllustration::OnTapped(const std::string& voice) {
    constexpr int GREETING = 0;
    if (illustration->IsTapImage())
        GeneralRoot::Instance()->GetSoundPlayer()->PlaySound(voice, GREETING, true);
}
