#pragma once

#include "engine/core/Callback.hpp"
#include "engine/core/Component.hpp"
#include "engine/ui/Sprite.hpp"

/// Holds the pictures that all screens share.
class CommonHolder : public Component {
public:
    enum class AssetTags { CommonPopupBanner = 19 };
    FIELDS()

    /// Loads the picture, unless another one is held. The callback also runs when there is none of this name.
    void AddPopupBannerAsset(const std::string& name, Callback onFinish);
    /// The name of its sprite; empty when it isn't held.
    std::string GetPopupBannerAsset(const std::string& name) const;
    void DisposeHolder(AssetTags tag);

private:
    Asset<Sprite> popupBanner;
};
