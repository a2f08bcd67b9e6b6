#include "scenes/story/NovirStoryDemo.hpp"

#include "assets/LanguageMasterData.hpp"
#include "assets/NumberedText.hpp"
#include "data/master/CharacterGroup.hpp"

#include <algorithm>

std::vector<ToldScenes::Line> ToldScenes::LinesOf(std::int32_t sceneId) {
    const Asset<ToldScenes> told = Asset<ToldScenes>::Load("told/scenes");
    const auto scene = std::ranges::find(told->scenes, sceneId, &Scene::id);
    return scene == told->scenes.end() ? std::vector<Line>() : scene->lines;
}

void NovirStoryDemo::SetPlayStoryDemo(std::int32_t storyDemoId) {
    lines = ToldScenes::LinesOf(storyDemoId);
    ShowLine();
}

void NovirStoryDemo::ShowLine() {
    const ToldScenes::Line& line = lines.front();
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
