#pragma once

#include "assets/LanguageMasterData.hpp"
#include "assets/LocalizeFontData.hpp"
#include "engine/assets/DataAsset.hpp"
#include "engine/core/Callback.hpp"
#include "engine/core/Component.hpp"
#include "engine/ui/Sprite.hpp"

/// Holds the texts, fonts and pictures that all screens share.
class CommonHolder : public Component {
public:
    enum class AssetTags { FontData = 3, CommonPopupBanner = 19 };
    FIELDS()

    /// Those of one prefix in the language shown, read when they are first asked for.
    LanguageMasterData::Texts& GetTexts(const std::string& prefix);
    /// Of the language shown. Absent when it has none.
    std::shared_ptr<const LocalizeFontData> GetFontData();

    /// Loads the picture, unless another one is held. The callback also runs when there is none of this name.
    void AddPopupBannerAsset(const std::string& name, Callback onFinish);
    /// The name of its sprite; empty when it isn't held.
    std::string GetPopupBannerAsset(const std::string& name) const;
    void DisposeHolder(AssetTags tag);

    /// Whether a category of items has an icon table of its own.
    static bool HasItemIcons(std::int32_t category);
    /// That table, read when it is first asked for. Absent for other categories.
    std::shared_ptr<const DataAsset> GetItemIconAsset(std::int32_t category);

private:
    Language textLanguage = Language::None, fontLanguage = Language::None;
    std::map<std::string, LanguageMasterData::Texts> texts; // by prefix
    Asset<LocalizeFontData> fontData;
    Asset<Sprite> popupBanner;
    std::map<std::int32_t, Asset<DataAsset>> itemIcons; // by category
};
