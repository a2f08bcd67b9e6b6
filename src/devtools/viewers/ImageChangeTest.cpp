#include "devtools/viewers/ImageChangeTest.hpp"

#include "engine/Application.hpp"
#include "engine/drawing/Texture.hpp"
#include "engine/files/Content.hpp"
#include "engine/format/Format.hpp"
#include "engine/loading/Scenes.hpp"
#include "shell/chrome/GeneralRoot.hpp"

#include <algorithm>

Routine ImageChangeTest::Load() {
    resolutionBefore = GeneralRoot::Instance()->Picture()->graphicResolution;
    resolutionSelect->options.assign(GRAPHIC_RESOLUTION_NAMES.begin(), GRAPHIC_RESOLUTION_NAMES.end());
    resolutionSelect->SetValue(int(resolutionBefore));
    AddPictures(Application::Current().GetAssets());
    AssetBundleManager& manager = *AssetBundleManager::Instance();
    if (const auto catalog = manager.Catalog())
        for (const std::string& name : catalog->GetAllAssetBundlesUnique())
            if (!AssetBundleUtility::IsStreamingAssetBundle(name) && manager.IsCachedAssetBundle(name))
                bundles.push_back(manager.LoadAssetBundle(name));
    for (std::size_t i = 0; i < bundles.size(); i++) {
        while (bundles[i]->KeepWaiting())
            co_yield NextFrame;
        if (bundles[i]->Assets())
            AddPictures(bundles[i]->Assets());
    }
    imageSelect->SetValue(0);
    ImageChange();
}

/// The app brings some along that bundles have, too.
void ImageChangeTest::AddPictures(const std::shared_ptr<AssetSource>& source) {
    constexpr std::string_view FOLDER = "pictures/";
    for (const std::string& path : source->Files().PathsIn(FOLDER)) {
        const std::string name = path.substr(FOLDER.size());
        if (std::ranges::count(imageSelect->options, name) > 0)
            continue;
        pictures.push_back({name, source});
        imageSelect->options.push_back(name);
    }
}

/// In the width that there is, however wide it is itself.
void ImageChangeTest::ImageChange() {
    constexpr float ROOM = 1000;
    constexpr double BYTES_OF_PIXEL = 4, MEGABYTE = 1024 * 1024;
    const auto& [name, source] = pictures.at(std::size_t(imageSelect->Value()));
    const Asset<Texture> picture = source->Load<Texture>(name);
    mainImage->texture = picture.Get();
    const float width = float(picture->Width()), height = float(picture->Height());
    mainImage->GetTransform().sizeDelta = Vector2{width, height} * (ROOM / std::max(width, height));
    mainSizeText->SetText(Format("{0} x {1}: {2:0.0}MB", {picture->Width(), picture->Height(),
                                                          double(width * height) * BYTES_OF_PIXEL / MEGABYTE}));
}

void ImageChangeTest::ResChange() {
    GeneralRoot::Instance()->Picture()->SetGraphicMode(GraphicResolution(resolutionSelect->Value()), true);
}

void ImageChangeTest::Dispose() {
    mainImage->texture = {};
    pictures.clear();
    imageSelect->options.clear();
    bundles.clear();
    AssetBundleManager::Instance()->CleanOnMemoryCache(); // it has opened all of them
    GeneralRoot::Instance()->Picture()->SetGraphicMode(resolutionBefore, true);
    DeveloperScreen::Dispose();
}
