#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "shell/icons/ItemIcon.hpp"

#include <map>

/// Makes the icons that scenes put into their lists while they are shown. They go when the scene goes, even if its
/// objects are kept for its next visit.
class IconGenerator : public SingletonComponent<IconGenerator> {
public:
    Template<ItemIcon> itemIcon;
    FIELDS(itemIcon)

    ItemIcon& GetItemIcon(GameObject& parent);

    void Dispose(const std::string& sceneTag);

private:
    std::map<std::string, std::vector<Ref<GameObject>>> icons; // by the scene
};
