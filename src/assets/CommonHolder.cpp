#include "assets/CommonHolder.hpp"

#include "engine/Application.hpp"

namespace {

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
