#include "scenes/story/BattleWay.hpp"

#include "rules/story/NvTmpData.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <set>

void BattleWay::GoTo(const std::string& sceneTag) {
    static const std::set<std::string> STOPS{"StoryList",
                                             "StoryEventList",
                                             "SimpleStoryList",
                                             "StoryDetail",
                                             "CharacterSelect",
                                             "Select6_3",
                                             "CharacterDetailed",
                                             "CharacterLvupScene",
                                             "CharacterSkillLvupScene",
                                             "EquipListAndSale",
                                             "Shop",
                                             "ExchangeShopListAll",
                                             "NovirStoryDemo"};
    if (STOPS.contains(sceneTag))
        return;
    NvTmpData::Instance()->Clear();
    SceneRoot::Instance()->ChangeSceneData() = {};
}
