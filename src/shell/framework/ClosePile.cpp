#include "shell/framework/ClosePile.hpp"

#include "shell/framework/SceneRoot.hpp"

Routine ClosePile() {
    const Ref<SceneRoot> root = SceneRoot::Instance();
    for (Ref<SceneBase> top = root->PiledScene(); top && !root->IsOpenErrorDialog(); top = root->PiledScene()) {
        co_yield root->PieldSceneCheckProc();
        if (top && top == root->PiledScene())
            co_return;
    }
}
