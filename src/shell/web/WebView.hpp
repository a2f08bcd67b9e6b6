#pragma once

#include "engine/core/Rows.hpp"
#include "engine/http/HttpClient.hpp"
#include "shell/web/HtmlPage.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/ScrollRectChecker.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A paragraph of a page. It can be tapped when it links to something; a heading that does is a large button.
class WebParagraph : public Component {
public:
    Ref<ButtonExpansion> button;
    Ref<TextExpansion> text, heading, label; // one of them is shown
    Ref<TextExpansion> dot;                  // before an item of a list, whose lines all begin beside it
    FIELDS(button, text, heading, label, dot)

    void Show(const HtmlPage::Block& block);
    const std::string& Words() const { return shown->text; }

private:
    Ref<TextExpansion> shown;
};

/// Shows a web page in its rectangle: what there is to read, and links that lead further.
class WebView : public Component {
public:
    Ref<ScrollRect> scroll;
    Ref<WebParagraph> paragraph; // the others are copies
    Ref<GameObject> loadingMark;
    FIELDS(scroll, paragraph, loadingMark)

    /// Each address before it is asked for, redirections too. Who has seen enough calls Stop.
    CallbackOf<const std::string&> onStart;
    /// A tapped link, with its whole address. Without it the page behind the link comes here.
    CallbackOf<const std::string&> onLink;

    /// One of the callbacks comes, unless another page does.
    void LoadURL(const std::string& address, Callback success = {}, Callback failed = {});
    void LoadHTML(const std::string& html) { Load(HtmlPage::Parse(html)); }
    void Load(const HtmlPage& page);
    void Stop() { StopCoroutine(loading); }

private:
    Routine LoadProc(std::string address, Callback success, Callback failed);
    void Show(const HtmlPage& page);
    void Follow(const std::string& link);

    HttpClient http;
    std::string pageAddress; // none for a ready text
    Rows<WebParagraph> paragraphs;
    RoutineHandle loading;
};
