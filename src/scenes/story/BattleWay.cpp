#include "scenes/story/BattleWay.hpp"

#include "rules/story/NvTmpData.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/framework/WayBack.hpp"

#include <set>

void BattleWay::GoTo(const std::string& sceneTag) {
    static const std::set<std::string> STOPS{"StoryList",          "StoryEventList",      "SimpleStoryList",
                                             "StoryDetail",        "CharacterSelect",     "Select6_3",
                                             "CharacterDetailed",  "CharacterLvupScene",  "CharacterSkillLvupScene",
                                             "EquipListAndSale",   "EquipCreate",         "Shop",
                                             "ExchangeShopSelect", "ExchangeShopListAll", "MainDemoPlay"};
    static const std::set<std::string> FIGHT{"BeforeBattleLoad", "BattleResultStory"}; // the latter for a ticket
    if (STOPS.contains(sceneTag))
        return;
    NvTmpData::Instance()->Clear();
    if (!FIGHT.contains(sceneTag))
        SceneRoot::Instance()->ChangeSceneData() = {};
}

bool BattleWay::Return() {
    NvChangeSceneData back = SceneRoot::Instance()->ChangeSceneData();
    if (back.scene_name.empty())
        return false;
    const bool isToCharacter = !back.scene_character_detail.empty();
    if (isToCharacter)
        back.sub_character_id = back.character_id;
    const Claim returning = WayBack::Instance()->Return();
    return ChangeTo(isToCharacter ? back.scene_character_detail : back.scene_name, Free([back] {
                        ActiveScene()->Setting(back);
                        SceneRoot::Instance()->ChangeSceneData() = {};
                    }));
}
