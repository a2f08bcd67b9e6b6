#include "assets/bundles/AssetBundlePlayer.hpp"

#include "engine/drawing/Texture.hpp"

std::shared_ptr<const void> AssetBundlePlayer::UnpackPictures() const {
    const auto pictures = std::make_shared<std::vector<Asset<Texture>>>();
    if (isWritten || !Assets() || Assets()->Files().PathsIn("pictures/").empty())
        return pictures;
    const auto unpack = [source = assets, wanted = std::weak_ptr(pictures)]() -> FileQueue::Then {
        auto unpacked = source->LoadAll<Texture>();
        return [wanted, unpacked = std::move(unpacked)] {
            if (const auto held = wanted.lock())
                *held = unpacked;
        };
    };
    Application::Current().GetFiles().Do("pictures of " + name, unpack);
    return pictures;
}
