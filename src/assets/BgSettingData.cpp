#include "assets/BgSettingData.hpp"

#include <algorithm>

const std::string* BgSettingData::GetSprite(BackgroundType type) const {
    const auto found = std::ranges::find(ImageList, type, &Main::type);
    return found == ImageList.end() ? nullptr : &found->sprite;
}

const std::string* BgSettingData::GetSubSprite(int id) const {
    const auto found = std::ranges::find(SubBgList, id, &Sub::id);
    return found == SubBgList.end() ? nullptr : &found->sprite;
}
