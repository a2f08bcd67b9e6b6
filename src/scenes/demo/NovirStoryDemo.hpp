#pragma once

#include "assets/holders/StoryDemoHolder.hpp"
#include "engine/scenario/AdvEngine.hpp"
#include "graphics/stage/ActionView.hpp"
#include "scenes/demo/AdvGraphicObjectCharacter.hpp"
#include "scenes/demo/RunningText.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// Tells a scene of the story.
class NovirStoryDemo : public DialogBase {
public:
    static constexpr const char* TAG = "NovirStoryDemo";

    Ref<AdvEngine> engine;
    Ref<ActionView> place, film; // of one stage
    Ref<GameObject> actors, cast, window, nameplate, more, banner, filmFrame, mark, backLog;
    Ref<TextExpansion> nameText, bannerText, markText, logText;
    Ref<RunningText> running;
    FIELDS_OF(DialogBase, engine, place, film, actors, cast, window, nameplate, more, banner, filmFrame, mark, backLog,
              nameText, bannerText, markText, logText, running)
    OPERATIONS(OnTap, OnAuto, OnBackLog)

    /// From the opener.
    void SetPlayStoryDemo(const StoryDemoScenarioData& scene);
    void OnTap();
    void OnAuto() { engine->config.isAuto = !engine->config.isAuto; }
    void OnBackLog();

    void SceneUpdate() override;
    void Dispose() override;

    // What directions do
    Routine SetStage(AdvRow row);
    Routine Place(AdvRow row);
    Routine Character(AdvRow row);
    Routine CharacterOff(AdvRow row);
    Routine PlayEmotion(AdvRow row);
    Routine Film(AdvRow row);
    Routine Shake(AdvRow row);
    Routine PlaySound(AdvRow row);

protected:
    void DoneStart() override;

private:
    Routine TellProc();
    void BeginText();
    Ref<AdvGraphicObjectCharacter>& Find(const std::string& who);
    void AimPlaceCamera();

    std::map<std::string, Ref<AdvGraphicObjectCharacter>> people;
    std::string speaker;
    float time = 0;
};
