#include "scenes/story/NovirStoryDemo.hpp"

#include "assets/LanguageMasterData.hpp"
#include "assets/NumberedText.hpp"
#include "data/master/CharacterGroup.hpp"

void NovirStoryDemo::SetPlayStoryDemo(const StoryDemoScenarioData& scene, const std::string& place) {
    background->sprite = place;
    background->GetGameObject().SetActive(!place.empty());
    lines = scene.lines;
    ShowLine();
}

void NovirStoryDemo::ShowLine() {
    const StoryDemoScenarioData::Line& line = lines.front();
    const auto speaker = character_property_master::GetData(line.who);
    card->sprite = "cards/" + speaker->character_asset_name;
    nameText->SetText(NumberedText("CHA_{0:D4}", speaker->character_group_id));
    dialogText->UpdateLocalize(line.text);
}

void NovirStoryDemo::OnTap() {
    if (lines.size() == 1)
        return SceneCloseAction();
    lines.erase(lines.begin());
    ShowLine();
}
