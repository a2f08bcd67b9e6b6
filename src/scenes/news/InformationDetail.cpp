#include "scenes/news/InformationDetail.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/text/ParseNumber.hpp"
#include "scenes/news/PublicScreens.hpp"
#include "scenes/story/StoryList.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/chrome/WaitingSign.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/platform/Browser.hpp"

namespace {

/// News open no screen for a player who isn't in the game yet.
bool MayOpen(const std::string& sceneTag) {
    return IsPublicScreen(sceneTag) && UserDataRoot::Instance()->runState.isCommonAssetsReady;
}

/// Ways that are closed are no links. Of those that stand alone nothing is left.
HtmlPage PageOf(const InformationFunction::Notice& notice) {
    HtmlPage page = HtmlPage::Parse(notice.detailText);
    const auto isClosed = [](const auto& block) { return IsPublicScreen(block.link) && !MayOpen(block.link); };
    std::erase_if(page.blocks, [&](const auto& block) { return block.isAllLink && isClosed(block); });
    for (HtmlPage::Block& block : page.blocks)
        if (isClosed(block))
            block.link = "";
    return page;
}

/// The list of an event would be empty before and after it.
bool IsClosed(const std::string& sceneTag) {
    const auto event = story_top::GetData(StoryTopId::Event);
    return sceneTag == StoryList::TagOf(StoryType::Event) && !(event && StoryFunction::IsDisplayableTop(*event));
}

}

Routine InformationDetail::ShowProc(std::int32_t id, CallbackOf<std::string> leave) {
    const bool isInList = CurrentSceneTag() == InformationList::TAG;
    std::string link = std::to_string(id);
    while (const auto* const found = InformationFunction::Find(TryParseNumber<std::int32_t>(link).value_or(-1))) {
        AnswerOf<std::string> followed;
        co_yield Question::In<InformationDetail>([=, notice = *found, follow = followed.Hand()](auto& detail) {
            detail.Setting(notice, follow);
            detail.closeButton->GetGameObject().SetActive(isInList); // elsewhere the back button does the same
        });
        if (!followed)
            co_return;
        link = *followed;
    }
    if (link.empty() || Application::Current().GetScenes().HasFile(link))
        leave(link);
}

Routine InformationDetail::OpenProc(std::int32_t id) {
    {
        const InputHold hold;
        const WaitingSign sign(CurrentScene());
        co_yield InformationFunction::UpdateProc();
    }
    if (!InformationFunction::Find(id))
        co_yield Question::Notice(Localized("GEN_0507"));
    AnswerOf<std::string> wantedScene;
    co_yield ShowProc(id, wantedScene.Hand());
    if (wantedScene)
        co_yield GoTo(*wantedScene);
}

void InformationDetail::Setting(const InformationFunction::Notice& notice, CallbackOf<std::string> newFollow) {
    sceneNameLocalizeId = InformationList::TitleOf(InformationList::TabOf(notice.category));
    follow = std::move(newFollow);
    header->Show(notice, notice.detailTitle);
    view->Load(PageOf(notice));
    if (InformationFunction::IsUnread(notice.id))
        Saves().information.AddReadId(notice.id);
}

void InformationDetail::BeforeLoad(Callback loadEvent) {
    SetBack();
    view->onLink = Bound(this, [this](const std::string& message) { LinkEvent(message); });
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void InformationDetail::OnClose() {
    follow("");
    CloseScene(this);
}

void InformationDetail::LinkEvent(const std::string& message) {
    const std::size_t bar = message.find('|');
    if (bar != message.npos) {
        if (message.find('|', bar + 1) == message.npos)
            Browser::Open(message.substr(0, bar));
    } else if (Browser::IsWebAddress(message)) {
        view->LoadURL(message);
    } else if (MayOpen(message) && IsClosed(message)) {
        Act(TellClosed());
    } else if (follow && (TryParseNumber<std::int32_t>(message) || MayOpen(message))) {
        follow(message);
        CloseScene(this);
    }
}

Routine InformationDetail::TellClosed() {
    co_yield Question::Notice(Localized("STR_0112"));
}
