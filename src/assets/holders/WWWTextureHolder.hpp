#pragma once

#include "assets/holders/HolderBase.hpp"
#include "engine/ui/RawImage.hpp"

/// Brings pictures from web addresses, each once for as long as the screen that shows them is there.
class WWWTextureHolder : public HolderBase {
public:
    FIELDS()

    /// Shows the picture as soon as it is there. After a few failures the image stays away.
    Routine RequestSprite(std::string url, Ref<RawImage> targetImage);
    void DisposeAll(bool isAssetBundleClear) override;

private:
    struct Picture {
        std::shared_ptr<const Texture> texture;
        RoutineHandle download;
    };

    Routine DownloadProc(std::string url, std::shared_ptr<Picture> picture);

    std::map<std::string, std::shared_ptr<Picture>> poolList; // by address
};
