#include "shell/framework/WayBack.hpp"

#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Define.hpp"

#include <algorithm>
#include <ranges>

bool WayBack::GoBackTo(const std::string& sceneTag, const std::optional<NvChangeSceneData>& record) {
    const Ref<WayBack> way = Instance();
    const auto stop = std::ranges::find(way->stops, sceneTag, &Stop::sceneTag);
    const Callback setUp = stop == way->stops.end() ? Callback() : stop->setUp;
    const Claim returning = way->Return();
    return ChangeTo(sceneTag, !record ? setUp : Free([setUp, record = *record] {
                        setUp();
                        ActiveScene()->Setting(record);
                    }));
}

bool WayBack::Knows(const std::string& sceneTag) const {
    return std::ranges::count(stops, sceneTag, &Stop::sceneTag) > 0;
}

std::string WayBack::Behind() const {
    for (const Stop& stop : stops | std::views::reverse | std::views::drop(1))
        if (stop.setUp)
            return stop.sceneTag;
    return Define::homeSceneTag;
}

void WayBack::BeginHere() {
    if (!stops.empty())
        stops.erase(stops.begin(), stops.end() - 1);
}

void WayBack::Leave(const SceneBase& scene) {
    if (const auto* const again = dynamic_cast<const ComesAgain*>(&scene); again && !stops.empty())
        stops.back().setUp = again->Again();
}

void WayBack::Reach(const SceneBase& scene, bool isPlain, bool isReturn) {
    if (scene.SceneTag() == Define::homeSceneTag)
        stops.clear();
    const auto known = std::ranges::find(stops, scene.SceneTag(), &Stop::sceneTag);
    if (isReturn && known != stops.end()) {
        stops.erase(known + 1, stops.end());
        return;
    }
    if (known != stops.end())
        stops.erase(known);
    else if (isReturn && !stops.empty())
        stops.pop_back();
    const bool isMenu = scene.sceneType == SceneType::Menu;
    stops.push_back({scene.SceneTag(), isMenu && isPlain ? Free([] {}) : Callback()});
}
