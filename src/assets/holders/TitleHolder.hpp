#pragma once

#include "assets/data/TitleSpriteData.hpp"
#include "assets/holders/DataHolder.hpp"

/// Holds the words on the title's picture. There is only one set of them, 0.
class TitleHolder : public DataHolder<TitleSpriteData> {
    std::string PathOf(std::int32_t) const override { return "general/data/titlespritedata"; }
};
