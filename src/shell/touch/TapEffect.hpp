#pragma once

#include "engine/ui/Toolkit.hpp"

/// Marks each tap on the screen.
class TapEffect : public Component {
public:
    Ref<GameObject> parent; // goes with the effect
    Ref<GameObject> effect;
    FIELDS(parent, effect)

    void MadeUp();
    void Awake() override { SetDisplay(false); }
    void Update() override;

    /// For the screen that is shown.
    void SetDisplay(bool value);
    /// The player's choice.
    void SetView(bool value) { isView = value; }

private:
    Routine Play(Vector3 position);

    bool isDisplay = false, isView = true;
};

/// A cursor with its animation.
class CursorAnimationController : public Component {
public:
    Ref<Animator> animator;
    Ref<Image> CursorImage;
    FIELDS(animator, CursorImage)

    bool IsActive() const { return CursorImage->Enabled(); }
    void SetActive(bool value);
    /// Plays the state that is named as the object.
    void Setting(const std::string& state);
};
