#include "scenes/demo/NovirStoryDemo.hpp"

#include "assets/ScreenHolders.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/core/FrameClock.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/demo/AdvGraphicObjectCharacter.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/OpenDialog.hpp"

#include <cmath>

namespace {

std::string NameOf(const std::string& asset) {
    for (const character_property_master& row : character_property_master::data())
        if (row.character_asset_name == asset)
            return NumberedText("CHA_{0:D4}", row.character_group_id);
    return "";
}

}

void StoryFunction::PlayDemo(std::int32_t storyDemoId, Callback then) {
    if (storyDemoId <= 0) // nothing is told here
        return then();
    const Ref<StoryDemoHolder> holder = ScreenHolders::Instance()->storyDemoHolder;
    const Callback goOn = Free([holder, then] {
        holder->DisposeAll(true);
        then();
    });
    const Callback tell = Free([holder, storyDemoId, goOn] {
        const auto master = holder->GetAssetMaster();
        const auto scenario = holder->GetAsset(storyDemoId);
        const auto begin = [master, scenario](NovirStoryDemo& demo) { demo.SetPlayStoryDemo(*master, *scenario); };
        if (!master || !scenario || !OpenDialog<NovirStoryDemo>(begin, goOn))
            goOn();
    });
    holder->AddAssetMaster(Free([holder, storyDemoId, tell] { holder->AddAssetScenario(storyDemoId, tell); }));
}

void NovirStoryDemo::SetPlayStoryDemo(const StoryDemoMasterData& master, const StoryDemoScenarioData& scene) {
    manager->settings = master.graphics;
    manager->sounds->settings = master.sounds;
    manager->film->camera->SetEnabled(false);
    for (const Ref<GameObject>& hidden : {manager->window, manager->filmFrame, backLog})
        hidden->SetActive(false);
    AdvEngine& engine = Engine();
    engine.onBeginText.Add(Bound(this, [this] { BeginText(); }));
    engine.onTrigInput.Add(Free([] { GeneralRoot::Instance()->PlaySe(11); }));
    engine.localize = [](const std::string& text) { return Localized(text); };
    engine.ReadScenario(scene.book);
}

void NovirStoryDemo::SceneUpdate() {
    time += Clock().DeltaTime();
    AimPlaceCamera();
    const AdvEngine& engine = Engine();
    running->part = engine.ShownPart();
    more->SetActive(engine.IsWaitingForInput());
    for (AdvGraphicObject* const object : manager->graphics->All())
        if (auto* const person = dynamic_cast<AdvGraphicObjectCharacter*>(object)) {
            const bool isSpeaker = person->GetGameObject().Name() == speaker;
            person->SetFocus(isSpeaker);
            person->SetTalking(isSpeaker && engine.ShownPart() > 0 && engine.ShownPart() < 1);
        }
}

void NovirStoryDemo::DoneStart() {
    DialogBase::DoneStart();
    StartCoroutine(TellProc());
}

Routine NovirStoryDemo::TellProc() {
    Engine().BeginScenario();
    while (!Engine().IsEndScenario())
        co_yield NextFrame;
    SceneCloseAction();
}

/// It drifts slowly, so that the picture is never dead.
void NovirStoryDemo::AimPlaceCamera() {
    const Vector3 from{1.2f + 0.5f * std::sin(time * 0.11f), 1.7f, -6.2f}, to{0.3f * std::sin(time * 0.07f), 2.6f, 6};
    Transform& camera = manager->place->camera->GetTransform();
    camera.SetPosition(from);
    camera.SetRotation(Quaternion::Look(to - from));
}

void NovirStoryDemo::BeginText() {
    speaker = Engine().Page().characterLabel;
    manager->window->SetActive(true);
    nameplate->SetActive(!speaker.empty());
    AdvGraphics& graphics = *manager->graphics;
    if (const AdvGraphicObject* const person = graphics.Find(speaker)) {
        const std::string& speakersLayer = person->LayerName();
        for (const AdvLayer& layer : graphics.layers)
            graphics.SetOrder(layer.name, layer.order + (layer.name == speakersLayer ? 20 : 0));
        const float side = person->GetTransform().Parent()->anchoredPosition.x < 0 ? 0.0f : 1.0f;
        Transform& plate = nameplate->GetTransform();
        plate.anchorMin = plate.anchorMax = plate.pivot = {side, 1};
        plate.anchoredPosition.x = side > 0 ? -28.0f : 28.0f;
    }
    nameText->SetText(NameOf(speaker));
    running->part = 0;
    dialogText->SetText(Engine().BackLog().back().text);
}

void NovirStoryDemo::OnTap() {
    if (backLog->Active())
        return OnBackLog();
    Engine().Tap();
}

void NovirStoryDemo::OnBackLog() {
    const bool isOpen = !backLog->Active();
    backLog->SetActive(isOpen);
    if (!isOpen)
        return;
    std::string all;
    for (const AdvBackLog& entry : Engine().BackLog()) {
        const std::string name = NameOf(entry.characterLabel);
        all += (all.empty() ? "" : "\n\n") + (name.empty() ? "" : "<b><color=#ffc43d>" + name + "</color></b>\n") +
               entry.text;
    }
    logText->SetText(all);
}

void NovirStoryDemo::Dispose() {
    Engine().EndScenario();
    manager->place->stage->Dispose();
    DialogBase::Dispose();
}
