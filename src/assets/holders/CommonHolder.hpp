#pragma once

#include "assets/CharacterIconData.hpp"
#include "assets/LanguageData.hpp"
#include "assets/LocalizeFontData.hpp"
#include "assets/LocalizeSpriteData.hpp"
#include "assets/holders/HolderBase.hpp"
#include "data/texts/LanguageMasterData.hpp"

struct BgSettingData;

/// Holds the texts, fonts and pictures that all screens share. The start loads them.
class CommonHolder : public HolderBase {
public:
    enum class AssetTags {
        Langage,
        MenuIcon,
        LocalLangage,
        FontData,
        LocalizeSpriteData,
        LocalizeBattleSpriteData,
        AbilityData,
        ShardIcon,
        EquipIcon,
        Loading,
        BgSetting,
        SkillIcon,
        EquipStoneIcon,
        ExpItemIcon,
        StaminaItemIcon,
        GenericMaterialIcon,
        EventPointIcon,
        GashaTicketIcon,
        EventSpecialItemIcon,
        Exchange,
        CommonPopupBanner
    };
    FIELDS()

    /// Bundles that the game can't go on without once it has left the title.
    static std::vector<std::string> NeedInitialPaths();
    /// The tables of all item icons.
    static std::vector<AssetTags> ItemIconTags();

    void AddAsset(AssetTags tag, Callback onFinish);
    /// Only opens the bundle: what lies in it is then found by its name.
    void AddBundle(AssetTags tag, Callback onFinish);
    void DisposeHolder(AssetTags tag);
    /// Fonts stay, since all that is on the screen is written with them.
    void DisposeAll(bool isAssetBundleClear) override;

    // Texts
    /// Those that come with the app, for the time before the others are there.
    Routine AddLocalLanguageProc(Language language);
    /// From now on the downloaded texts count, or again only those of the app.
    void SetLocalizeDataInitialize(bool value);
    /// Absent until it is loaded.
    std::shared_ptr<const LocalizeFontData> GetFontData() const;
    std::shared_ptr<const LocalizeSpriteData> GetLocalizeSpriteData() const;
    std::shared_ptr<const LocalizeBattleSpriteData> GetLocalizeBattleSpriteData() const;

    std::shared_ptr<const BgSettingData> GetBgSetting() const;

    // Pictures. Whoever shows one names it.
    /// The signs of skills, before there is any download.
    void AddSkillIconsOfApp(Callback onFinish);
    /// Behind everything while the player waits. Empty until it is loaded.
    std::string GetLoadingSprite() const;
    /// Loads the banner, unless another one is held.
    void AddPopupBannerAsset(const std::string& name, Callback onFinish);
    /// Empty when it isn't held.
    std::string GetPopupBannerAsset(const std::string& name) const;
    /// Whether a category of items has an icon table of its own.
    static bool HasItemIcons(std::int32_t category) { return FindItemIcons(category); }
    /// That table. Absent for other categories.
    std::shared_ptr<const DataAsset> GetItemIconAsset(std::int32_t category) const;
    /// Of a category whose table has nothing but sprites, such as shards and equipment.
    std::string GetItemIcon(std::int32_t category, std::int32_t id) const;
    /// The head and shoulders of a character.
    std::string GetCharacterIconSprite(std::int32_t id, bool isStray = false) const;
    /// What goes around them. Without pictures until it is loaded.
    CharacterIconSpriteData GetCharacterIconData() const;
    std::string GetAttributePltSprite(std::int32_t attribute) const;
    std::string GetSkillSprite(std::int32_t modelId, CosmoType type, std::int32_t attribute) const;

private:
    struct Entry {
        AssetTags tag;
        Source source;                 // without a class: the bundle is only opened
        bool isInitial = false;        // see NeedInitialPaths
        std::int32_t itemCategory = 0; // whose icons it holds, if any
    };
    static const std::vector<Entry>& Entries();
    static const Source& SourceOfTag(AssetTags tag, bool hasAssets);
    static const Entry* FindItemIcons(std::int32_t category);
};
