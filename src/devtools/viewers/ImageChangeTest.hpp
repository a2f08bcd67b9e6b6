#pragma once

#include "assets/bundles/AssetBundleManager.hpp"
#include "devtools/DeveloperScreen.hpp"
#include "shell/chrome/PictureSettings.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Every picture file of the app and of the bundles on the device, with what it takes in memory, in each resolution
/// that the game can be drawn in.
class ImageChangeTest : public DeveloperScreen {
public:
    static constexpr const char* TAG = "ImageChangeTest";

    Ref<RawImage> mainImage;
    Ref<TextExpansion> mainSizeText;
    Ref<Dropdown> imageSelect, resolutionSelect;
    FIELDS_OF(DeveloperScreen, mainImage, mainSizeText, imageSelect, resolutionSelect)
    OPERATIONS(ImageChange, ResChange)

    Routine Load() override;
    void Dispose() override;

    void ImageChange();
    void ResChange();

private:
    struct Picture {
        std::string name;
        std::shared_ptr<AssetSource> source;
    };

    void AddPictures(const std::shared_ptr<AssetSource>& source);

    std::vector<AssetBundleManager::Handle> bundles; // stay open meanwhile
    std::vector<Picture> pictures;                   // by option
    GraphicResolution resolutionBefore{};
};
