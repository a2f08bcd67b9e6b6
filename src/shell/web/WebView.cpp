#include "shell/web/WebView.hpp"

#include "data/texts/Inks.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "shell/platform/Browser.hpp"

void WebParagraph::Show(const HtmlPage::Block& block) {
    const bool isLink = !block.link.empty(), isLarge = isLink && block.isHeading;
    shown = isLarge ? label : block.isHeading ? heading : text;
    for (const Ref<TextExpansion>& one : {text, heading, label})
        one->GetGameObject().SetActive(one == shown);
    shown->SetText(block.text);
    dot->GetGameObject().SetActive(block.isItem);
    constexpr float GAP = 4, EDGE = 28; // a button's lower edge is thick
    Edges& around = GetGameObject().Get<VerticalLayoutGroup>()->padding;
    around.left = block.isItem ? dot->GetTransform().Size().x : 0;
    around.bottom = isLarge ? EDGE : GAP;
    shown->color = isLink && !isLarge ? Inks::LAGOON : Inks::INK;
    button->SetEnabled(isLink);
    GetGameObject().Get<Image>()->color.a = isLarge ? 1 : 0;
}

void WebView::LoadURL(const std::string& address, Callback success, Callback failed) {
    Stop();
    loading = StartCoroutine(LoadProc(address, std::move(success), std::move(failed)));
}

void WebView::Load(const HtmlPage& page) {
    Stop();
    pageAddress = "";
    Show(page);
}

Routine WebView::LoadProc(std::string address, Callback success, Callback failed) {
    constexpr int MOST_PLACES = 10;
    constexpr std::size_t LARGEST_PAGE = 1'000'000; // in bytes
    Show({});
    loadingMark->SetActive(true);
    std::shared_ptr<const HttpDownload> page;
    for (int places = 0; places < MOST_PLACES && Browser::IsWebAddress(address); places++) {
        onStart(address);
        co_yield NextFrame; // where Stop has its effect
        page = http.Get(address, LARGEST_PAGE, false);
        while (!page->IsDone())
            co_yield NextFrame;
        const auto next = page->Headers().find("LOCATION");
        if (next == page->Headers().end())
            break;
        address = HtmlPage::Follow(next->second, address);
        page.reset();
    }
    loadingMark->SetActive(false);
    const bool isReadable = page && page->Error().empty() && page->Body().find("error code:") == std::string::npos;
    pageAddress = address;
    Show(HtmlPage::Parse(isReadable ? page->Body() : "<p>" + Localized("MNU_0010") + "</p>"));
    (isReadable ? success : failed)();
}

void WebView::Show(const HtmlPage& page) {
    loadingMark->SetActive(false);
    paragraphs.Show(paragraph, page.blocks, [this](WebParagraph& row, const HtmlPage::Block& block) {
        row.Show(block);
        row.button->AddOnClickEvent(Bound(this, [this, link = block.link] { Follow(link); }));
    });
}

void WebView::Follow(const std::string& link) {
    const std::string address = HtmlPage::Follow(link, pageAddress);
    if (onLink)
        onLink(address);
    else
        LoadURL(address);
}
