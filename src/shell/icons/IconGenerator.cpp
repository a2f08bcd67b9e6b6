#include "shell/icons/IconGenerator.hpp"

#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"
#include "shell/framework/OpenScenes.hpp"

ItemIcon& IconGenerator::GetItemIcon(GameObject& parent) {
    ItemIcon& icon = Instantiate(itemIcon, parent);
    icons[CurrentSceneTag()].emplace_back(&icon.GetGameObject());
    return icon;
}

void IconGenerator::Dispose(const std::string& sceneTag) {
    const auto made = icons.extract(sceneTag);
    if (!made)
        return;
    for (const Ref<GameObject>& icon : made.mapped())
        if (icon)
            Application::Current().GetObjects().Destroy(*icon);
}
