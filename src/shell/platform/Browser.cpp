#include "shell/platform/Browser.hpp"

#include "data/MasterDataManager.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/core/Log.hpp"
#include "engine/device/Device.hpp"
#include "shell/dialogs/Question.hpp"

bool Browser::IsWebAddress(const std::string& address) {
    return address.starts_with("https://") || address.starts_with("http://");
}

void Browser::Open(const std::string& address) {
    if (IsWebAddress(address))
        Application::Current().GetDevice().browserAddress = address;
    else
        Log("Browser", "no web page: " + address);
}

Routine Browser::TellNotOpened(std::string address) {
    Application::Current().GetDevice().clipboard = std::move(address);
    co_yield Question::Notice(Localized("GEN_0308"));
}

void Browser::OpenPage(const std::string& name) {
    const bool isJapanese = LanguageMasterData::ViewLanguage() == Language::Japanese;
    Open(MasterDataManager::CommonSetting(name + (isJapanese ? "_uri_ja" : "_uri_other")));
}
