#include "shell/chrome/BackgroundControl.hpp"

#include "engine/core/Restart.hpp"
#include "engine/ui/AspectRatioFitter.hpp"

void BackgroundControl::MadeUp() {
    for (const Ref<Image>& image : {MainBg, SubBg, AdditionalBg}) {
        image->GetTransform().Stretch();
        auto& shape = image->GetGameObject().Add<AspectRatioFitter>();
        shape.aspectMode = AspectMode::EnvelopeParent, shape.aspectRatio = 9 / 16.0f;
        image->raycastTarget = false;
    }
    SubBg->SetEnabled(false);
    AdditionalBg->SetEnabled(false);
}

void BackgroundControl::Use(const BgSettingData& newSettings) {
    settings = newSettings;
    const BackgroundType type = std::exchange(currentType, BackgroundType::None);
    SetBg(type, std::exchange(currentSubId, -1), true);
}

void BackgroundControl::Reset() {
    StopCoroutine(waiting);
    settings = {};
    MainBg->sprite = ownSprite;
    DropOldBg();
    currentType = BackgroundType::Main;
}

/// What moves comes together with the picture below it.
void BackgroundControl::LateUpdate() {
    if (moving)
        moving->SetActive(MainBg->sprite == ownSprite && !MainBg->IsUnpacking());
}

void BackgroundControl::SetBg(BackgroundType type, int subId, bool isDirect) {
    if (const std::string* sprite = type != currentType ? settings.GetSprite(type) : nullptr) {
        AdditionalBg->sprite = MainBg->sprite;
        MainBg->sprite = *sprite;
        if (isDirect)
            DropOldBg();
        else
            ChangeBg();
    }
    currentType = type; // also when it has no picture, so that the same request does nothing
    if (subId == currentSubId)
        return;
    const std::string* const subSprite = settings.GetSubSprite(subId);
    SubBg->SetEnabled(subSprite);
    SubBg->sprite = subSprite ? *subSprite : "";
    currentSubId = subId;
}

void BackgroundControl::ChangeBg() {
    if (!AnimationController)
        return DropOldBg();
    AdditionalBg->SetEnabled(true);
    AnimationController->Play("Out");
    Restart(*this, waiting, WaitForFade());
}

Routine BackgroundControl::WaitForFade() {
    while (AnimationController->AnimatorIsPlaying())
        co_yield NextFrame;
    AnimationController->Play("None");
    DropOldBg();
}

void BackgroundControl::DropOldBg() {
    AdditionalBg->sprite = "";
    AdditionalBg->SetEnabled(false);
}
