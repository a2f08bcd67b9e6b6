#pragma once

#include "scenes/news/InformationList.hpp"
#include "shell/web/WebView.hpp"

/// A notice in full. Whoever opens it has read it.
class InformationDetail : public SceneBase {
public:
    static constexpr const char* TAG = "InformationDetail";

    Ref<InformationHeader> header;
    Ref<WebView> view;
    Ref<ButtonExpansion> closeButton; // of the list, too
    FIELDS_OF(SceneBase, header, view, closeButton)
    OPERATIONS(OnClose)

    /// Shows a notice of the mirror's news, then each that a link leads to. Tells when the player wants to leave the
    /// news, and for which screen, if for any.
    static Routine ShowProc(std::int32_t id, CallbackOf<std::string> leave);
    /// From anywhere in the game. The news are asked for first.
    static Routine OpenProc(std::int32_t id);

    /// Its links may lead on from the news: the opener learns where to.
    void Setting(const InformationFunction::Notice& notice, CallbackOf<std::string> follow = {});
    using SceneBase::Setting;

    void BeforeLoad(Callback loadEvent) override;
    void OnClose();
    /// What a tapped link asks for: "address|…" opens it in the browser, an address alone here; else it is the number
    /// of another notice, or a screen of the game.
    void LinkEvent(const std::string& message);

private:
    Routine TellClosed();

    CallbackOf<std::string> follow;
};
