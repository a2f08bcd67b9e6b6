#include "devtools/viewers/DebugDemoProductionViewer.hpp"

#include "data/master/DemoGroup.hpp"
#include "engine/format/Format.hpp"
#include "engine/text/ParseNumber.hpp"
#include "scenes/demo/DemoProduction.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/widgets/TextExpansion.hpp"

void DebugDemoProductionViewer::SetUpScene() {
    SceneBase::SetUpScene();
    entries.Show(entry, demo::data(), [this](ButtonExpansion& button, const demo& film) {
        const std::string id = Format("{0:D9}", {film.demo_id});
        const bool isForEditor = film.related_id_type < 0;
        button.GetGameObject().GetInChildren<TextExpansion>(true).front()->SetText(
            "デモID:" + id + (isForEditor ? " (エディタ専用)" : ""));
        button.AddOnClickEvent(Bound(this, [this, id] { demoIdField->SetText(id); }));
    });
}

void DebugDemoProductionViewer::OnClickStart() {
    const std::int32_t id = TryParseNumber<std::int32_t>(demoIdField->GetText()).value_or(0);
    if (id <= 0)
        return Act([]() -> Routine { co_yield Question::Error("Demo ID が選択されていません。"); }());
    const Callback back = Free([] { SceneRoot::Instance()->StartCoroutine(GoTo(TAG)); });
    TapTo<DemoProduction>(
        [id, back, hasSkip = skipToggle->IsOn()](DemoProduction& film) { film.Setup(id, back, hasSkip); },
        DemoProduction::TAG, SceneChangeProductionType::Fade);
}
