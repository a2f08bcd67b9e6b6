#include "scenes/home/SpecialLoginBonus.hpp"

#include "data/TimeFunction.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "scenes/rewards/ItemGetFlow.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/OpenScenes.hpp"

void SpecialLoginBonus::Show(const LoginBonus& newBonus, const std::string& newItemResultTag) {
    bonus = newBonus;
    itemResultTag = newItemResultTag;
    titleText->SetText(bonus.title);
    messageText->SetText(Localized("HOM_1504", {TimeFunction::GetTimeStringHHmm(TimeFunction::SPANNING_HOURS, 0)}));
    constexpr int FIFTH = 4, SEVENTH = 6; // which bring more
    int index = 0;
    cards.Show(loginBonusItem, bonus.days, [&](LoginBonusDailyItem& card, const ItemParamData& item) {
        card.Setup(index, item, index < bonus.today);
        card.dayText->SetText(Localized("HOM_1503", {index + 1}));
        card.specialDay->SetActive(index == FIFTH || index == SEVENTH);
        index++;
    });
    nextObj->SetActive(false);
    tapObj->GetGameObject().SetActive(false);
}

Routine SpecialLoginBonus::Load() {
    co_yield LoginBonus::LoadPicture(bonus.picture);
    bonus.ShowPicture(*bannerImage);
}

void SpecialLoginBonus::DoneStart() {
    StartCoroutine(GiveProc());
    SceneBase::DoneStart();
}

Routine SpecialLoginBonus::GiveProc() {
    const InputHold hold; // the dialogs lie over it
    if (bonus.HasToday()) {
        const LoginBonusDailyItem& card = *cards.All()[std::size_t(bonus.today)];
        cards.All()[std::size_t(bonus.today)]->PlayGetMarkIn();
        while (card.getMark->AnimatorIsPlaying())
            co_yield NextFrame;
    }
    const auto tomorrow = std::size_t(bonus.today + 1);
    if (tomorrow < bonus.days.size()) {
        nextObj->SetParent(cards.All()[tomorrow]->GetGameObject());
        nextObj->SetActive(true);
    }
    co_yield ItemGetFlow::Show({.itemResultTag = itemResultTag});
    tapObj->GetGameObject().SetActive(true);
    SetBack(Bound(this, [this] { onTap(); }));
}

void SpecialLoginBonus::onTap() {
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_tap_xs);
    CloseScene(this);
}
