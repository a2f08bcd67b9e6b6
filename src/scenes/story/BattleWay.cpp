#include "scenes/story/BattleWay.hpp"

#include "shell/framework/SceneRoot.hpp"
#include "shell/framework/WayBack.hpp"

bool BattleWay::Return() {
    const NvChangeSceneData back = SceneRoot::Instance()->ChangeSceneData();
    const std::string& sceneTag = back.scene_character_detail.empty() ? back.scene_name : back.scene_character_detail;
    if (!WayBack::Instance()->Knows(sceneTag) || !WayBack::GoBackTo(sceneTag, back))
        return false;
    SceneRoot::Instance()->ChangeSceneData() = {};
    return true;
}
