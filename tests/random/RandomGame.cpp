// Plays at random: changes, opens, closes, taps, back keys, forced returns. Afterwards everything must be at rest.

#include "engine/device/Device.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/ui/PointerHandlers.hpp"
#include "engine/ui/Raycast.hpp"
#include "random/RandomFingers.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIFade.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/EmptyScene.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <array>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <random>
#include <set>
#include <string>
#include <vector>

namespace {

using Production = SceneChangeProductionType;

/// The object that a touch there clicks.
const GameObject* ClickedAt(Vector2 position) {
    const std::vector<GameObject*> touched = RaycastAll(position);
    for (const GameObject* object = touched.empty() ? nullptr : touched.front(); object; object = object->Parent())
        if (object->Get<PointerClickHandler>())
            return object;
    return nullptr;
}

/// One game, played at random. The same seed plays the same game.
class RandomGame : public Object {
public:
    explicit RandomGame(int seed);

    void Play(int steps);
    void ComeToRest();

    /// What is wrong with a game at rest; empty when nothing is.
    std::string Faults();
    const std::string& Story() const { return story; }
    const std::vector<std::string>& ErrorLog() const { return game.Log(); }

private:
    int Below(int limit) { return static_cast<int>(random() % static_cast<unsigned>(limit)); }
    template <std::size_t Size>
    std::string OneOf(const std::array<const char*, Size>& choices);
    SceneRoot& Root() { return *SceneRoot::Instance(); }

    void Change();
    void Open();
    void SetupNotice();
    Callback Meddling();
    void OpenError();
    void Close();
    void PressBackKey();
    void TapButton();
    void UseMenu();
    void Tap(const Ref<ButtonExpansion>& button);
    void LeaveTopScene();
    void ForceHome();
    void PoolScene();
    void ReserveScene();
    void VisitTour();
    void LeaveLivelyScreen();
    void TouchWidgets();
    void Run(int frames);
    std::string LoadingFaults();

    std::mt19937 random;
    const TemporaryFolder folder; // menus save what the player has seen
    SmallGame game;
    std::size_t lastingRoutines = 0; // of the sound players
    RandomFingers fingers{game, random};
    std::string widgetFaults;
    std::string story;
    int lastFinger = 0;
    std::vector<Answer> closeAnswers; // one for each scene that was opened
    bool wasSceneForcedOut = false;   // with its close callbacks
    bool wasCoveredSceneTapped = false;
    bool wasInputFreeInChange = false;
    bool isComingToRest = false;
};

RandomGame::RandomGame(int seed) : random(static_cast<unsigned>(seed)) {
    game.GetApplication().GetDevice().dataFolder = folder.Path();
    constexpr double A_WHILE = 31; // then the pictures of the start have left memory
    game.GetApplication().Step(A_WHILE);
    game.Run(1);
    lastingRoutines = game.GetApplication().GetRoutines().Count();
    game.GetApplication().GetScenes().framesToLoad = [this] { return 1 + Below(Below(4) == 0 ? 60 : 4); };
    TapTo("Home", {}, {}, Production::None);
    game.Run(60);
}

void RandomGame::Play(int steps) {
    constexpr std::array ACTIONS{&RandomGame::Change,       &RandomGame::Open,         &RandomGame::OpenError,
                                 &RandomGame::Close,        &RandomGame::PressBackKey, &RandomGame::TapButton,
                                 &RandomGame::PoolScene,    &RandomGame::ReserveScene, &RandomGame::VisitTour,
                                 &RandomGame::TouchWidgets, &RandomGame::TouchWidgets, &RandomGame::TouchWidgets,
                                 &RandomGame::UseMenu,      &RandomGame::UseMenu};
    for (int step = 0; step < steps; step++) {
        const bool isForcedHome = Below(40) == 0;
        const auto action = ACTIONS[random() % ACTIONS.size()];
        (this->*(isForcedHome ? &RandomGame::ForceHome : action))();
        const bool isPatient = Below(3) == 0;
        const int frames = Below(isPatient ? 80 : 12);
        story += " +" + std::to_string(frames);
        Run(frames);
    }
}

void RandomGame::Run(int frames) {
    for (int frame = 0; frame < frames; frame++) {
        game.Run(1);
        wasInputFreeInChange |= Root().IsChange() && !GeneralRoot::Instance()->GetUIRay()->IsBlocking();
    }
}

template <std::size_t Size>
std::string RandomGame::OneOf(const std::array<const char*, Size>& choices) {
    return choices[random() % Size];
}

void RandomGame::Change() {
    const std::string sceneTag = OneOf(std::array{"Home", "Slow", "Asking", "EmptyScene", "Nowhere", "Home", "Slow",
                                                  "Asking", "BrokenSetUpScene", "BrokenBeforeLoad", "BrokenDoneStart",
                                                  "BrokenDoneEnd", "BrokenDispose", "BrokenChangeSceneCheckProc"});
    const bool isCovered = Below(2) == 0;
    const Production type = isCovered ? Production::Fade : Production::None;
    const bool isAccepted = Root().ChangeInstantScene(sceneTag, Meddling(), Meddling(), type);
    story += " change " + sceneTag + (isCovered ? " covered" : "") + (isAccepted ? "" : " refused");
}

void RandomGame::Open() {
    const std::string sceneTag =
        OneOf(std::array{"CommonDialog", "Sub", "Flow", "CommonDialog", "CommonDialog", "BrokenDoneEnd"});
    const bool isCovered = Below(4) == 0;
    const Callback onLoad = sceneTag == CommonDialog::TAG ? Bound(this, [this] { SetupNotice(); }) : Meddling();
    Answer closed;
    const Callback closeFinish = Bound(this, [hand = closed.Hand(), meddle = Meddling()] {
        hand();
        meddle();
    });
    const Production type = isCovered ? Production::Fade : Production::None;
    const bool isAccepted = Root().OpenScene(sceneTag, onLoad, Meddling(), closeFinish, type);
    if (isAccepted)
        closeAnswers.push_back(closed);
    story += " open " + sceneTag + (isCovered ? " covered" : "") + (isAccepted ? "" : " refused");
}

/// Its button may lead to the next request while the dialog still closes.
void RandomGame::SetupNotice() {
    const Callback onOk = Below(4) == 0 ? Bound(this, [this] { Open(); }) : Callback();
    TestGame::TopDialog().SetupNotice("Hello", onOk);
}

/// What runs in the middle of a change or a close may ask for the next one, or end them all.
Callback RandomGame::Meddling() {
    constexpr std::array ACTIONS{&RandomGame::Change,       &RandomGame::Change,   &RandomGame::Open,
                                 &RandomGame::Open,         &RandomGame::Close,    &RandomGame::OpenError,
                                 &RandomGame::ReserveScene, &RandomGame::ForceHome};
    if (Below(4) > 0)
        return {};
    const auto action = ACTIONS[random() % ACTIONS.size()];
    return Bound(this, [this, action] {
        if (isComingToRest)
            return;
        story += " [in it:";
        (this->*action)();
        story += "]";
    });
}

void RandomGame::OpenError() {
    const auto fill = [](CommonDialog& dialog) { dialog.SetupNotice("Error"); };
    const bool isAccepted = OpenDialog<CommonDialog>(fill, {}, CommonDialog::ERROR_TAG);
    story += std::string(" error") + (isAccepted ? "" : " refused");
}

void RandomGame::Close() {
    if (!Root().PiledScene())
        return;
    story += " close " + Root().CurrentSceneTag();
    Root().CloseScene(Root().PiledScene());
}

void RandomGame::PressBackKey() {
    story += " back";
    game.GetApplication().GetDevice().backKey.Press();
}

void RandomGame::TapButton() {
    const std::vector<ButtonExpansion*> buttons = game.GetApplication().FindAll<ButtonExpansion>();
    if (buttons.empty())
        return;
    Tap(buttons[random() % buttons.size()]);
}

void RandomGame::UseMenu() {
    const Footer& footer = *GeneralRoot::Instance()->UIFooter();
    const auto& ways = footer.SubView().ways;
    Tap(footer.IsOpenSubView() ? ways[random() % ways.size()].button : footer.defaultMenuButton.button);
}

void RandomGame::Tap(const Ref<ButtonExpansion>& button) {
    story += " tap " + button->GetGameObject().GetScene().Name() + "/" + button->GetGameObject().Name();
    const Vector2 position = Finger::CenterOf(button->GetGameObject());
    Touches& touches = game.GetApplication().GetDevice().touches;
    touches.Press(++lastFinger, position);
    touches.Release(lastFinger);
    game.GetApplication().Post([this, position] { // just before the touch is handled
        const std::string topTag = Root().CurrentSceneTag();
        const GameObject* const clicked = ClickedAt(position);
        const std::string sceneTag = clicked ? clicked->GetScene().Name() : topTag;
        if (sceneTag != topTag && sceneTag != "GeneralRoot") {
            story += " (" + sceneTag + " under " + topTag + ")";
            wasCoveredSceneTapped = true;
        }
    });
}

void RandomGame::ForceHome() {
    story += " HOME";
    wasSceneForcedOut = true;
    Root().ForceHomeBack("Home");
}

void RandomGame::PoolScene() {
    story += " pool Sub";
    wasSceneForcedOut = true; // when the scene goes that is on top now
    Root().AddTemporaryPoolScene("Sub");
}

/// It may be the very scene that is disposed then, or the one that is active.
void RandomGame::ReserveScene() {
    const std::string sceneTag = OneOf(std::array{"Home", "Slow", "Asking", "Sub", "Flow", "CommonDialog"});
    story += " reserve " + sceneTag + " under " + Root().CurrentSceneTag();
    wasSceneForcedOut = true;
    Root().AddDeleteReservationScene(sceneTag);
}

/// Where all the widgets are.
void RandomGame::VisitTour() {
    const std::string sceneTag =
        OneOf(std::array{"TourButtons", "TourDialogs", "TourTexts", "TourTouch", "TourSounds"});
    story += " visit " + sceneTag;
    TapTo(sceneTag);
}

/// The tour's ticker, the names of campaigns and the clock of a ranking event never rest.
void RandomGame::LeaveLivelyScreen() {
    const std::string sceneTag = Root().CurrentSceneTag();
    if (sceneTag.starts_with("Tour") || sceneTag == "StoryTop" || sceneTag == "RankEventTop")
        TapTo("Home");
    Run(300);
}

void RandomGame::TouchWidgets() {
    story += " " + fingers.Play();
}

/// A player who answers every dialog and closes what is open.
void RandomGame::ComeToRest() {
    constexpr int MAX_SCENES = 40;
    isComingToRest = true;
    fingers.LetGo();
    Run(300);
    for (int i = 0; i < MAX_SCENES && (Root().PiledScene() || Root().IsOpenSceneNow()); i++) {
        LeaveTopScene();
        Run(60);
    }
    Run(60); // what the last one led to may still hold the input
    if (GeneralRoot::Instance()->UIFooter()->IsOpenSubView())
        PressBackKey();
    Run(300);
    widgetFaults = fingers.Faults();
    LeaveLivelyScreen();
}

void RandomGame::LeaveTopScene() {
    const auto* const dialog = dynamic_cast<DialogBase*>(Root().PiledScene().Get());
    if (!dialog || dialog->buttons.empty())
        return PressBackKey();
    for (const Ref<ButtonExpansion>& button : dialog->buttons)
        if (button->IsActiveAndEnabled())
            return Tap(button);
}

std::string RandomGame::Faults() {
    std::string faults;
    const auto expect = [&](bool isRight, const char* fault) {
        if (!isRight)
            faults += std::string(" ") + fault;
    };
    expect(!Root().IsChange(), "change-runs");
    expect(!Root().IsOpenSceneNow(), "open-runs");
    expect(!Root().IsCloseSceneNow(), "close-runs");
    expect(!Root().IsOpenErrorDialog(), "error-dialog-open");
    expect(!Root().PiledScene(), "pile");
    expect(!GeneralRoot::Instance()->GetUIRay()->IsBlocking(), "input-blocked");
    expect(!GeneralRoot::Instance()->GetUIFade()->Display(), "covered");
    expect(!GeneralRoot::Instance()->UIFooter()->IsOpenSubView(), "menu-open");
    expect(!GeneralRoot::Instance()->GetFinalCamera()->Display(), "grey-picture");
    expect(game.GetApplication().GetRoutines().Count() == lastingRoutines, "routines");
    expect(Root().ActiveScene() && Root().ActiveScene()->IsUsable(), "no-usable-scene");
    expect(!wasCoveredSceneTapped, "covered-scene-tapped");
    expect(!wasInputFreeInChange, "input-free-in-a-change");
    for (const Answer& answer : closeAnswers) {
        expect(!answer.KeepWaiting(), "opener-waits");
        expect(answer.HasCome() || wasSceneForcedOut, "close-callback-lost");
    }
    return faults + widgetFaults + LoadingFaults();
}

std::string RandomGame::LoadingFaults() {
    std::string faults;
    std::multiset<std::string> loaded;
    for (const auto& scene : game.GetApplication().GetScenes().Loaded())
        loaded.insert(scene->Name());
    std::multiset<std::string> registered{"Persistent", "GeneralRoot", "SceneRoot"};
    for (const auto& [sceneTag, scene] : Root().LoadSceneList()) {
        registered.insert(sceneTag);
        if (!scene->IsPool() && scene != Root().ActiveScene())
            faults += " orphan";
    }
    return loaded == registered ? faults : faults + " leak";
}

}

int main(int argc, char** argv) {
    if (argc != 4) {
        std::puts("usage: random-game <first seed> <number of seeds> <steps>");
        return EXIT_FAILURE;
    }
    constexpr int MAX_REPORTS = 5;
    const int first = std::atoi(argv[1]);
    const int count = std::atoi(argv[2]);
    const int steps = std::atoi(argv[3]);
    int wrong = 0;
    for (int seed = first; seed < first + count; seed++) {
        RandomGame randomGame(seed);
        randomGame.Play(steps);
        randomGame.ComeToRest();
        const std::string faults = randomGame.Faults();
        if (faults.empty() || ++wrong > MAX_REPORTS)
            continue;
        std::printf("seed %d:%s\n  faults:%s\n", seed, randomGame.Story().c_str(), faults.c_str());
        for (const std::string& error : randomGame.ErrorLog())
            std::printf("  log: %s\n", error.c_str());
    }
    std::printf("%d of %d games end wrong\n", wrong, count);
    return wrong > 0 ? EXIT_FAILURE : EXIT_SUCCESS;
}
