#include "assets/holders/CommonHolder.hpp"

#include "assets/BgSettingData.hpp"
#include "data/UserDataRoot.hpp"
#include "data/texts/ItemSpriteData.hpp"
#include "engine/loading/Scenes.hpp"
#include "figures/Look.hpp"
#include "protocol/api/ItemCategory.hpp"

namespace {

using Tag = CommonHolder::AssetTags;

const std::map<std::int32_t, Tag>& ItemIconTags() {
    using Category = master::ItemCategory;
    static const std::map<std::int32_t, Tag> TAGS{{Category::SHARD, Tag::ShardIcon},
                                                  {Category::EQUIPMENT, Tag::EquipIcon},
                                                  {Category::EXCHANGE, Tag::Exchange},
                                                  {Category::GASHA_TICKET, Tag::GashaTicketIcon},
                                                  {Category::GENERIC_MATERIAL, Tag::GenericMaterialIcon},
                                                  {Category::EXP, Tag::ExpItemIcon},
                                                  {Category::EQUIP_STONE, Tag::EquipStoneIcon},
                                                  {Category::STAMINA_RECOVER, Tag::StaminaItemIcon},
                                                  {Category::EVENT_POINT, Tag::EventPointIcon},
                                                  {Category::EVENT_SPECIAL_ITEM, Tag::EventSpecialItemIcon}};
    return TAGS;
}

constexpr const char* ABILITY = "character/data/ability";

}

const std::vector<std::string>& CommonHolder::NeedInitialPaths() {
    static const std::vector<std::string> PATHS{"ui/icon/menuchara",
                                                "general/data/localizespritedata",
                                                ABILITY,
                                                "ui/icon/item/shard",
                                                "ui/icon/item/equipment",
                                                "general/data/bgsettingdata",
                                                "character/data/skillicon/skillicon",
                                                "ui/icon/item/equipstone",
                                                "ui/icon/item/experience",
                                                "ui/icon/item/staminarecover",
                                                "ui/icon/item/generic",
                                                "ui/icon/item/eventpoint",
                                                "ui/icon/item/gashaticket",
                                                "ui/icon/item/exchange"};
    return PATHS;
}

void CommonHolder::AddAsset(AssetTags tag, Callback onFinish) {
    static const std::map<Tag, Source> SOURCES{
        {Tag::Langage, SourceOf<LanguageData>("languagedata/asset/masterlanguagedata")},
        {Tag::MenuIcon, SourceOf<MenuIconData>("ui/icon/menuchara")},
        {Tag::FontData, SourceOf<LocalizeFontData>("font/fontdata")},
        {Tag::LocalizeSpriteData, SourceOf<LocalizeSpriteData>("general/data/localizespritedata")},
        {Tag::LocalizeBattleSpriteData, SourceOf<LocalizeBattleSpriteData>("battle/data/localizebattlespritedata")},
        {Tag::ShardIcon, SourceOf<SpriteData>("ui/icon/item/shard")},
        {Tag::EquipIcon, SourceOf<SpriteData>("ui/icon/item/equipment")},
        {Tag::Loading, SourceOf<SpriteData>("general/data/loading")},
        {Tag::BgSetting, SourceOf<BgSettingData>("general/data/bgsettingdata")},
        {Tag::SkillIcon, SourceOf<SkillIconData>("character/data/skillicon/skillicon")},
        {Tag::EquipStoneIcon, SourceOf<SpriteData>("ui/icon/item/equipstone")},
        {Tag::ExpItemIcon, SourceOf<SpriteData>("ui/icon/item/experience")},
        {Tag::StaminaItemIcon, SourceOf<SpriteData>("ui/icon/item/staminarecover")},
        {Tag::GenericMaterialIcon, SourceOf<ItemSpriteData>("ui/icon/item/generic")},
        {Tag::EventPointIcon, SourceOf<ItemSpriteData>("ui/icon/item/eventpoint")},
        {Tag::GashaTicketIcon, SourceOf<ItemSpriteData>("ui/icon/item/gashaticket")},
        {Tag::EventSpecialItemIcon, SourceOf<ItemSpriteData>("ui/icon/item/eventspecialitem")},
        {Tag::Exchange, SourceOf<ItemSpriteData>("ui/icon/item/exchange")}};
    Load(int(tag), 0, SOURCES.at(tag), std::move(onFinish));
}

void CommonHolder::AddBundle(AssetTags tag, Callback onFinish) {
    if (tag != Tag::AbilityData)
        throw std::logic_error("this bundle has assets to load");
    Open(ABILITY, std::move(onFinish));
}

void CommonHolder::DisposeHolder(AssetTags tag) {
    if (tag == Tag::LocalLangage)
        UserDataRoot::Instance()->runState.texts.ofApp.clear();
    Dispose(int(tag));
}

void CommonHolder::DisposeAll(bool isAssetBundleClear) {
    const Asset<LocalizeFontData> font = Get<LocalizeFontData>(int(Tag::FontData), 0);
    HolderBase::DisposeAll(isAssetBundleClear);
    if (font)
        Add(int(Tag::FontData), 0, Asset<DataAsset>(font));
}

Routine CommonHolder::AddLocalLanguageProc(Language language) {
    const Content& content = Application::Current().GetScenes().GetContent();
    for (const char* const beginning : {"TIT", "GEN"})
        UserDataRoot::Instance()->runState.texts.ofApp.merge(
            ReadTexts(content, Languages::Of(language).code, beginning));
    co_return;
}

void CommonHolder::SetLocalizeDataInitialize(bool value) {
    const auto loaded = value ? Get<LanguageData>(int(Tag::Langage), 0).Get() : nullptr;
    UserDataRoot::Instance()->runState.texts.loaded =
        loaded ? std::shared_ptr<const Texts>(loaded, &loaded->texts) : nullptr;
}

std::shared_ptr<const LocalizeFontData> CommonHolder::GetFontData() const {
    return Get<LocalizeFontData>(int(Tag::FontData), 0).Get();
}

std::shared_ptr<const LocalizeSpriteData> CommonHolder::GetLocalizeSpriteData() const {
    return Get<LocalizeSpriteData>(int(Tag::LocalizeSpriteData), 0).Get();
}

std::shared_ptr<const LocalizeBattleSpriteData> CommonHolder::GetLocalizeBattleSpriteData() const {
    return Get<LocalizeBattleSpriteData>(int(Tag::LocalizeBattleSpriteData), 0).Get();
}

std::shared_ptr<const BgSettingData> CommonHolder::GetBgSetting() const {
    return Get<BgSettingData>(int(Tag::BgSetting), 0).Get();
}

std::string CommonHolder::GetLoadingSprite() const {
    const auto pictures = Get<SpriteData>(int(Tag::Loading), 0).Get();
    return pictures && !pictures->list.empty() ? pictures->list.front().sprite : "";
}

void CommonHolder::AddPopupBannerAsset(const std::string& name, Callback onFinish) {
    Load(int(Tag::CommonPopupBanner), 0, SourceOf<Sprite>("ui/texture/creative/" + name), std::move(onFinish));
}

std::string CommonHolder::GetPopupBannerAsset(const std::string& name) const {
    return FindSprite(int(Tag::CommonPopupBanner), name);
}

bool CommonHolder::HasItemIcons(std::int32_t category) {
    return ItemIconTags().contains(category);
}

std::shared_ptr<const DataAsset> CommonHolder::GetItemIconAsset(std::int32_t category) const {
    const auto tag = ItemIconTags().find(category);
    return tag == ItemIconTags().end() ? nullptr : Get<DataAsset>(int(tag->second), 0).Get();
}

std::string CommonHolder::GetItemIcon(std::int32_t category, std::int32_t id) const {
    const auto icons = std::dynamic_pointer_cast<const SpriteData>(GetItemIconAsset(category));
    return icons ? icons->GetSprite(id) : "";
}

std::string CommonHolder::GetCharacterIconSprite(std::int32_t id, bool isStray) const {
    const auto icons = Get<MenuIconData>(int(Tag::MenuIcon), 0).Get();
    const std::string sprite = icons ? icons->GetSprite(id) : "";
    const std::size_t name = sprite.rfind('/') + 1;
    return isStray && !sprite.empty() ? sprite.substr(0, name) + Look::StrayOf(sprite.substr(name)) : sprite;
}

CharacterIconSpriteData CommonHolder::GetCharacterIconData() const {
    const auto icons = Get<MenuIconData>(int(Tag::MenuIcon), 0).Get();
    return icons ? icons->spriteData : CharacterIconSpriteData();
}

std::string CommonHolder::GetAttributePltSprite(std::int32_t attribute) const {
    return GetCharacterIconData().GetAttributeData(attribute).sprite;
}

std::string CommonHolder::GetSkillSprite(std::int32_t modelId, CosmoType type, std::int32_t attribute) const {
    const auto icons = Get<SkillIconData>(int(Tag::SkillIcon), 0).Get();
    return icons ? icons->GetSprite(modelId, type, attribute) : "";
}
