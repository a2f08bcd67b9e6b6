#include "shell/web/WebViewPopup.hpp"

#include "assets/LanguageMasterData.hpp"
#include "shell/dialogs/OpenDialog.hpp"
#include "shell/platform/Browser.hpp"

void WebParagraph::Show(const HtmlPage::Block& block) {
    constexpr Color LINK{0.094f, 0.482f, 0.502f}, PLAIN{0.169f, 0.129f, 0.22f};
    TextExpansion& shown = block.isHeading ? *heading : *text;
    text->GetGameObject().SetActive(!block.isHeading);
    heading->GetGameObject().SetActive(block.isHeading);
    shown.SetText(block.text);
    shown.color = block.link.empty() ? PLAIN : LINK;
    button->SetEnabled(!block.link.empty());
}

void WebViewPopup::LoadURL(const std::string& url, const std::string& title, Callback success, Callback failed) {
    SettingDirect(title, "");
    StopCoroutine(loading);
    pageAddress = url;
    loading = StartCoroutine(LoadProc(url, std::move(success), std::move(failed)));
}

void WebViewPopup::LoadHTML(const std::string& html, const std::string& title) {
    SettingDirect(title, "");
    StopCoroutine(loading);
    pageAddress = "";
    Show(html);
}

void WebViewPopup::OpenText(const std::string& htmlId, const std::string& titleId) {
    OpenDialog<WebViewPopup>([htmlId, titleId](WebViewPopup& popup) {
        popup.LoadHTML(LanguageMasterData::GetLocalizeText(htmlId), LanguageMasterData::GetLocalizeText(titleId));
    });
}

Routine WebViewPopup::LoadProc(std::string url, Callback success, Callback failed) {
    Show("");
    Loading->SetActive(true);
    const auto download = Browser::IsWebAddress(url) ? http.Get(url) : nullptr;
    while (download && !download->IsDone())
        co_yield NextFrame;
    Loading->SetActive(false);
    const bool isReadable =
        download && download->Error().empty() && download->Body().find("error code:") == std::string::npos;
    if (isReadable)
        Show(download->Body());
    (isReadable ? success : failed)();
}

void WebViewPopup::Show(const std::string& html) {
    Loading->SetActive(false);
    paragraphs.Show(paragraph, HtmlPage::Parse(html).blocks, [this](WebParagraph& row, const HtmlPage::Block& block) {
        row.Show(block);
        row.button->AddOnClickEvent(Bound(this, [this, link = block.link] { OnMessage(link); }));
    });
}

void WebViewPopup::OnMessage(const std::string& message) {
    const std::size_t bar = message.find('|');
    if (bar == message.npos)
        LoadURL(HtmlPage::Follow(message, pageAddress), dialogTitle->text);
    else if (message.find('|', bar + 1) == message.npos)
        Browser::Open(HtmlPage::Follow(message.substr(0, bar), pageAddress));
}
