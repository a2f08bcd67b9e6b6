#include "engine/ui/Image.hpp"

#include "engine/Application.hpp"

std::shared_ptr<const Sprite> Image::Picture() const {
    if (pictureName != sprite) {
        pictureName = sprite;
        picture = {};
        if (!sprite.empty())
            Guard("image " + GetGameObject().Name(), [&] { picture = Asset<Sprite>::Load(sprite); });
    }
    return picture.Get();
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
