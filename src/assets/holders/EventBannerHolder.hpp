#pragma once

#include "assets/holders/HolderBase.hpp"

/// Holds the pictures of banners, which the server names.
class EventBannerHolder : public HolderBase {
public:
    FIELDS()

    void AddBannerAsset(std::int32_t bannerId, const std::string& bannerResource, Callback onFinish) {
        Load(0, bannerId, SourceOf<Sprite>("ui/texture/creative/" + bannerResource), std::move(onFinish), false);
    }
    /// Its name; empty when it isn't held.
    std::string Getsprite(std::int32_t bannerId) const { return Get<Sprite>(0, bannerId).Name(); }
};
