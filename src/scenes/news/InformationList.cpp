#include "scenes/news/InformationList.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "requests/MissionManager.hpp"
#include "scenes/news/InformationDetail.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/widgets/ShowPicture.hpp"

#include <algorithm>
#include <array>
#include <span>

void InformationHeader::Show(const InformationFunction::Notice& notice, const std::string& title) {
    ShowPicture(*HeaderImage, InformationFunction::GetIcon(notice.category));
    HeaderText->SetText(InformationFunction::GetInfomationType(notice.category));
    TimeText->SetText(TimeFunction::GetString(notice.startTime));
    Title->SetText(title);
    NewText->SetActive(InformationFunction::IsUnread(notice.id));
}

void InfomationListNode::Show(const InformationFunction::Notice& notice) {
    StopAllCoroutines(); // an earlier notice's picture comes no more
    header->Show(notice, notice.simpleTitle);
    MainText->SetText(notice.simpleText);
    BannerImage->SetEnabled(false);
    const std::string address = InformationFunction::BannerAddress(notice);
    constexpr float MARGIN = 40;
    const float room = GetTransform().LocalRect().size.x - 2 * MARGIN;
    const Vector2 banner = BannerImage->GetTransform().LocalRect().size;
    MainText->GetTransform().SetSize({address.empty() ? room : room - banner.x - MARGIN / 2, banner.y});
    if (!address.empty())
        StartCoroutine(AssetHolderRoot::Instance()->infoTextureHolder->RequestSprite(address, BannerImage));
}

void InformationList::Dispose() {
    AssetHolderRoot::Instance()->infoTextureHolder->DisposeAll(true);
    isMission = true;
    SceneBase::Dispose();
}

Routine InformationList::Load() {
    SetBack();
    co_yield InformationFunction::UpdateProc();
    TabButtonContent->Setup(0);
    OnTabChangeEvent(0);
    if (isMission)
        co_yield MissionManager::Instance()->RequestInfomation();
}

void InformationList::OnTabChangeEvent(int index) {
    shown.clear();
    std::ranges::copy_if(Player().information.List(), std::back_inserter(shown), [index](const Notice& notice) {
        return notice.displayFlg != 0 && (index == 0 || index == TabOf(notice.category));
    });
    mPageIndex = 0;
    UpdateNode();
    sceneNameLocalizeId = TitleOf(index);
    if (GetSceneState() == SceneState::Wait) // else it comes with the screen
        GeneralRoot::Instance()->GetUISceneTitle()->SetLocalizeId(sceneNameLocalizeId, SceneTag());
}

int InformationList::TabOf(std::int32_t category) {
    constexpr std::int32_t EVENT = 2, GASHA = 3, UPDATE = 4, CAMPAIGN = 6;
    return category == EVENT || category == GASHA || category == CAMPAIGN ? 1 : category == UPDATE ? 2 : 0;
}

std::string InformationList::TitleOf(int tab) {
    constexpr std::array TITLES{"GEN_0500", "GEN_0504", "GEN_0501"};
    return TITLES.at(std::size_t(tab));
}

int InformationList::PageMax() const {
    return (int(shown.size()) + pageSize - 1) / pageSize;
}

void InformationList::Turn(int pages) {
    if (mPageIndex + pages < 0 || mPageIndex + pages >= PageMax())
        return;
    mPageIndex += pages;
    UpdateNode();
}

void InformationList::UpdateNode() {
    const int first = mPageIndex * pageSize, end = std::min(first + pageSize, int(shown.size()));
    nodes.Show(NodeContent, std::span(shown).subspan(std::size_t(first), std::size_t(end - first)),
               [this](InfomationListNode& node, const Notice& notice) {
                   node.Show(notice);
                   node.button->AddOnClickEvent(Bound(this, [this, id = notice.id] { Act(ReadProc(id)); }));
               });
    NonListLabel->SetActive(shown.empty());
    PageText->SetText(shown.empty() ? "" : Format("{0}/{1}", {mPageIndex + 1, PageMax()}));
    LeftArrow->GetGameObject().SetActive(mPageIndex > 0);
    RightArrow->GetGameObject().SetActive(mPageIndex + 1 < PageMax());
}

Routine InformationList::ReadProc(std::int32_t id) {
    AnswerOf<std::string> wantedScene;
    co_yield InformationDetail::ShowProc(id, wantedScene.Hand());
    UpdateNode(); // it is read now
    if (wantedScene)
        Leave(*wantedScene);
}

void InformationList::Leave(const std::string& sceneTag) {
    CloseScene(this);
    if (sceneTag.empty())
        return;
    const Callback begin = Free([] { WayBack::Instance()->BeginHere(); }); // as from the menu
    SceneRoot::Instance()->StartCoroutine(GoTo(sceneTag, {}, begin));
}
