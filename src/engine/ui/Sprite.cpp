#include "engine/ui/Sprite.hpp"

#include "engine/assets/AssetSource.hpp"
#include "engine/drawing/Texture.hpp"
#include "engine/records/Records.hpp"

#include <stdexcept>

std::shared_ptr<const Sprite> Sprite::Read(const std::string& name, const std::string& text) {
    auto sprite = std::make_shared<Sprite>(FromJsonText<Sprite>(text));
    if (sprite->size.x <= 0 || sprite->size.y <= 0 || sprite->pixelsPerUnit <= 0)
        throw std::runtime_error("sprite " + name + " has no size");
    if (!sprite->picture.empty())
        sprite->texture = Asset<Texture>::Load(sprite->picture).Get();
    return sprite;
}

Asset<Sprite> Sprite::Named(const std::string& name) {
    return NamedAsset<Sprite>(name);
}
