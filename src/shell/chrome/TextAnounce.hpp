#pragma once

#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/TextExpansion.hpp"

class SceneBase;

/// A line of text that slides in from the right and leaves to the left, again and again.
class TextAnounce : public Component {
public:
    Ref<Transform> maskRect; // the window that it is seen through
    Ref<HorizontalLayoutGroup> message;
    Ref<TextExpansion> textImage;
    float fadeinTime = 0.5f;
    float scrollSpeed = 200; // units a second
    FIELDS(maskRect, message, textImage, fadeinTime, scrollSpeed)

    void Start() override;

    /// An empty text leaves the last one.
    void Play(const std::string& text);
    void Reset();

private:
    Routine Run();
    Routine SlideIn();
    Routine ScrollOut();
    void Place(float left);

    RoutineHandle running;
};

/// The ticker of the screen that it was given to.
class UITextAnounce : public Component {
public:
    Ref<TextAnounce> anounce;
    Ref<Canvas> canvas;
    FIELDS(anounce, canvas)

    void Start() override;
    void Active(SceneBase& scene);
    void Play(const std::string& text);
    void Reset() { anounce->Reset(); }
    void Dispose(const std::string& tag);
    void SetDisplay(bool value) { canvas->SetEnabled(value); }

private:
    Routine PlayProc(std::string text);

    std::string sceneTag;
    Ref<GameObject> defalultParent;
    RoutineHandle running;
};
