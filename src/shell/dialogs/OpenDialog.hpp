#pragma once

#include "shell/framework/SceneRoot.hpp"

/// Opens a dialog, which `fill` gets once it is loaded and before it is shown. Refused like any other scene: then this
/// is false, and neither callback runs.
template <class T, class Fill>
bool OpenDialog(Fill fill, Callback closed = {}, const std::string& tag = T::TAG) {
    const Callback onLoad = Free([fill] { fill(dynamic_cast<T&>(*SceneRoot::Instance()->PiledScene())); });
    return SceneRoot::Instance()->OpenScene(tag, onLoad, {}, std::move(closed));
}

/// Opens the dialog as soon as nothing refuses it, and ends when it is closed.
template <class T, class Fill>
Routine ShowDialog(Fill fill, std::string tag = T::TAG) {
    Answer closed;
    while (!OpenDialog<T>(fill, closed.Hand(), tag))
        co_yield NextFrame;
    co_yield closed;
}
