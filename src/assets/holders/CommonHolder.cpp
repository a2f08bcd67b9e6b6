#include "assets/holders/CommonHolder.hpp"

#include "assets/BgSettingData.hpp"
#include "data/UserDataRoot.hpp"
#include "data/texts/ItemSpriteData.hpp"
#include "engine/loading/Scenes.hpp"
#include "figures/Look.hpp"
#include "protocol/api/ItemCategory.hpp"

#include <algorithm>

using Tag = CommonHolder::AssetTags;

const std::vector<CommonHolder::Entry>& CommonHolder::Entries() {
    using enum master::ItemCategory::Type;
    constexpr bool INITIAL = true, LATER = false;
    static const std::vector<Entry> ENTRIES{
        {Tag::Langage, SourceOf<LanguageData>("languagedata/asset/masterlanguagedata")},
        {Tag::FontData, SourceOf<LocalizeFontData>("font/fontdata")},
        {Tag::LocalizeBattleSpriteData, SourceOf<LocalizeBattleSpriteData>("battle/data/localizebattlespritedata")},
        {Tag::Loading, SourceOf<SpriteData>("general/data/loading")},
        {Tag::MenuIcon, SourceOf<MenuIconData>("ui/icon/menuchara"), INITIAL},
        {Tag::LocalizeSpriteData, SourceOf<LocalizeSpriteData>("general/data/localizespritedata"), INITIAL},
        {Tag::AbilityData, {.path = "character/data/ability"}, INITIAL},
        {Tag::ShardIcon, SourceOf<SpriteData>("ui/icon/item/shard"), INITIAL, SHARD},
        {Tag::EquipIcon, SourceOf<SpriteData>("ui/icon/item/equipment"), INITIAL, EQUIPMENT},
        {Tag::BgSetting, SourceOf<BgSettingData>("general/data/bgsettingdata"), INITIAL},
        {Tag::SkillIcon, SourceOf<SkillIconData>("character/data/skillicon/skillicon"), INITIAL},
        {Tag::EquipStoneIcon, SourceOf<SpriteData>("ui/icon/item/equipstone"), INITIAL, EQUIP_STONE},
        {Tag::ExpItemIcon, SourceOf<SpriteData>("ui/icon/item/experience"), INITIAL, EXP},
        {Tag::StaminaItemIcon, SourceOf<SpriteData>("ui/icon/item/staminarecover"), INITIAL, STAMINA_RECOVER},
        {Tag::GenericMaterialIcon, SourceOf<ItemSpriteData>("ui/icon/item/generic"), INITIAL, GENERIC_MATERIAL},
        {Tag::EventPointIcon, SourceOf<ItemSpriteData>("ui/icon/item/eventpoint"), INITIAL, EVENT_POINT},
        {Tag::GashaTicketIcon, SourceOf<ItemSpriteData>("ui/icon/item/gashaticket"), INITIAL, GASHA_TICKET},
        {Tag::Exchange, SourceOf<ItemSpriteData>("ui/icon/item/exchange"), INITIAL, EXCHANGE},
        {Tag::EventSpecialItemIcon, SourceOf<ItemSpriteData>("ui/icon/item/eventspecialitem"), LATER,
         EVENT_SPECIAL_ITEM}};
    return ENTRIES;
}

const CommonHolder::Source& CommonHolder::SourceOfTag(AssetTags tag, bool hasAssets) {
    const auto found = std::ranges::find(Entries(), tag, &Entry::tag);
    if (found == Entries().end() || (found->source.load != nullptr) != hasAssets)
        throw std::logic_error("nothing shared is loaded so: " + std::to_string(int(tag)));
    return found->source;
}

std::vector<std::string> CommonHolder::NeedInitialPaths() {
    std::vector<std::string> paths;
    for (const Entry& entry : Entries())
        if (entry.isInitial)
            paths.push_back(entry.source.path);
    return paths;
}

std::vector<CommonHolder::AssetTags> CommonHolder::ItemIconTags() {
    std::vector<AssetTags> tags;
    for (const Entry& entry : Entries())
        if (entry.itemCategory != master::ItemCategory::None)
            tags.push_back(entry.tag);
    return tags;
}

void CommonHolder::AddAsset(AssetTags tag, Callback onFinish) {
    Load(int(tag), 0, SourceOfTag(tag, true), std::move(onFinish));
}

void CommonHolder::AddBundle(AssetTags tag, Callback onFinish) {
    Open(SourceOfTag(tag, false).path, std::move(onFinish));
}

void CommonHolder::AddSkillIconsOfApp(Callback onFinish) {
    LoadOfApp<SkillIconData>(int(Tag::SkillIcon), 0, "ui/icon/skill", std::move(onFinish));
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

const CommonHolder::Entry* CommonHolder::FindItemIcons(std::int32_t category) {
    const auto found = std::ranges::find(Entries(), category, &Entry::itemCategory);
    return category == master::ItemCategory::None || found == Entries().end() ? nullptr : &*found;
}

std::shared_ptr<const DataAsset> CommonHolder::GetItemIconAsset(std::int32_t category) const {
    const Entry* const icons = FindItemIcons(category);
    return icons ? Get<DataAsset>(int(icons->tag), 0).Get() : nullptr;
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
