#pragma once

#include "assets/holders/HolderBase.hpp"
#include "scenes/startup/TitleSpriteData.hpp"

/// Holds the words on the title's picture.
class TitleHolder : public HolderBase {
public:
    FIELDS()

    void AddLocalizeData(Callback onFinish) {
        Load(0, 0, SourceOf<TitleSpriteData>("general/data/titlespritedata"), std::move(onFinish));
    }
    std::shared_ptr<const TitleSpriteData> GetLocalizeData() const { return Get<TitleSpriteData>(0, 0).Get(); }
};
