#pragma once

#include "engine/assets/DataAsset.hpp"

#include <string>
#include <vector>

enum class BackgroundType { None = -1, Main, StoryTop, StoryMenu };

/// Which picture belongs to which background.
struct BgSettingData : DataAsset {
    struct Main {
        BackgroundType type = BackgroundType::Main;
        std::string sprite;
        FIELDS(type, sprite)
    };
    struct Sub {
        int id = 0;
        std::string sprite;
        FIELDS(id, sprite)
    };

    std::vector<Main> ImageList;
    std::vector<Sub> SubBgList;
    FIELDS(ImageList, SubBgList)

    /// The first that matches; nothing when there is none.
    const std::string* GetSprite(BackgroundType type) const;
    const std::string* GetSubSprite(int id) const;
};
