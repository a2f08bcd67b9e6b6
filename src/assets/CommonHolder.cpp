#include "assets/CommonHolder.hpp"

#include "engine/Application.hpp"

namespace {

std::string SpriteOf(const std::string& bannerName) {
    return "ui/texture/creative/" + bannerName;
}

}

void CommonHolder::AddPopupBannerAsset(const std::string& name, Callback onFinish) {
    if (!popupBanner)
        Guard("popup banner " + name, [&] { popupBanner = Asset<Sprite>::Load(SpriteOf(name)); });
    onFinish();
}

std::string CommonHolder::GetPopupBannerAsset(const std::string& name) const {
    return popupBanner.Name() == SpriteOf(name) ? popupBanner.Name() : "";
}

void CommonHolder::DisposeHolder([[maybe_unused]] AssetTags tag) {
    popupBanner = {};
}
