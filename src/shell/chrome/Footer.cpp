#include "shell/chrome/Footer.hpp"

#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/EventGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/loading/Scenes.hpp"
#include "requests/FriendFunction.hpp"
#include "requests/FriendInvitations.hpp"
#include "rules/events/BuffFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/CanvasOrder.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/chrome/UIMenuMask.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/ClosePile.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/platform/GeneralFunction.hpp"
#include "shell/util/Define.hpp"

#include <algorithm>

namespace {

/// One that never ends is no news.
bool IsBuffActive() {
    using Mode = BuffFunction::GameMode;
    const auto ends = [](std::int32_t id) {
        return !GeneralFunction::IsForEver(
            TimeFunction::GetUnixDateDateTime(event_buff_master::GetData(id)->end_date, true));
    };
    return std::ranges::any_of(std::array{Mode::MainStory, Mode::SubStory, Mode::EventStory, Mode::RatingBattle},
                               [&](Mode mode) { return std::ranges::any_of(BuffFunction::GetBuffIds(mode), ends); });
}

/// The newest invitation.
std::string InvitationText() {
    const std::string sender = FriendFunction::GetName(FriendInvitations::Instance()->List().back().uid);
    return sender.empty() ? Localized("MNU_0008") : Localized("MNU_0012", {sender});
}

}

void Footer::Awake() {
    subView = &Instantiate(menu, GetGameObject());
}

void Footer::Start() {
    UIPanel::Start();
    FromHome();
    const Callback open = Bound(this, [this] { OnPushMenu(); });
    defaultMenuButton.button->AddOnClickEvent(open);
    homeMenuButton.button->AddOnClickEvent(open);
    const Callback openInvitation = Bound(this, [this] { OnPushInvitation(); });
    defaultMenuButton.FriendInvitation->AddOnClickEvent(openInvitation);
    homeMenuButton.FriendInvitation->AddOnClickEvent(openInvitation);
    const Callback close = Bound(this, [this] { OnCloseSubView(); });
    subView->RayButton->AddOnClickEvent(close);
    subView->GetWay(FooterButton::Close).button->AddOnClickEvent(close);
    for (const FooterWay& way : subView->ways)
        if (!way.sceneTag.empty())
            way.button->AddOnClickEvent(Bound(this, [this, &way] { OnPushWay(way); }));
    FriendInvitations::Instance()->changed = Bound(this, [this] { CheckMenuBadge(); });
}

void Footer::ListenToPlayer() {
    Player().notification.changed.Add(Bound(this, [this] { CheckMenuBadge(); }));
}

void Footer::FooterActive(const std::string& value) {
    sceneTag = value;
    SetDisplay(true);
}

void Footer::Dispose(const std::string& disposedTag) {
    if (sceneTag != disposedTag)
        return;
    sceneTag.clear();
    SetFooterViewEvent({}, {});
}

void Footer::ToHome() {
    SetDisplay(true);
    UseButton(homeMenuButton, defaultMenuButton);
}

void Footer::UseButton(FooterMenuButton& used, FooterMenuButton& other) {
    used.button->GetGameObject().SetActive(true);
    other.button->GetGameObject().SetActive(false);
    ShowInvitation();
}

void Footer::CheckMenuBadge() {
    const Mirror::NotificationData& waiting = Player().notification;
    const std::int32_t missions = waiting.GetNotificationStatus().missionCount;
    const std::int32_t friends = waiting.GetNotificationStatus().friendCount;
    const std::int32_t presents = waiting.PresentBadge() + waiting.LimitedPresentBadge();
    subView->SetBadge(FooterButton::Mission, missions);
    subView->SetBadge(FooterButton::Friend, friends);
    subView->SetBadge(FooterButton::PresentBox, presents);
    const bool isMarked = missions > 0 || friends > 0 || presents > 0 || IsBuffActive();
    defaultMenuButton.AttentionIcon->SetActive(isMarked && !isOpenSubView); // it would stick out behind "Close"
    homeMenuButton.AttentionIcon->SetActive(isMarked);
    ShowInvitation();
}

void Footer::ShowInvitation() const {
    const bool isInvited = !FriendInvitations::Instance()->List().empty();
    const auto show = [text = isInvited ? InvitationText() : ""](const ButtonExpansion& button, bool isShown) {
        button.GetGameObject().SetActive(isShown);
        button.GetGameObject().GetInChildren<TextExpansion>(true).front()->SetText(text);
    };
    for (const FooterMenuButton* one : {&defaultMenuButton, &homeMenuButton})
        show(*one->FriendInvitation, isInvited && !isOpenSubView && one->button->GetGameObject().Active());
    show(*subView->GetWay(FooterButton::Invitation).button, isInvited);
}

/// Of the introduction, where somebody leads the new player: nobody would bring him back.
bool Footer::LeadsOut() const {
    const Mirror::Tutorial::State step = Player().tutorialData.state;
    const bool isLed = step >= Mirror::Tutorial::State::Downloaded && step < Mirror::Tutorial::State::FinishedAll;
    return isLed && viewMaskType == ViewMaskType::None;
}

bool Footer::MayOpen() const {
    const SceneRoot& root = *SceneRoot::Instance();
    const Ref<SceneBase> current = root.CurrentScene();
    return !isOpenSubView && !LeadsOut() && current && current->IsSceneEnable() && !root.IsOpenSceneNow() &&
           !root.IsCloseSceneNow();
}

void Footer::OnPushMenu() {
    if (MayOpen())
        StartCoroutine(OpenProc());
}

void Footer::OnPushInvitation() {
    if (MayOpen())
        SceneRoot::Instance()->OpenScene(subView->GetWay(FooterButton::Invitation).sceneTag);
}

Routine Footer::OpenProc() {
    isOpenSubView = true;
    openFooterViewEvent();
    screen = SceneRoot::Instance()->FrontScreen();
    const int order = screen->CanvasOrder();
    GeneralRoot::Instance()->GetFinalCamera()->SetUp(order + CanvasOrder::MENU_PICTURE);
    subView->SetCanvasOrder(order + CanvasOrder::OPEN_MENU);
    subView->SetDisplay(true); // only then buttons can show that they are locked
    UpdateMarks();
    StartCoroutine(subView->InformationAttentionUpdate());
    Answer isCovered;
    GeneralRoot::Instance()->GetFinalCamera()->PlayMenuFadein(true, isCovered.Hand());
    co_yield ShowProc(true);
    co_yield isCovered;
    if (viewMaskType != ViewMaskType::None)
        PointAt(
            *subView->GetWay(viewMaskType == ViewMaskType::Gasha ? FooterButton::Gasha : FooterButton::Party).button);
}

void Footer::UpdateMarks() {
    CheckMenuBadge();
    subView->UpdateDisp();
}

/// The buttons come or go; the picture behind them stays.
Routine Footer::ShowProc(bool isShown) {
    isMoving = true;
    const Finally rested([this] { isMoving = false; });
    const InputHold hold;
    const Ref<AndroidBackButton> backKey = GeneralRoot::Instance()->GetAndroidBackButton();
    if (isShown) {
        backKey->SetGeneralAction(Bound(this, [this] { OnCloseSubView(); }));
        subView->PlayFadeIn();
    } else {
        backKey->DisposeGeneralAction();
        subView->PlayFadeOut();
    }
    while (subView->IsActiveAndEnabled() && subView->GetPanelState() != PanelState::Wait)
        co_yield NextFrame;
}

void Footer::OnCloseSubView() {
    const SceneRoot& root = *SceneRoot::Instance();
    const GeneralRoot& general = *GeneralRoot::Instance();
    const int order = subView->GetGameObject().Get<Canvas>()->order; // what waits below it may wait for the player
    const bool isBusy = isMoving || root.IsCloseSceneNow() || root.IsOpenSceneNow() ||
                        general.GetUILoading()->Display() || general.GetUIRay()->Order() > order ||
                        general.UiTutorial()->IsShow();
    if (isOpenSubView && subView->Display() && !isBusy)
        StartCoroutine(CloseProc());
}

Routine Footer::LeaveProc(Ref<SceneBase> left) {
    if (isOpenSubView && left == screen)
        co_yield CloseProc();
}

Routine Footer::CloseProc() {
    while (isMoving)
        co_yield NextFrame;
    if (!isOpenSubView)
        co_return;
    const InputHold hold;
    Answer isUncovered;
    GeneralRoot::Instance()->GetFinalCamera()->PlayMenuFadeOut(true, isUncovered.Hand());
    if (subView->Display())
        co_yield ShowProc(false);
    co_yield isUncovered;
    isOpenSubView = false;
    CheckMenuBadge();
    closeFooterViewEvent();
}

void Footer::ForceClose() {
    if (!isOpenSubView)
        return;
    StopAllCoroutines();
    GeneralRoot::Instance()->GetAndroidBackButton()->DisposeGeneralAction();
    GeneralRoot::Instance()->GetFinalCamera()->PlayMenuFadeOut(true, {});
    subView->SetDisplay(false);
    subView->SetPanelState(PanelState::Wait);
    isOpenSubView = false;
    CheckMenuBadge();
}

void Footer::OnPushWay(const FooterWay& way) {
    if (&way == &subView->GetWay(FooterButton::ActiveRankEvent)) // which may have an opening
        Leave(Free(&RankEventFunction::ChangeSceneRankEventTop));
    else if (way.sceneTag == Define::homeSceneTag)
        ChangeInstantScene(way.sceneTag);
    else if (!way.isOverMenu)
        Leave(Free([tag = way.sceneTag] { TapTo(tag, {}, Free([] { WayBack::Instance()->BeginHere(); })); }));
    else if (!isMoving)
        StartCoroutine(OpenOverMenu(way.sceneTag));
}

Routine Footer::OpenOverMenu(std::string overTag) {
    const Ref<SceneRoot> root = SceneRoot::Instance();
    co_yield ShowProc(false);
    Answer closed;
    root->OpenScene(overTag, {}, {}, closed.Hand());
    co_yield closed;
    co_yield UntilSettled(); // it may lead on, unless the player stays
    if (!isOpenSubView)
        co_return;
    UpdateMarks();
    co_yield ShowProc(true);
}

void Footer::Leave(Callback change) {
    if (!LeadsOut())
        StartCoroutine(ChangeProc(std::move(change)));
}

void Footer::ChangeInstantScene(const std::string& nextTag) {
    Leave(Free([nextTag] {
        if (CurrentSceneTag() != nextTag) // which may have lain under what was left
            TapTo(nextTag);
    }));
}

Routine Footer::ChangeProc(Callback change) {
    const InputHold hold;
    if (std::exchange(viewMaskType, ViewMaskType::None) != ViewMaskType::None)
        GeneralRoot::Instance()->UiTutorial()->Hide();
    co_yield CloseProc();
    co_yield ClosePile();
    co_yield UntilSettled(); // the menu is gone: what it leads to must come
    if (!PiledScene())       // else the player stays there
        change();
}

void Footer::SetFooterViewEvent(Callback openEvent, Callback closeEvent) {
    openFooterViewEvent = std::move(openEvent);
    closeFooterViewEvent = std::move(closeEvent);
}

void Footer::SetFooterMask(ViewMaskType type) {
    viewMaskType = type;
    PointAt(*(homeMenuButton.button->GetGameObject().Active() ? homeMenuButton : defaultMenuButton).button);
}

void Footer::PointAt(const ButtonExpansion& button) const {
    GeneralRoot::Instance()->UiTutorial()->Show();
    GeneralRoot::Instance()->UiTutorial()->Setting(button.GetTransform());
    GeneralRoot::Instance()->UiTutorial()->UpdateMask(true);
}
