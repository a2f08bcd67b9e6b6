#include "scenes/home/LoginBonusBoard.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/ItemParameter.hpp"
#include "data/TimeFunction.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/ui/Layout.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"

using namespace Zephyk::Api;

namespace {

std::vector<RewardResult> RewardsOf(const FirstLoginBonusItem& day) {
    return {day.loginBonusItem};
}

std::vector<RewardResult> RewardsOf(const ComebackLoginBonusItem& day) {
    return day.loginBonusItemList;
}

template <class Day>
LoginBonus FromReply(const std::vector<Day>& days, const char* titleId, const char* picture) {
    constexpr std::int16_t TODAY = 1; // earlier days have another
    const std::string title = Localized(titleId);
    LoginBonus bonus{.title = title, .getTitle = title, .picture = picture};
    for (const Day& day : days) {
        const std::vector<RewardResult> rewards = RewardsOf(day);
        const Item item = rewards.empty() ? Item() : rewards.front().item;
        if (day.loginBonusAcquiredKbn == TODAY && bonus.today < 0) {
            bonus.today = int(bonus.days.size());
            bonus.isInPresentBox = ItemInsAdd::AreInPresentBox(rewards);
        }
        bonus.days.push_back({item.categoryId, item.itemId, item.itemCount});
    }
    return bonus;
}

}

LoginBonus LoginBonus::Of(const std::vector<FirstLoginBonusItem>& days) {
    return FromReply(days, "LOG_0502", "login_beginner");
}

LoginBonus LoginBonus::Of(const std::vector<ComebackLoginBonusItem>& days) {
    return FromReply(days, "LOG_0503", "login_comeback");
}

Routine LoginBonus::LoadPicture(std::string name) {
    if (name.empty())
        co_return;
    Answer loaded;
    AssetHolderRoot::Instance()->loginBounsHolder->AddAsset(name, loaded.Hand());
    co_yield loaded;
}

void LoginBonus::ShowPicture(Image& banner) const {
    banner.sprite = picture.empty() ? "" : AssetHolderRoot::Instance()->loginBounsHolder->GetAsset(picture);
    banner.SetEnabled(!banner.sprite.empty());
}

void LoginBonusDailyItem::Setup(int index, const ItemParamData& item, bool isAcquisition) {
    constexpr int WEEK = 7;
    const int day = index + 1;
    dayText->SetText(std::to_string(day));
    specialDay->SetActive(day % WEEK == 0);
    itemIcon->GetGameObject().SetActive(item.count > 0);
    itemIcon->Setup(item.itemType, item.itemId, item.count, false, true);
    getMark->GetGameObject().SetActive(isAcquisition);
}

void LoginBonusDailyItem::PlayGetMarkIn() {
    getMark->GetGameObject().SetActive(true);
    getMark->Play("in");
}

void LoginBonusBoard::Setting(const LoginBonus& newBonus) {
    bonus = newBonus;
    SettingDirect(bonus.title, "");
    SetPlayWindowOpenSe(!bonus.HasToday()); // else the stamp is heard
    periodText->SetText(bonus.period);
    if (banner)
        bonus.ShowPicture(*banner);
    dayChangeText->SetText(Localized("LOG_0800", {TimeFunction::GetTimeStringHHmm(TimeFunction::SPANNING_HOURS, 0)}));
    int index = 0;
    days.Show(dayPrototype, bonus.days, [&](LoginBonusDailyItem& day, const ItemParamData& item) {
        day.Setup(index, item, index < bonus.today);
        index++;
    });
    if (scrollRect)
        ScrollToToday();
}

/// The first rows are seen without it.
void LoginBonusBoard::ScrollToToday() {
    constexpr int COLUMNS = 5, FIRST_BELOW = 25;
    const int lastRow = (int(bonus.days.size()) - 1) / COLUMNS;
    const bool isBelow = bonus.today >= FIRST_BELOW && bonus.HasToday();
    Layout::Rebuild(GetGameObject());
    scrollRect->SetNormalizedPosition(Axis::Vertical, isBelow ? 1 - float(bonus.today / COLUMNS) / float(lastRow) : 1);
}

void LoginBonusBoard::DoneStart() {
    DialogBase::DoneStart();
    if (bonus.HasToday())
        StartCoroutine(StampProc());
}

Routine LoginBonusBoard::StampProc() {
    const InputHold hold; // until the present is named
    const auto today = static_cast<std::size_t>(bonus.today);
    days.All()[today]->PlayGetMarkIn();
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_login_stamp);
    co_yield Seconds{stampSeconds};
    co_yield Question::In<LoginBonusGetDialog>([title = bonus.getTitle, item = bonus.days[today],
                                                isInPresentBox = bonus.isInPresentBox](LoginBonusGetDialog& dialog) {
        dialog.Setting(title, item, isInPresentBox);
    });
}

void LoginBonusGetDialog::Setting(const std::string& title, const ItemParamData& item, bool isInPresentBox) {
    SettingDirect(title, Localized("LOG_0505"));
    dialogText->GetGameObject().SetActive(isInPresentBox);
    nameText->SetText(""); // the tables may not know it yet
    icon->Setup(item);
    nameText->SetText(ItemParameter::GetItemName(item.itemType, item.itemId));
}
