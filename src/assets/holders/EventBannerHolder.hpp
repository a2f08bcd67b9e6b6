#pragma once

#include "assets/holders/HolderBase.hpp"

/// Holds the pictures of banners, which the server names.
class EventBannerHolder : public HolderBase {
public:
    FIELDS()

    void AddBannerAsset(std::int32_t bannerId, const std::string& bannerResource, Callback onFinish) {
        const std::string name = "ui/texture/creative/" + bannerResource;
        if (const std::string old = Getsprite(bannerId); old != name)
            Dispose(0, bannerId, old); // the server may give a banner another picture
        Load(0, bannerId, SourceOf<Sprite>(name), std::move(onFinish), false);
    }
    /// Its name; empty when it isn't held.
    std::string Getsprite(std::int32_t bannerId) const { return Get<Sprite>(0, bannerId).Name(); }
};
