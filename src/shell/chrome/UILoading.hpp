#pragma once

#include "shell/chrome/UIPanel.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/TextExpansion.hpp"

#include <vector>

/// Elements that are switched on and off together.
struct LoadTextGroup {
    std::vector<Ref<CanvasGroup>> group;
    FIELDS(group)
};

/// The counted loading overlay. It stays a moment longer than it is held, so that it does not flicker.
class UILoading : public UIPanel {
public:
    enum class ViewType { Load, Download, Connect };

    Ref<CanvasGroup> mainTop;
    Ref<CanvasGroup> subTop;
    LoadTextGroup connectTop, loadTop, downloadTop;
    Ref<CommonGage> gage;
    Ref<TextExpansion> progressText;
    Ref<TextExpansion> loadingText, connectingText, downloadingText;
    FIELDS_OF(UIPanel, mainTop, subTop, connectTop, loadTop, downloadTop, gage, progressText, loadingText,
              connectingText, downloadingText)

    void Start() override;
    void SetDisplay(bool value) override;

    /// Connecting, or loading.
    void Active(bool isConnect);

    void Disable();
    bool isRferring() const { return referringCount > 0; }

    void SetLoadingView();
    void GageActive();
    void GageInitialize() { UpdateGageView(0); }
    void SetupDLGage(float rate) { UpdateGageView(rate); }
    void GageFinish(bool isForce = false);
    float GageValue() const { return gage->GageValue(); }
    void LoadEnd();

    /// The captions in the language shown. One that has no text stays as the scene has it.
    void Initialize();
    void FontUpdate();
    /// Screens that show themselves how far they are hide it (0) until they end (1). It comes back after the last one.
    void SetSubView(int alpha);

private:
    LoadTextGroup& GroupOf(ViewType type);
    static void ActiveLoadText(bool value, const LoadTextGroup& group);
    void Show(ViewType type);
    void ViewReset();
    void UpdateGageView(float rate);
    Routine GageFinishProc();
    Routine DisableWaitProc();

    int referringCount = 0, hiderCount = 0;
    bool isDownload = false;
    ViewType viewType = ViewType::Load;
    RoutineHandle gageAnimationProc, disableWaitProc;
};
