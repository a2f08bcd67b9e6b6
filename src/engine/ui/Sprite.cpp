#include "engine/ui/Sprite.hpp"

#include "engine/Application.hpp"
#include "engine/assets/AssetStore.hpp"
#include "engine/core/Scenes.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/records/Records.hpp"

#include <stdexcept>

std::shared_ptr<const Sprite> Sprite::Load(const std::string& name) {
    const Content& content = Application::Current().GetScenes().GetContent();
    auto sprite = std::make_shared<Sprite>(FromJsonText<Sprite>(content.Read("sprites/" + name + ".json")));
    if (sprite->size.x <= 0 || sprite->size.y <= 0 || sprite->pixelsPerUnit <= 0)
        throw std::runtime_error("sprite " + name + " has no size");
    if (!sprite->picture.empty())
        sprite->texture = Application::Current().GetRenderer().Textures().Get(sprite->picture).Get();
    return sprite;
}

Asset<Sprite> Sprite::Named(const std::string& name) {
    return Application::Current().GetSprites().Get(name);
}
