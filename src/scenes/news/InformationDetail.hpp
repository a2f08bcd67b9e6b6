#pragma once

#include "scenes/news/InformationList.hpp"
#include "shell/web/WebView.hpp"

/// A notice in full. Whoever opens it has read it.
class InformationDetail : public SceneBase {
public:
    static constexpr const char* TAG = "InformationDetail";

    Ref<InformationHeader> header;
    Ref<WebView> view;
    FIELDS_OF(SceneBase, header, view)

    /// Its links may lead on from the news: the opener reads here where to.
    void Setting(const InformationFunction::Notice& notice, std::shared_ptr<std::string> newLink = {});
    using SceneBase::Setting;

    void BeforeLoad(Callback loadEvent) override;
    /// What a tapped link asks for: "address|…" opens it in the browser, an address alone here; else it is the number
    /// of another notice, or a screen of the game.
    void LinkEvent(const std::string& message);

private:
    std::shared_ptr<std::string> link;
};
