#include "devtools/DebugTop.hpp"

#include "devtools/overlay/DebugRoot.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/widgets/TextExpansion.hpp"

void DebugTop::SetUpScene() {
    SceneBase::SetUpScene();
    entries.Show(entry, tools, [this](ButtonExpansion& button, const std::string& tag) {
        button.GetGameObject().GetInChildren<TextExpansion>(true).front()->SetText(tag);
        const bool isLayer = std::ranges::count(layers, tag) > 0;
        button.AddOnClickEvent(Free([tag, isLayer] {
            if (isLayer)
                OpenDialog(tag);
            else
                TapTo<SceneBase>([](SceneBase& tool) { tool.backSceneTag = TAG; }, tag);
        }));
    });
}

void DebugTop::OnOverlay() {
    DebugRoot::Switch();
}
