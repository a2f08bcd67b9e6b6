#pragma once

#include "shell/chrome/UIPanel.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// The banner with the name of the screen.
class UISceneTitle : public UIPanel {
public:
    Ref<TextExpansion> titleText;
    Ref<Image> baseImage;
    Ref<CanvasGroup> group;
    FIELDS_OF(UIPanel, baseImage, titleText, group)

    void MadeUp();
    void Awake() override;
    bool Display() const override { return group->alpha > 0; }
    void SetDisplay(bool value) override { group->alpha = value ? 1 : 0; }

    /// It belongs to the scene that is on top now, or to the named one, and goes with it.
    void SetText(const std::string& text);
    void SetLocalizeId(const std::string& id, const std::string& ownerTag);
    void SetDispOffset(Vector2 offset);

    /// On its place, and still empty.
    void Ready(bool isForce = false);
    void Play();
    void Show() { ShowParts(true); }
    void Hide() { SetDisplay(false); }
    void Dispose(const std::string& disposedTag);
    const std::string& TitleText() const { return titleText->text; }

private:
    void ShowParts(bool isShown);

    std::string currentSceneTag;
    Vector3 basePosition;
};
