#include "devtools/DebugTop.hpp"

#include "devtools/overlay/DebugRoot.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/widgets/TextExpansion.hpp"

void DebugTop::SetUpScene() {
    SceneBase::SetUpScene();
    entries.Show(entry, tools, [](ButtonExpansion& button, const std::string& tag) {
        button.GetGameObject().GetInChildren<TextExpansion>(true).front()->SetText(tag);
        button.AddOnClickEvent(Free([tag] { SceneRoot::Instance()->ChangeInstantScene(tag); }));
    });
}

void DebugTop::OnOverlay() {
    DebugRoot::Switch();
}
