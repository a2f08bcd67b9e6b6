#pragma once

#include "shell/framework/SceneRoot.hpp"

// Scenes that get their data from whoever opens them. `fill` is called once the scene is loaded, and before it asks the
// servers or is shown. It captures values only, or it is `Bound(this, ...)`: then the scene doesn't come any more when
// the owner is gone. All are refused like any other scene: then they are false, and nothing runs. That is right for a
// tap, of which there may be two at once; a flow asks with a Question, which waits.

template <class T, class Run>
Callback FillScene(CallbackMaker<Run> fill, Ref<SceneBase> (SceneRoot::*which)() const) {
    return {fill.owner,
            [run = fill.run, which]() mutable { run(dynamic_cast<T&>(*(*SceneRoot::Instance().*which)())); }};
}

template <class T, class Run>
Callback FillScene(Run fill, Ref<SceneBase> (SceneRoot::*which)() const) {
    return FillScene<T>(Free(std::move(fill)), which);
}

/// Opens a dialog, or any other scene, over the others.
template <class T, class Fill>
bool OpenDialog(Fill fill, Callback closed = {}, const std::string& tag = T::TAG) {
    return SceneRoot::Instance()->OpenScene(tag, FillScene<T>(std::move(fill), &SceneRoot::PiledScene), {},
                                            std::move(closed));
}

/// Moves on to a screen.
template <class T, class Fill>
bool ChangeTo(Fill fill, const std::string& tag = T::TAG,
              SceneRoot::SceneChangeProductionType type = SceneRoot::SceneChangeProductionType::None) {
    return SceneRoot::Instance()->ChangeInstantScene(tag, FillScene<T>(std::move(fill), &SceneRoot::ActiveScene), {},
                                                     type);
}
