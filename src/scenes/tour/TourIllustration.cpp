#include "scenes/tour/TourIllustration.hpp"

#include "data/master/CharacterGroup.hpp"
#include "engine/Application.hpp"
#include "engine/loading/Template.hpp"
#include "graphics/illustration/CharDetailsAnimation.hpp"

#include <algorithm>
#include <vector>

void TourIllustration::SetUpScene() {
    TourPage::SetUpScene();
    OnStep(0);
}

void TourIllustration::OnStep(int by) {
    const std::vector<std::string> cast = Application::Current().GetScenes().GetContent().NamesIn("characters");
    const int count = static_cast<int>(cast.size());
    shown = (shown + by + count) % count;
    const std::string& asset = cast[static_cast<std::size_t>(shown)];
    if (illustration)
        Application::Current().GetObjects().Destroy(illustration->GetGameObject());
    illustration = &Instantiate(Template<CharDetailsAnimation>{"illustration_" + asset}, *stage);
    illustration->UpdateIphoneXScale();
    illustration->SetLoopFlag(true);
    const auto& characters = character_property_master::data();
    const auto row = std::ranges::find(characters, asset, &character_property_master::character_asset_name);
    if (row != characters.end())
        Say(row->character_standard_name_id);
}
