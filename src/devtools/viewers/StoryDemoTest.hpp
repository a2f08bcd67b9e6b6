#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Tells any scene of the story, and comes back.
class StoryDemoTest : public SceneBase {
public:
    static constexpr const char* TAG = "StoryDemoTest";

    /// The last one tells those of battles as the player sees them: on a screen of their own.
    enum class Type { Main, Event, Check, Story, Count };

    Ref<InputField> inputField;
    Ref<ButtonExpansion> playDemoButton;
    Ref<ButtonExpansion> entry; // for each scene of the type
    Ref<TextExpansion> typeText;
    Ref<Slider> autoMessageSpeedSlider;
    FIELDS_OF(SceneBase, inputField, playDemoButton, entry, typeText, autoMessageSpeedSlider)
    OPERATIONS(OnDemoStart, OnTitle, OnChangeType, OnNotice, InputText)

    /// From the opener, after a scene that had a screen of its own.
    void Init(Type newType, std::int32_t playedDemoId);

    void SetUpScene() override;

    void OnDemoStart();
    void OnTitle();
    void OnChangeType();
    /// Takes the scene as one that announces an event.
    void OnNotice();
    void InputText();

private:
    void ShowList();

    std::int32_t playStoryDemo = -1;
    Type nowType = Type::Main;
    Rows<ButtonExpansion> entries;
};
