#include "shell/web/WebViewPopup.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/platform/Browser.hpp"

void WebViewPopup::SetUpScene() {
    DialogBase::SetUpScene();
    view->onStart = {};
    view->onLink = Bound(this, [this](const std::string& link) { OnMessage(link); });
}

void WebViewPopup::LoadURL(const std::string& url, const std::string& title, Callback success, Callback failed) {
    SettingDirect(title, "");
    view->LoadURL(url, std::move(success), std::move(failed));
}

void WebViewPopup::LoadHTML(const std::string& html, const std::string& title) {
    SettingDirect(title, "");
    view->LoadHTML(html);
}

void WebViewPopup::OpenText(const std::string& htmlId, const std::string& titleId) {
    OpenDialog<WebViewPopup>(
        [htmlId, titleId](WebViewPopup& popup) { popup.LoadHTML(Localized(htmlId), Localized(titleId)); });
}

void WebViewPopup::OnMessage(const std::string& message) {
    const std::size_t bar = message.find('|');
    if (bar == message.npos && Browser::IsWebAddress(message))
        LoadURL(message, dialogTitle->text);
    else if (bar != message.npos && message.find('|', bar + 1) == message.npos)
        Browser::Open(message.substr(0, bar));
}
