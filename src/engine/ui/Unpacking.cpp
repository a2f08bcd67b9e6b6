#include "engine/ui/Unpacking.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/ui/Image.hpp"

#include <algorithm>

bool IsUnpacking(const GameObject& object, bool withHidden) {
    const auto isUnpacking = [](const Image* picture) { return picture->IsUnpacking(); };
    return std::ranges::count_if(object.GetInChildren<Image>(withHidden), isUnpacking) > 0; // each one is asked
}
