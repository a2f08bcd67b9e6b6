#include "shell/chrome/Header.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/CommonGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "rules/story/StoryFunction.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"

#include <algorithm>

void LifeView::UpdateNowStamina() {
    StopAllCoroutines();
    if (GetGameObject().ActiveInHierarchy())
        StartCoroutine(CountDown());
}

Routine LifeView::CountDown() {
    constexpr Seconds WAIT_TIME{1};
    bool isFull = false;
    while (!isFull) {
        const Mirror::Common::Stamina& stamina = Player().common.stamina;
        const TimeSpan span = stamina.GetNextStaminaSpan();
        const std::int32_t current = stamina.GetCurrentStaminaValue();
        maxStaminaText->SetText(std::to_string(stamina.staminaMax));
        restStaminaText->SetText(std::to_string(current));
        lifeLimitText->SetText(Format("{0:00}:{1:00}", {span.Minutes(), span.Seconds()}));
        gauge->fillAmount = float(current) / float(std::max(stamina.staminaMax, 1));
        isFull = current >= stamina.staminaMax;
        co_yield WAIT_TIME;
    }
}

void LifeView::OpenLife() {
    const Ref<SceneBase> shown = CurrentScene();
    if (!shown || !shown->MayClose())
        return; // something opens already, such as what a second finger has asked for
    const Mirror::Common::Stamina& stamina = Player().common.stamina;
    if (stamina.GetCurrentStaminaValue() >= stamina.staminaMax)
        OpenDialog<CommonDialog>([](CommonDialog& dialog) { dialog.SetupNotice(Localized("CMN_0212")); }, {},
                                 CommonDialog::ERROR_TAG);
    else
        StoryFunction::RecoverStamina({});
}

void Header::SetDisplay(bool value) {
    canvasGroup->alpha = value ? 1 : 0;
    canvasGroup->blocksRaycasts = value;
}

void Header::ListenToPlayer() {
    UserData& player = Player();
    player.item.changed.Add(Bound(this, [this, &player] { UpdateView(player.item.Stones()); }));
    UpdateView(player.item.Stones());
    player.common.changed.Add(Bound(this, [this, &player] { SetUserLvText(player.common.PlayerLevel()); }));
    SetUserLvText(player.common.PlayerLevel());
}

void Header::In() {
    if ((isActive && IsDisp()) || !GetGameObject().ActiveInHierarchy())
        return;
    isActive = true;
    lifeView->UpdateNowStamina();
    PlayFadeIn();
}

void Header::Out() {
    if (std::exchange(isActive, false) && GetGameObject().ActiveInHierarchy())
        PlayFadeOut();
}

void Header::Dispose(bool isAdditube) {
    lifeView->Dispose();
    Disable();
    if (!isAdditube)
        isActive = false;
}

void Header::SetUserLvText(std::int32_t lv) {
    UserLevelText->SetText(std::to_string(std::min(lv, sparking_point_master::GetMaxUserRank())));
}
