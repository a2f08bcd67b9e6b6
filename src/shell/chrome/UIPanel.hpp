#pragma once

#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/AnimationContller.hpp"

/// A part of the general interface that lies over all scenes, and is shown or not.
class UIPanel : public Component {
public:
    enum class PanelState { Wait, In, Out };

    Ref<GameObject> panelObject;
    Maybe<AnimationContller> animationContller;
    FIELDS(panelObject, animationContller)

    void MadeUp();
    void Start() override;

    /// The panel's own switch, whatever is above it.
    virtual bool Display() const { return panelObject->Active(); }
    virtual void SetDisplay(bool value) { panelObject->SetActive(value); }
    void SetPanelObject(GameObject& value) { panelObject = &value; }

    PanelState GetPanelState() const { return panelState; }
    void SetPanelState(PanelState value) { panelState = value; }

    /// Shows the panel and plays "in"; without an animation the state stays In until somebody sets it.
    virtual void PlayFadeIn();
    /// Plays "out", then hides the panel.
    virtual void PlayFadeOut();
    virtual void DoneStart() { panelState = PanelState::Wait; }
    virtual void DoneEnd();

    void SetCanvasOrder(int value) { GetGameObject().Get<Canvas>()->order = value; }

private:
    void Play(const std::string& stateName, PanelState state);
    Routine WaitForAnimation();

    PanelState panelState = PanelState::Wait;
};
