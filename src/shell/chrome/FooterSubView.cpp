#include "shell/chrome/FooterSubView.hpp"

#include "data/ItemParameter.hpp"
#include "data/LatestAttentionVersion.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/RankEventGroup.hpp"
#include "data/player/UserData.hpp"
#include "engine/Application.hpp"
#include "engine/loading/Scenes.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "requests/InformationFunction.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

/// Some event was announced before the server told its versions last.
bool IsRankEventKnown() {
    const auto& replies = Player().ApiRequestList();
    const auto told = replies.find(Zephyk::Api::GetVersionRequest::CmdId);
    if (told == replies.end())
        return false;
    const DateTime time = TimeFunction::ReflectShiftTime(TimeFunction::FromUnixTime(told->second));
    return std::ranges::any_of(ranking_event::data(), [time](const ranking_event& event) {
        return StoryFunction::GetDate(event.event_display_begin_date) < time;
    });
}

}

void FooterSubView::UpdateDisp() {
    zenyText->SetText(Utility::NumberText(ItemParameter::GetItemNum(master::ItemCategory::ZENY, 0)));
    for (const FooterWay& way : ways)
        if (!way.sceneTag.empty())
            way.button->ResetAnimation();

    const auto mark = [this](FooterButton button, bool isMarked) { GetWay(button).attention->SetActive(isMarked); };
    mark(FooterButton::Story, StoryFunction::IsShowHomeAttention());
    mark(FooterButton::Online, OnlineFunction::IsShowHomeAttention());
    mark(FooterButton::Gasha, LatestAttentionVersion::IsDispGashaAttention());
    mark(FooterButton::Exchange, LatestAttentionVersion::IsDispTradingAttention());
    mark(FooterButton::Shop, LatestAttentionVersion::IsDispShopAttention());
    mark(FooterButton::Information, InformationFunction::HasUnread());
    const bool isRewarded = RankEventFunction::ExistReceivableReward();
    mark(FooterButton::ActiveRankEvent, isRewarded);
    GetWay(FooterButton::InactiveRankEvent).attention->SetActive(isRewarded); // it leads nowhere, but tells of it
    ShowRankEvent();
}

Routine FooterSubView::InformationAttentionUpdate() {
    co_yield InformationFunction::AttentionUpdate();
    GetWay(FooterButton::Information).attention->SetActive(InformationFunction::HasUnread());
}

void FooterSubView::ShowRankEvent() {
    const bool isShown = IsRankEventKnown();
    const bool isActive = Player().rankEventData.status != std::int32_t(RankEventStatus::Close);
    GetWay(FooterButton::ActiveRankEvent).button->GetGameObject().SetActive(isShown && isActive);
    GetWay(FooterButton::InactiveRankEvent).button->GetGameObject().SetActive(isShown && !isActive);
    GetWay(FooterButton::InactiveRankEvent).button->SetLock();
}
