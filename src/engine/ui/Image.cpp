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
