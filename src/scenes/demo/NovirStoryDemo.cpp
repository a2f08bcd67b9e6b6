#include "scenes/demo/NovirStoryDemo.hpp"

#include "assets/ScreenHolders.hpp"
#include "battle/action/OrvelEngine.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/Application.hpp"
#include "engine/animation/Tweens.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "graphics/stage/ActionPicture.hpp"
#include "rules/story/StoryFunction.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/OpenDialog.hpp"

#include <algorithm>
#include <cmath>

namespace {

/// A direction that the screen itself follows.
class SceneCommand : public AdvCommand {
public:
    using Operation = Routine (NovirStoryDemo::*)(AdvRow row);

    SceneCommand(const AdvRow& row, NovirStoryDemo& scene, Operation operation)
        : AdvCommand(row), row(row), scene(&scene), operation(operation) {}
    Routine Act(Ref<AdvEngine>) override { co_yield (scene.Get()->*operation)(row); }

private:
    const AdvRow row;
    const Ref<NovirStoryDemo> scene;
    const Operation operation;
};

const std::map<std::string, SceneCommand::Operation> COMMANDS{
    {"SetStage", &NovirStoryDemo::SetStage},
    {"Place", &NovirStoryDemo::Place},
    {"Character", &NovirStoryDemo::Character},
    {"CharacterOff", &NovirStoryDemo::CharacterOff},
    {"PlayEmotion", &NovirStoryDemo::PlayEmotion},
    {"3DCharacterPlay", &NovirStoryDemo::Film},
    {"Shake", &NovirStoryDemo::Shake},
    {"PlaySound", &NovirStoryDemo::PlaySound},
};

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
    holder->AddAssetScenario(storyDemoId, Free([holder, storyDemoId, goOn] {
                                 const auto scenario = holder->GetAsset(storyDemoId);
                                 const auto begin = [scenario](NovirStoryDemo& demo) {
                                     demo.SetPlayStoryDemo(*scenario);
                                 };
                                 if (!scenario || !OpenDialog<NovirStoryDemo>(begin, goOn))
                                     goOn();
                             }));
}

void NovirStoryDemo::SetPlayStoryDemo(const StoryDemoScenarioData& scene) {
    film->camera->SetEnabled(false);
    for (const Ref<GameObject>& hidden : {window, banner, filmFrame, mark, backLog})
        hidden->SetActive(false);
    engine->AddCommands([this](const AdvRow& row) -> std::shared_ptr<AdvCommand> {
        const auto found = COMMANDS.find(row.command);
        return found == COMMANDS.end() ? nullptr : std::make_shared<SceneCommand>(row, *this, found->second);
    });
    engine->onBeginText.Add(Bound(this, [this] { BeginText(); }));
    engine->onTrigInput.Add(Free([] { GeneralRoot::Instance()->PlaySe(11); }));
    engine->localize = [](const std::string& text) { return Localized(text); };
    engine->ReadScenario(scene.book);
}

void NovirStoryDemo::SceneUpdate() {
    time += Clock().DeltaTime();
    AimPlaceCamera();
    running->part = engine->ShownPart();
    more->SetActive(engine->IsWaitingForInput());
    for (auto& [who, person] : people)
        if (person) {
            person->SetFocus(who == speaker);
            person->SetTalking(who == speaker && engine->ShownPart() > 0 && engine->ShownPart() < 1);
        }
}

void NovirStoryDemo::DoneStart() {
    DialogBase::DoneStart();
    StartCoroutine(TellProc());
}

Routine NovirStoryDemo::TellProc() {
    engine->BeginScenario();
    while (!engine->IsEndScenario())
        co_yield NextFrame;
    SceneCloseAction();
}

/// It drifts slowly, so that the picture is never dead.
void NovirStoryDemo::AimPlaceCamera() {
    const Vector3 from{1.2f + 0.5f * std::sin(time * 0.11f), 1.7f, -6.2f}, to{0.3f * std::sin(time * 0.07f), 2.6f, 6};
    Transform& camera = place->camera->GetTransform();
    camera.SetPosition(from);
    camera.SetRotation(Quaternion::Look(to - from));
}

void NovirStoryDemo::BeginText() {
    const AdvPage& page = engine->Page();
    speaker = page.characterLabel;
    window->SetActive(true);
    nameplate->SetActive(!speaker.empty());
    if (const auto known = people.find(speaker); known != people.end() && known->second) {
        GameObject& person = known->second->GetGameObject();
        person.SetSiblingIndex(cast->Children().size() - 1); // before all others
        const float side = person.GetTransform().anchoredPosition.x < 0 ? 0.0f : 1.0f;
        Transform& plate = nameplate->GetTransform();
        plate.anchorMin = plate.anchorMax = plate.pivot = {side, 1};
        plate.anchoredPosition.x = side > 0 ? -28.0f : 28.0f;
    }
    nameText->SetText(NameOf(speaker));
    running->part = 0;
    dialogText->SetText(engine->BackLog().back().text);
}

void NovirStoryDemo::OnTap() {
    if (backLog->Active())
        return OnBackLog();
    engine->Tap();
}

void NovirStoryDemo::OnBackLog() {
    const bool isOpen = !backLog->Active();
    backLog->SetActive(isOpen);
    if (!isOpen)
        return;
    std::string all;
    for (const AdvBackLog& entry : engine->BackLog()) {
        const std::string name = NameOf(entry.characterLabel);
        all += (all.empty() ? "" : "\n\n") + (name.empty() ? "" : "<b><color=#ffc43d>" + name + "</color></b>\n") +
               entry.text;
    }
    logText->SetText(all);
}

Ref<AdvGraphicObjectCharacter>& NovirStoryDemo::Find(const std::string& who) {
    Ref<AdvGraphicObjectCharacter>& person = people[who];
    if (!person)
        throw std::runtime_error(who + " isn't here");
    return person;
}

Routine NovirStoryDemo::SetStage(AdvRow row) {
    place->stage->Dispose();
    Answer built;
    place->stage->CreateBgByDemo3D(row.Need("Arg1"), false, built.Hand());
    co_yield built;
}

Routine NovirStoryDemo::Place(AdvRow row) {
    bannerText->SetText(row.Need("Arg1"));
    banner->SetActive(true);
    auto& group = *banner->Get<CanvasGroup>();
    Tweens& tweens = Application::Current().GetTweens();
    group.alpha = 0;
    tweens.Start(ChangeTo(group, group.alpha, 1, 0.5f));
    Tween away = ChangeTo(group, group.alpha, 0, 0.5f);
    away.delay = 3;
    tweens.Start(away);
    co_return;
}

Routine NovirStoryDemo::Character(AdvRow row) {
    const std::string who = row.Need("Arg1"), side = row.Get("Arg3");
    Ref<AdvGraphicObjectCharacter>& person = people[who];
    if (!person && !side.empty()) {
        GameObject& object = cast->AddChild(who);
        object.GetTransform().sizeDelta = {1080, 1920};
        object.Add<Figure>();
        person = &object.Add<AdvGraphicObjectCharacter>();
        person->Enter(who, side == "left" ? -1.0f : side == "right" ? 1.0f : 0.0f);
        while (person && !person->GetFigure()->IsPainted())
            co_yield NextFrame;
    }
    Find(who)->SetFace(row.Get("Arg2", "calm"));
}

Routine NovirStoryDemo::CharacterOff(AdvRow row) {
    Find(row.Need("Arg1"))->Leave();
    co_return;
}

Routine NovirStoryDemo::PlayEmotion(AdvRow row) {
    const Ref<AdvGraphicObjectCharacter> person = Find(row.Need("Arg1"));
    markText->SetText(row.Get("Arg2", "!"));
    mark->SetActive(true);
    mark->GetTransform().anchoredPosition = {person->GetTransform().anchoredPosition.x * 0.7f + 150, 560, 0};
    mark->GetTransform().localScale = {0.2f, 0.2f, 1};
    Tween grow = ScaleTo(mark->GetTransform(), {1, 1, 1}, 0.3f);
    grow.ease = Ease::OutBack;
    Application::Current().GetTweens().Start(grow);
    const Finally gone([mark = mark] {
        if (mark)
            mark->SetActive(false);
    });
    co_yield Seconds{0.9f};
}

Routine NovirStoryDemo::Shake(AdvRow) {
    const auto held = engine->HoldInput();
    Tweens& tweens = Application::Current().GetTweens();
    tweens.Start(::Shake(cast->GetTransform(), 26, 0.45f));
    co_yield tweens.Start(::Shake(place->shown->GetTransform(), 26, 0.45f));
}

Routine NovirStoryDemo::PlaySound(AdvRow row) {
    GeneralRoot::Instance()->PlaySe(int(row.Number("Arg1")));
    co_return;
}

/// A film is played on the stage, in a picture that opens over the scene.
Routine NovirStoryDemo::Film(AdvRow row) {
    const auto id = std::int32_t(row.Number("Arg1"));
    const Ref<DemoHolder> holder = ScreenHolders::Instance()->demoHolder;
    const Ref<GameObject> set = &actors->AddChild("film");
    const Finally gone([set, camera = film->camera, frame = filmFrame] {
        if (set)
            Application::Current().GetObjects().DestroyImmediate(*set);
        if (camera)
            camera->SetEnabled(false);
        if (frame)
            frame->SetActive(false);
    });
    Answer held;
    holder->AddAsset(id, held.Hand());
    co_yield held;
    const auto data = holder->GetAsset(id);
    if (!data)
        co_return;
    std::vector<Ref<OrvelEngine>> engines;
    for (const ProductionCharacter& character : data->characters) {
        GameObject& actor = set->AddChild("Actor_" + std::to_string(engines.size()));
        actor.GetTransform().SetPosition({0, 0, 1.5f * float(engines.size())});
        engines.push_back(&actor.Add<OrvelEngine>());
        engines.back()->orvelDocuments = character.orvelDocuments;
        actor.Add<ActionPicture>().Show(*film, character);
        co_yield engines.back()->LoadDocuments();
    }
    window->SetActive(false);
    film->camera->SetEnabled(true);
    filmFrame->SetActive(true);
    for (const Ref<OrvelEngine>& engine : engines)
        engine->Play("Production");
    const float length = row.Number("Arg6", 3);
    for (float passed = 0; passed < length; passed += Clock().DeltaTime()) {
        constexpr float SLIT = 120, HALF = 720, FULL = 2000;
        const float opening = passed < 0.3f
                                  ? Mix(SLIT, HALF, EaseValue(Ease::OutCubic, passed / 0.3f))
                                  : Mix(HALF, FULL, EaseValue(Ease::InCubic, std::min((passed - 0.3f) / 0.2f, 1.0f)));
        filmFrame->GetTransform().sizeDelta = {1080, opening};
        co_yield NextFrame;
    }
}

void NovirStoryDemo::Dispose() {
    engine->EndScenario();
    place->stage->Dispose();
    DialogBase::Dispose();
}
