#include "engine/ui/Image.hpp"

#include "engine/Application.hpp"
#include "engine/assets/AssetSource.hpp"
#include "engine/files/FileQueue.hpp"
#include "engine/loading/Scenes.hpp"

std::shared_ptr<const Sprite> Image::Picture() const {
    if (pictureName != sprite) {
        pictureName = sprite;
        picture = {};
        if (!sprite.empty())
            Guard("image " + GetGameObject().Name(), [&] { picture = Asset<Sprite>::Load(sprite); });
        unpacking = {};
    }
    return picture.Get();
}

bool Image::IsUnpacking() const {
    if (pictureName == sprite || sprite.empty() || !Application::Current().GetScenes().unpacksPicturesFirst)
        return false;
    const std::shared_ptr<AssetSource> assets = Application::Current().GetAssets();
    if (!unpacking || unpacking->sprite != sprite) {
        if (assets->IsLoaded<Sprite>(sprite))
            return false;
        unpacking = std::make_shared<Unpacking>(sprite);
        const auto unpack = [assets, ours = unpacking, name = sprite]() -> FileQueue::Then {
            Asset<Sprite> loaded;
            try {
                loaded = assets->Load<Sprite>(name);
            } catch (const std::exception&) { // Picture will tell of it
            }
            return [ours, loaded] {
                ours->result = loaded;
                ours->isDone = true;
            };
        };
        Application::Current().GetFiles().Do(Sprite::FileOf(sprite), unpack);
    }
    return !unpacking->isDone;
}

void Image::SetNativeSize() {
    if (const auto shown = Picture())
        GetTransform().SetSize(shown->size / shown->pixelsPerUnit);
}

Material::TextureSlot Image::SlotAcross(std::shared_ptr<const Texture> texture) const {
    Material::TextureSlot slot{std::move(texture), {1, 1}, {}};
    if (const auto shown = Picture()) {
        slot.scale = {1 / shown->uv.size.x, 1 / shown->uv.size.y};
        slot.offset = -shown->uv.min * slot.scale;
    }
    return slot;
}
