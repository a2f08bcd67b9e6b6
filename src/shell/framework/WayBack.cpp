#include "shell/framework/WayBack.hpp"

#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Define.hpp"

#include <algorithm>
#include <ranges>
#include <tuple>

void WayBack::TapBackTo(const std::string& sceneTag, const std::optional<NvChangeSceneData>& record) {
    std::ignore = ChangeBackTo(sceneTag, record);
}

Routine WayBack::GoBackTo(std::string sceneTag, std::optional<NvChangeSceneData> record) {
    while (!ChangeBackTo(sceneTag, record))
        co_yield NextFrame;
}

bool WayBack::ChangeBackTo(const std::string& sceneTag, const std::optional<NvChangeSceneData>& record) {
    const Ref<WayBack> way = Instance();
    const auto stop = way->Find(sceneTag);
    const Callback setUp = stop == way->stops.end() ? Callback() : stop->setUp;
    const Claim returning = way->Return();
    return ChangeTo(sceneTag, !record ? setUp : Free([setUp, record = *record] {
                        setUp();
                        ActiveScene()->Setting(record);
                    }));
}

std::vector<WayBack::Stop>::iterator WayBack::Find(const std::string& sceneTag) {
    const auto found = std::ranges::find(stops | std::views::reverse, sceneTag, &Stop::sceneTag);
    return found == stops.rend() ? stops.end() : found.base() - 1;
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
    const auto known = Find(scene.SceneTag());
    if (isReturn && known != stops.end()) {
        stops.erase(known + 1, stops.end());
        return;
    }
    const auto wanting = std::ranges::find(stops, SceneRoot::Instance()->ChangeSceneData().Wanted(), &Stop::sceneTag);
    if (isReturn && !stops.empty())
        stops.pop_back();
    else if (known != stops.end() && (wanting == stops.end() || wanting < known))
        stops.erase(known);
    const bool isMenu = scene.sceneType == SceneType::Menu;
    stops.push_back({scene.SceneTag(), isMenu && isPlain ? Free([] {}) : Callback()});
}
