#pragma once

#include "shell/framework/SceneBase.hpp"

// How scenes open others, without the rest of SceneRoot. Whatever opens or changes can be refused, as a change is while
// a dialog opens: then nothing was touched. A tap may be lost that way, for the player taps again. A flow goes on in
// any case: it waits, with a Question or with GoTo.

/// What covers a change of scenes.
enum class SceneChangeProductionType { None, Fade, Wipe };

/// The screen below all dialogs.
Ref<SceneBase> ActiveScene();
/// The top of what lies over it.
Ref<SceneBase> PiledScene();
/// Whichever of them the player has before him.
Ref<SceneBase> CurrentScene();
std::string CurrentSceneTag();

/// What a tap leads to, unless it is refused.
void TapTo(const std::string& tag, Callback onLoad = {}, Callback onFinish = {},
           SceneChangeProductionType type = SceneChangeProductionType::None);
/// Moves on as soon as nothing refuses it any more, such as a dialog that opens just then.
Routine GoTo(std::string tag, Callback onLoad = {}, Callback onFinish = {},
             SceneChangeProductionType type = SceneChangeProductionType::None);
/// For a flow that may lead to any of several screens: until a change wouldn't be refused.
Routine UntilSettled();
/// For whoever does something else when it is refused.
[[nodiscard]] bool ChangeTo(const std::string& tag, Callback onLoad = {}, Callback onFinish = {},
                            SceneChangeProductionType type = SceneChangeProductionType::None);
/// Opens a dialog, or any other scene, over the others.
bool OpenDialog(const std::string& tag, Callback closed = {}, Callback onLoad = {});
/// Ignored while another one closes.
void CloseScene(Ref<SceneBase> scene);

// Scenes that get their data from whoever opens them. `fill` is called once the scene is loaded, and before it asks the
// servers or is shown. It captures values only, or it is `Bound(this, ...)`: then the scene doesn't come any more when
// the owner is gone.

template <class T, class Run>
Callback FillScene(CallbackMaker<Run> fill, Ref<SceneBase> (*which)()) {
    return {fill.owner, [run = fill.run, which]() mutable { run(dynamic_cast<T&>(*which())); }};
}

template <class T, class Run>
Callback FillScene(Run fill, Ref<SceneBase> (*which)()) {
    return FillScene<T>(Free(std::move(fill)), which);
}

template <class T, class Fill>
bool OpenDialog(Fill fill, Callback closed = {}, const std::string& tag = T::TAG) {
    return OpenDialog(tag, std::move(closed), FillScene<T>(std::move(fill), &PiledScene));
}

template <class T, class Fill>
void TapTo(Fill fill, const std::string& tag = T::TAG,
           SceneChangeProductionType type = SceneChangeProductionType::None) {
    TapTo(tag, FillScene<T>(std::move(fill), &ActiveScene), {}, type);
}

template <class T, class Fill>
[[nodiscard]] bool ChangeTo(Fill fill, const std::string& tag = T::TAG,
                            SceneChangeProductionType type = SceneChangeProductionType::None) {
    return ChangeTo(tag, FillScene<T>(std::move(fill), &ActiveScene), {}, type);
}

template <class T, class Fill>
Routine GoTo(Fill fill, const std::string& tag = T::TAG,
             SceneChangeProductionType type = SceneChangeProductionType::None) {
    return GoTo(tag, FillScene<T>(std::move(fill), &ActiveScene), {}, type);
}
