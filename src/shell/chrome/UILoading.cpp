#include "shell/chrome/UILoading.hpp"

#include "data/texts/PercentText.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Restart.hpp"
#include "shell/chrome/Easing.hpp"

void UILoading::Start() {
    LoadEnd();
    UIPanel::Start();
}

void UILoading::SetDisplay(bool value) {
    UIPanel::SetDisplay(value);
    GameObject& top = mainTop->GetGameObject();
    const bool isComing = value && !top.Active();
    top.SetActive(value);
    mainTop->blocksRaycasts = value;
    if (isComing)
        for (Animator* const sign : top.GetInChildren<Animator>())
            sign->Play("wait"); // from its start, where it isn't seen yet
}

void UILoading::Active(bool isConnect) {
    if (referringCount++ == 0)
        SetDisplay(true);
    if (isConnect)
        Show(ViewType::Connect);
    else if (!isDownload)
        Show(ViewType::Load);
}

void UILoading::Disable() {
    if (referringCount == 0)
        return Log("loading overlay", "不正な無効命令");
    if (--referringCount > 0)
        return;
    Restart(*this, disableWaitProc, DisableWaitProc());
}

Routine UILoading::DisableWaitProc() {
    constexpr Seconds CONNECT_END_WAIT{0.1f};
    co_yield CONNECT_END_WAIT;
    if (referringCount > 0)
        co_return; // held again meanwhile
    if (isDownload)
        LoadEnd();
    else
        ViewReset();
    SetDisplay(false);
}

void UILoading::SetLoadingView() {
    Show(ViewType::Load);
}

void UILoading::GageActive() {
    if (!isDownload) {
        viewType = ViewType::Download;
        ActiveLoadText(false, loadTop);
        ActiveLoadText(true, downloadTop);
    }
    isDownload = true;
}

void UILoading::LoadEnd() {
    UpdateGageView(0);
    ViewReset();
    isDownload = false;
}

void UILoading::GageFinish(bool isForce) {
    constexpr float NEARLY_FULL = 0.9f;
    if (!isForce && gage->GageValue() > NEARLY_FULL)
        return;
    Restart(*this, gageAnimationProc, GageFinishProc());
}

Routine UILoading::GageFinishProc() {
    constexpr float TIME = 0.05f;
    const float start = gage->GageValue();
    for (float rest = TIME; rest > 0; rest -= Clock().DeltaTime()) {
        UpdateGageView(Easing::ease(Easing::time(rest, TIME), start, 1));
        co_yield NextFrame;
    }
    UpdateGageView(1);
}

void UILoading::UpdateGageView(float rate) {
    gage->SetGageValue(rate);
    progressText->text = PercentText(rate);
}

void UILoading::SetSubView(int alpha) {
    hiderCount += alpha == 0 ? 1 : -1;
    subTop->alpha = hiderCount == 0 ? 1 : 0;
    subTop->blocksRaycasts = hiderCount == 0;
}

LoadTextGroup& UILoading::GroupOf(ViewType type) {
    return type == ViewType::Load ? loadTop : type == ViewType::Download ? downloadTop : connectTop;
}

void UILoading::ActiveLoadText(bool value, const LoadTextGroup& group) {
    for (const Ref<CanvasGroup>& element : group.group)
        element->GetGameObject().SetActive(value);
}

void UILoading::Show(ViewType type) {
    viewType = type;
    ViewReset();
    ActiveLoadText(true, GroupOf(type));
}

/// Hides the other views, and never shows one.
void UILoading::ViewReset() {
    for (const ViewType type : {ViewType::Load, ViewType::Download, ViewType::Connect})
        if (type != viewType)
            ActiveLoadText(false, GroupOf(type));
}

void UILoading::Initialize() {
    const auto setCaption = [](const Ref<TextExpansion>& caption, const char* id) {
        if (const std::string text = Localized(id); !text.empty())
            caption->text = text;
    };
    setCaption(loadingText, "GEN_0206");
    setCaption(connectingText, "GEN_0204");
    setCaption(downloadingText, "GEN_0202");
}

void UILoading::FontUpdate() {
    for (const Ref<TextExpansion>& text : {loadingText, connectingText, downloadingText, progressText})
        text->UpdateFont(false);
}
