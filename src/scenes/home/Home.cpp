#include "scenes/home/Home.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/LatestAttentionVersion.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/text/ParseNumber.hpp"
#include "graphics/illustration/Painting.hpp"
#include "protocol/messages/shop/PackageMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/InformationFunction.hpp"
#include "rules/characters/NvCharacterTempData.hpp"
#include "rules/events/CampaignFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/events/RankEventTop.hpp"
#include "scenes/home/HomeInfo.hpp"
#include "scenes/story/StoryList.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIMenuMask.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>

void Home::Start() {
    SceneBase::Start();
    for (const Way& way : ways) {
        way.button->GetGameObject().SetName(way.sceneTag); // by which lessons find it
        way.button->SetMoveFrontOnPush(true);
        way.button->AddOnClickEvent(Bound(this, [this, way] { OnWay(way); }));
    }
}

void Home::Setting() {
    isArriving = true;
    SetCheckReturnTitle(false);
}

void Home::SetUpScene() {
    SceneBase::SetUpScene();
    GeneralRoot::Instance()->GetAndroidBackButton()->SetDialogCloseAction(Bound(this, [this] { SceneCloseAction(); }));
}

Routine Home::Load() {
    if (!IsDirectOpen()) {
        co_yield PoolProc();
        co_yield UpdateHomeInfo();
        co_yield ClientRequest::GetLatestAttentionVersion();
        vipObject->SetActive(false);
        using Subscriptions = Zephyk::Api::GetAvailableVipIdListResponse;
        ClientRequest::LookForSubscriptions(
            Bound(this, [this](const Subscriptions& held) { vipObject->SetActive(!held.vipIdList.empty()); }));
    }
    co_yield CharacterProc();
    eventBanner->Setup(Player().notification.EventBannerList()); // its pictures come while the figure is painted
    co_yield Painting(card->GetGameObject(), 2);
    if (card->Illustration())
        StartCoroutine(card->LoadVoice()); // a battle or a film may have taken it along
    Initialize();
    GeneralRoot::Instance()->UIFooter()->ToHome();
    ViewActive(true, false); // all of it comes out of the dark together
}

/// What the menus ask opens at once.
Routine Home::PoolProc() {
    Answer pooled;
    if (SceneRoot::Instance()->IsPoolNow())
        co_return;
    SceneRoot::Instance()->StartAddInitialPoolScene(pooled.Hand());
    co_yield pooled;
}

/// Who is there already stays, and goes on answering the player.
Routine Home::CharacterProc() {
    const std::int32_t leader = NvCharacterTempData::Leader();
    if (characterId == leader && card->Illustration())
        co_return;
    characterId = leader;
    const Ref<CharacterDetailedHolder> holder = AssetHolderRoot::Instance()->homeHolder;
    if (!holder->GetCardAsset(characterId)) // else it is still here from the last visit
        holder->DisposeAll(true);
    co_yield card->Show(characterId, holder);
    const Ref<CharDetailsAnimation>& illustration = card->Illustration();
    if (!illustration)
        co_return;
    Transform& place = illustration->GetTransform();
    place.localScale = charaHomeScale;
    place.anchoredPosition = {charaHomePos.x + charaHomeScale.x * illustration->homeOffsetX,
                              charaHomePos.y + charaHomeScale.y * illustration->homeOffsetY, charaHomePos.z};
    illustration->UpdateHome(true);
    illustration->flickInput->AddOnClickEvent(Bound(this, [this] {
        if (card->Illustration()->IsTapImage()) // the end of a swipe is a click too
            card->Speak();
    }));
}

void Home::Initialize() {
    noticeBeginnerMission->Setting();
    ShowWaiting();
    ShowNotices();
    if (const auto setting = common_setting::GetData("jump_cosmo_event_id"))
        cosmoEventJumpId = TryParseNumber<std::int32_t>(setting->value).value_or(cosmoEventJumpId);
    eventJumpButtonObj->SetActive(cosmoEventJumpId >= 0);
    ShowAnimationLoop();
    StartCoroutine(InfomationAttentionUpdate());
}

/// The news come from a server of their own: nobody waits for it.
Routine Home::InfomationAttentionUpdate() {
    co_yield InformationFunction::AttentionUpdate();
    ShowWaiting();
}

/// Also after a look at what lies over home, which may have completed a mission.
void Home::ShowWaiting() {
    const Mirror::NotificationData& waiting = Player().notification;
    presentBadge->SetNumber(waiting.PresentBadge() + waiting.LimitedPresentBadge());
    missionBadge->SetNumber(waiting.GetNotificationStatus().missionCount);
    informationExclamation->SetActive(InformationFunction::HasUnread());
}

void Home::ShowNotices() {
    const auto event = static_cast<RankEventStatus>(Player().rankEventData.status);
    rankEventObject->SetActive(event != RankEventStatus::Close);
    rankEventNotice->Setup(event == RankEventStatus::Open, false);
    storyEventDisp->Setup(StoryFunction::ExistsDisplayableEvent(),
                          CampaignFunction::ExistsCampaign(CampaignCategory::Story));
    onlineEventDisp->Setup(false, CampaignFunction::ExistsCampaign(CampaignCategory::Online));
    storyExclamation->SetActive(StoryFunction::IsShowHomeAttention());
    rankEventExclamation->SetActive(RankEventFunction::ExistReceivableReward());
    exchangeExclamation->SetActive(LatestAttentionVersion::IsDispTradingAttention());
    gashaExclamation->SetActive(LatestAttentionVersion::IsDispGashaAttention());
}

void Home::ShowAnimationLoop() {
    const bool isLoop = Saves().common.GetScreen().isCardCharaAnimePlay_;
    charaAnimSwitchPicStop->SetActive(isLoop);
    charaAnimSwitchPicPlay->SetActive(!isLoop);
    card->SetLoop(isLoop);
    if (!isLoop && card->Illustration())
        card->Illustration()->StopInAnimation(); // which begins with a flash over the whole screen
}

void Home::SwitchAnimationLoop() {
    Saved::Common& settings = Saves().common;
    settings.UpdateIsCharaAnimPlay(!settings.GetScreen().isCardCharaAnimePlay_);
    ShowAnimationLoop();
}

void Home::OnWay(const Way& way) {
    if (SceneRoot::Instance()->IsOpenSceneNow())
        return;
    if (way.isOver) {
        OpenDialog(way.sceneTag, Bound(this, [this] { ShowWaiting(); }));
        return;
    }
    sceneAnimationOutCommand = way.outCommand;
    if (way.sceneTag == RankEventTop::TAG)
        RankEventFunction::ChangeSceneRankEventTop(); // which may have an opening
    else
        TapTo(way.sceneTag);
}

void Home::ChangeToCosmoEvent() {
    TapTo(StoryList::TagOf(StoryType::Event), BannerTarget::Showing(cosmoEventJumpId));
}

void Home::FadeinStart() {
    GeneralRoot::Instance()->UIFooter()->SetFooterViewEvent({}, Bound(this, [this] { OnMenuClosed(); }));
    SceneBase::FadeinStart();
}

/// Whether the figure moves is an option, too. It only begins anew when that has changed.
void Home::OnMenuClosed() {
    ShowWaiting();
    if (charaAnimSwitchPicStop->Active() != Saves().common.GetScreen().isCardCharaAnimePlay_)
        ShowAnimationLoop();
}

void Home::FadeoutStart() {
    GeneralRoot::Instance()->UIFooter()->FromHome();
    SceneBase::FadeoutStart();
}

Routine Home::TutorialProc() {
    constexpr std::int32_t FIRST_MISSIONS = 7200, GOODBYE = 7201;
    const Ref<UIMenuMask> mask = GeneralRoot::Instance()->UiTutorial();
    const Finally hidden([mask] { mask->Hide(); });
    mask->Show();
    mask->Setting(noticeBeginnerMission->GetTransform());
    mask->UpdateMask(false);
    for (const std::int32_t text : {FIRST_MISSIONS, GOODBYE}) {
        mask->ShowNavi(UIMenuMask::PositionType::Center, text);
        co_yield mask->TapWaitProc();
    }
}

/// The device's back key.
void Home::SceneCloseAction(Callback) {
    if (MayClose() && !GeneralRoot::Instance()->UIFooter()->IsOpenSubView())
        StartCoroutine(ReturnToTitleProc());
}

Routine Home::ReturnToTitleProc() {
    const Question sure = Question::YesNo(Localized("GEN_1102"));
    co_yield sure;
    if (sure.IsYes())
        SceneRoot::Instance()->ForceTitleBack();
}

void Home::Dispose() {
    card->StopVoice();
    for (const Ref<HomeEventNotice>& notice : {storyEventDisp, onlineEventDisp, rankEventNotice})
        notice->Dispose();
    SceneBase::Dispose();
}
