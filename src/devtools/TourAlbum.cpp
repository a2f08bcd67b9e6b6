#include "devtools/TourAlbum.hpp"

#include "engine/Application.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/format/Format.hpp"
#include "engine/loading/Scenes.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>
#include <cstdio>

TourAlbum::TourAlbum(std::filesystem::path folder) : folder(std::move(folder)) {
    create_directories(this->folder);
}

bool TourAlbum::Add(Application& application) {
    Renderer& renderer = application.GetRenderer();
    renderer.Draw();
    const std::vector<std::uint8_t> pixels = renderer.Picture().ReadPixels();
    constexpr std::ptrdiff_t CHANNELS = 4;
    if (std::equal(pixels.begin() + CHANNELS, pixels.end(), pixels.begin()))
        return false;
    const std::string tag = CurrentSceneTag();
    const std::string path = folder / (Format("{0:D2}", {++pictures}) + "-" + tag + ".png");
    renderer.WritePicture(path);
    std::printf("%s\n", path.c_str());
    std::fflush(stdout);
    const auto& screens = SceneRoot::Instance()->LoadSceneList();
    for (const auto& scene : application.GetScenes().Loaded()) {
        const auto screen = screens.find(scene->Name()); // which may wait unseen until it is needed
        if (screen == screens.end() || (screen->second && screen->second->sceneObject->ActiveInHierarchy()))
            seen.insert(scene->Name());
    }
    seen.insert(tag);
    return true;
}

std::vector<std::string> TourAlbum::Missing(const std::filesystem::path& content) const {
    std::vector<std::string> missing;
    for (const auto& file : std::filesystem::directory_iterator(content / "scenes"))
        if (const std::string name = file.path().stem(); !seen.contains(name))
            missing.push_back(name);
    std::ranges::sort(missing);
    return missing;
}
