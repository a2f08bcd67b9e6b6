#include "assets/CommonHolder.hpp"

#include "data/ItemCategory.hpp"
#include "engine/Application.hpp"

namespace {

const std::map<std::int32_t, std::string>& ItemIconPaths() {
    using Category = master::ItemCategory;
    static const std::map<std::int32_t, std::string> PATHS{
        {Category::SHARD, "ui/icon/item/shard"},
        {Category::EQUIPMENT, "ui/icon/item/equipment"},
        {Category::EXCHANGE, "ui/icon/item/exchange"},
        {Category::GASHA_TICKET, "ui/icon/item/gashaticket"},
        {Category::GENERIC_MATERIAL, "ui/icon/item/generic"},
        {Category::EXP, "ui/icon/item/experience"},
        {Category::EQUIP_STONE, "ui/icon/item/equipstone"},
        {Category::STAMINA_RECOVER, "ui/icon/item/staminarecover"},
        {Category::EVENT_POINT, "ui/icon/item/eventpoint"},
        {Category::EVENT_SPECIAL_ITEM, "ui/icon/item/eventspecialitem"}};
    return PATHS;
}

std::string SpriteOf(const std::string& bannerName) {
    return "ui/texture/creative/" + bannerName;
}

}

LanguageMasterData::Texts& CommonHolder::GetTexts(const std::string& prefix) {
    const Language shown = LanguageMasterData::ViewLanguage();
    if (std::exchange(textLanguage, shown) != shown)
        texts.clear();
    const auto [found, isNew] = texts.try_emplace(prefix);
    if (isNew)
        found->second = LanguageMasterData::ReadTexts(prefix);
    return found->second;
}

std::shared_ptr<const LocalizeFontData> CommonHolder::GetFontData() {
    const Language shown = LanguageMasterData::ViewLanguage();
    if (std::exchange(fontLanguage, shown) != shown) {
        const std::string name = std::string("font/") + languageISO639Codes[static_cast<std::size_t>(shown)];
        fontData = {};
        Guard("font of the language", [&] { fontData = Asset<LocalizeFontData>::Load(name); });
    }
    return fontData.Get();
}

void CommonHolder::AddPopupBannerAsset(const std::string& name, Callback onFinish) {
    if (!popupBanner)
        Guard("popup banner " + name, [&] { popupBanner = Asset<Sprite>::Load(SpriteOf(name)); });
    onFinish();
}

std::string CommonHolder::GetPopupBannerAsset(const std::string& name) const {
    return popupBanner.Name() == SpriteOf(name) ? popupBanner.Name() : "";
}

void CommonHolder::DisposeHolder(AssetTags tag) {
    if (tag == AssetTags::CommonPopupBanner)
        popupBanner = {};
    else
        fontLanguage = Language::None;
}

bool CommonHolder::HasItemIcons(std::int32_t category) {
    return ItemIconPaths().contains(category);
}

std::shared_ptr<const DataAsset> CommonHolder::GetItemIconAsset(std::int32_t category) {
    const auto path = ItemIconPaths().find(category);
    if (path == ItemIconPaths().end())
        return nullptr;
    const auto [icons, isNew] = itemIcons.try_emplace(category);
    if (isNew)
        Guard("item icons", [&] { icons->second = Asset<DataAsset>::Load(path->second); });
    return icons->second.Get();
}
