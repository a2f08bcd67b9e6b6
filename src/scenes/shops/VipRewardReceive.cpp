#include "scenes/shops/VipRewardReceive.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/ItemParameter.hpp"
#include "data/TimeFunction.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/core/Restart.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/rewards/ItemGetFlow.hpp"
#include "scenes/shops/Shop.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/WayBack.hpp"

#include <algorithm>

using namespace Zephyk::Api;

namespace {

std::string NameOf(std::int32_t vipId) {
    return NumberedText("SIN_{0:D4}", vipId);
}

}

Routine VipRewardReceive::Load() {
    subscriptions.clear();
    AnswerOf<GetAvailableVipIdListResponse> held;
    co_yield ClientRequest::GetAvailableVipIdList(held.Hand());
    for (const std::int32_t id : held ? held->vipIdList : std::vector<std::int32_t>()) {
        AnswerOf<GetVipRewardInfoResponse> info;
        co_yield ClientRequest::GetVipRewardInfo({.vipId = id}, info.Hand());
        Answer loaded;
        if (const auto row = vip_master::GetData(id))
            AssetHolderRoot::Instance()->vipHolder->AddAsset(row->icon_asset_name, loaded.Hand());
        co_yield loaded;
        if (info && info->vipReceiveCount < info->vipMaxCount)
            subscriptions.push_back({id, *info});
    }
    selectIndex = std::min(selectIndex, std::max<std::size_t>(subscriptions.size(), 1) - 1);
    if (!subscriptions.empty())
        Setup();
}

bool VipRewardReceive::IsReceivable(const Subscription& subscription) {
    const std::int64_t next = subscription.info.nextVipRewardDate;
    return next < 0 || TimeFunction::FromUnixTime(next) <= TimeFunction::NowDateTime();
}

void VipRewardReceive::DoneStart() {
    SceneBase::DoneStart();
    SetBack(Free([] { WayBack::TapBackTo(Shop::TAG); })); // from there he doesn't come back here
    if (subscriptions.empty())
        StartCoroutine(WayBack::GoBackTo(Shop::TAG));
}

void VipRewardReceive::Setup() {
    const auto& [vipId, info] = subscriptions.at(selectIndex);
    const auto row = vip_master::GetData(vipId);
    VipImage->sprite = row ? AssetHolderRoot::Instance()->vipHolder->GetAsset(row->icon_asset_name) : "";
    nameText->SetText(NameOf(vipId));
    endDateText->SetText(Localized("SHP_6006", {TimeFunction::GetString(info.vipEndDate)}));
    InfoText->SetText(Localized("SHP_6002", {std::int64_t(info.vipReceiveCount) + 1, info.vipMaxCount}));
    for (const Ref<ButtonExpansion>& arrow : {leftButtonObject, rightButtonObject})
        arrow->GetGameObject().SetActive(subscriptions.size() > 1);
    Restart(*this, limitTime, LimitTimeProc(info.nextVipRewardDate));
}

Routine VipRewardReceive::LimitTimeProc(std::int64_t nextDate) {
    constexpr Seconds SECOND{1};
    const DateTime next = TimeFunction::FromUnixTime(std::max<std::int64_t>(nextDate, 0));
    const auto show = [this](bool isThere) {
        buttonObject->GetGameObject().SetActive(isThere);
        receiveDateText->GetGameObject().SetActive(!isThere);
    };
    for (TimeSpan left = next - TimeFunction::NowDateTime(); left.ticks > 0;
         left = next - TimeFunction::NowDateTime()) {
        show(false);
        const std::int64_t seconds = left.ticks % TimeSpan::MINUTE * 60 / TimeSpan::MINUTE;
        receiveDateText->SetText(Localized(
            "SHP_6005", {Format("{0:D2}:{1:D2}:{2:D2}", {left.ticks / TimeSpan::HOUR, left.Minutes(), seconds})}));
        co_yield SECOND;
    }
    show(true);
}

void VipRewardReceive::Turn(int count) {
    if (subscriptions.empty())
        return; // the last one has just been delivered
    selectIndex = (selectIndex + subscriptions.size() + std::size_t(count)) % subscriptions.size();
    Setup();
}

void VipRewardReceive::OnButtonPressed() {
    Act(ReceiveProc(subscriptions.at(selectIndex)));
}

/// One that another device has taken, or whose reply was lost, isn't there any more: the next one is shown.
Routine VipRewardReceive::ReceiveProc(Subscription taken) {
    const InputHold hold;
    AnswerOf<GiveVipRewardResponse> given;
    co_yield ClientRequest::GiveVipReward(
        {.vipId = taken.vipId}, given.Hand(), Free([](const GiveVipRewardResponse& refusal) {
            return TellPlayerIf(refusal.resultStatus != StatusCode::ERROR_VIP_REWARD_NOTRECEIVABLE);
        }));
    if (given)
        co_yield ItemGetFlow::Show({.itemResultTag = ItemParameter::TAG_VIP_REWARD});
    else
        co_yield ClientRequest::GetBalance(); // he may have got its stones without a word
    const bool isLast = given && taken.info.vipReceiveCount >= taken.info.vipMaxCount - 1;
    if (isLast)
        co_yield Question::Notice(Localized("SHP_6009"));
    co_yield Load();
    const auto waiting = std::ranges::find_if(subscriptions, &VipRewardReceive::IsReceivable);
    if (subscriptions.empty() || (isLast && waiting == subscriptions.end())) {
        co_yield WayBack::GoBackTo(Shop::TAG);
    } else if (isLast) {
        selectIndex = std::size_t(waiting - subscriptions.begin());
        Setup();
    }
}

void VipRewardReceive::OnDetailButtonPressed() {
    OpenDialog<VipRewardCheckDialog>(
        [id = subscriptions.at(selectIndex).vipId](VipRewardCheckDialog& dialog) { dialog.Setting(id); });
}

void VipRewardCheckDialog::Setting(std::int32_t vipId) {
    std::vector<ItemParamData> items;
    const auto subscription = vip_master::GetData(vipId);
    if (const auto rewards = subscription ? vip_reward::GetData(subscription->vip_reward_table_id) : nullptr)
        for (const vip_reward::Table& reward : rewards->table)
            items.push_back({reward.item_type, reward.item_id, reward.item_num});
    Setup({NameOf(vipId), Localized("SHP_6007"), std::move(items)});
}
