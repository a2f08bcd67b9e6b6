#pragma once

#include "engine/core/Rows.hpp"
#include "engine/http/HttpClient.hpp"
#include "shell/dialogs/CommonTextDialog.hpp"
#include "shell/web/HtmlPage.hpp"

/// A paragraph of a page. It can be tapped when it links to something.
class WebParagraph : public Component {
public:
    Ref<ButtonExpansion> button;
    Ref<TextExpansion> text, heading; // one of them is shown
    FIELDS(button, text, heading)

    void Show(const HtmlPage::Block& block);
};

/// Shows a web page, or a text with the tags of one, over the game.
class WebViewPopup : public CommonTextScrollDialog {
public:
    static constexpr const char* TAG = "WebViewPopup";

    Ref<WebParagraph> paragraph; // the others are copies
    Ref<GameObject> Loading;
    FIELDS_OF(CommonTextScrollDialog, paragraph, Loading)

    // For its opener. Ready texts; an empty title is left out.
    void LoadURL(const std::string& url, const std::string& title, Callback success = {}, Callback failed = {});
    void LoadHTML(const std::string& html, const std::string& title);

    // The fixed pages of the game
    static void OpenCommercialTransaction() { OpenText("CMN_1002", "CMN_1000"); }
    static void OpenFundSettlement() { OpenText("CMN_1005", "CMN_1003"); }
    static void OpenOnlineCaution() { OpenText("ONL_0015", "ONL_0001"); }
    static void OpenRankEventCaution() { OpenText("RKE_0108", "ONL_0001"); }
    static void OpenCopyright() { OpenText("OTH_0800", "OTH_0202"); }

    /// What a page asks for: "address|…" opens it in the browser, an address alone here.
    void OnMessage(const std::string& message);

private:
    static void OpenText(const std::string& htmlId, const std::string& titleId);
    Routine LoadProc(std::string url, Callback success, Callback failed);
    void Show(const std::string& html);

    HttpClient http;
    std::string pageAddress; // none for a ready text
    Rows<WebParagraph> paragraphs;
    RoutineHandle loading;
};
