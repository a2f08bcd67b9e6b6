#include "devtools/PictureTour.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "devtools/BattleChecker.hpp"
#include "devtools/DebugTop.hpp"
#include "devtools/viewers/CardIllustTest.hpp"
#include "devtools/viewers/DebugCharacterModelViewer.hpp"
#include "devtools/viewers/ImageChangeTest.hpp"
#include "engine/core/Pending.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"
#include "requests/TutorialFunction.hpp"
#include "scenes/account/CapyDialog.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/characters/CharacterSelect.hpp"
#include "scenes/demo/NovirStoryDemo.hpp"
#include "scenes/gacha/GachaTop.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/online/OnlineBattleTop.hpp"
#include "scenes/startup/LocalizeLoad.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "scenes/story/StoryList.hpp"
#include "scenes/story/StoryTop.hpp"
#include "scenes/tour/TourDialogs.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/Header.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Define.hpp"
#include "shell/widgets/LanguageSelectButton.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <set>
#include <utility>

namespace {

constexpr double MOMENT = 1.5; // seconds in which every scene has come or gone
constexpr const char* WAY_HOME = "~home";
constexpr const char* ROW = "*"; // comes before all letters: once a list is filtered, it may have none

/// By the last button: what agrees stands on the right.
void Agree(const DialogBase& dialog) {
    if (const auto* const question = dynamic_cast<const ItemConfirmationDialog*>(&dialog))
        return question->yesButton->OnForceClick();
    Ref<ButtonExpansion> last;
    for (const Ref<ButtonExpansion>& button : dialog.buttons)
        last = button->GetGameObject().ActiveInHierarchy() ? button : last;
    last->OnForceClick();
}

/// The servers have told of him, and nobody leads him by the hand.
bool IsPlaying() {
    return TutorialFunction::GetState() == TutorialFunction::State::FinishedAll;
}

template <class T>
T* ActivePage() {
    return dynamic_cast<T*>(SceneRoot::Instance()->ActiveScene().Get());
}

}

PictureTour::PictureTour(Application& application, TourAlbum& album) : application(application), album(album) {}

void PictureTour::Show(const std::string& tag) {
    WaitFor(tag);
    Run(MOMENT);
    WritePicture();
    ShowWhatIsHidden();
}

void PictureTour::Enter() {
    ReachHome();
    Show(Home::TAG);
}

void PictureTour::ReachHome() {
    constexpr int MOST = 1000; // moments; new players fight first
    const auto isHome = [] {
        const SceneRoot& root = *SceneRoot::Instance();
        return root.CurrentSceneTag() == Home::TAG && root.CurrentScene()->MayClose() && IsPlaying();
    };
    for (int moments = 0;; moments++) {
        Run(MOMENT);
        if (isHome())
            return;
        if (moments == MOST)
            GiveUp();
        Answer();
    }
}

/// What leads on: the last button of a dialog, or a touch.
void PictureTour::Answer() {
    const Ref<SceneBase> top = SceneRoot::Instance()->CurrentScene();
    const auto* const dialog = dynamic_cast<const DialogBase*>(top.Get());
    constexpr std::size_t PATIENCE = 5;
    tries = std::exchange(answered, top) == top ? tries + 1 : 0; // what was of no use isn't done again and again
    std::vector<Ref<ButtonExpansion>> buttons = dialog ? dialog->buttons : std::vector<Ref<ButtonExpansion>>();
    std::erase_if(buttons, [](const auto& button) { return !button->GetGameObject().Active(); });
    if (!dialog && top && tries > PATIENCE)
        for (ButtonExpansion* const button : top->GetGameObject().GetInChildren<ButtonExpansion>())
            buttons.push_back(button);
    if (ReadStory()) {
        // then comes what it was about
    } else if (const auto* const check = dynamic_cast<const CapyDialog*>(top.Get())) {
        for (const WebParagraph* const answer : check->view->GetGameObject().GetInChildren<WebParagraph>())
            if (answer->Words() == "🪁")
                answer->button->OnForceClick();
    } else if (const auto* const select = ActivePage<Select6_3>(); select && !dialog) {
        for (std::size_t slot = 0; slot < Select6_3::SELECT_NUM; slot++)
            select->party[slot]->mTapIcon->Button->OnForceClick();
        select->nextButton->OnForceClick();
    } else if (auto* const party = ActivePage<CharacterSelect>(); party && !dialog) {
        party->SuccessAutoParty({}); // he may have sent everybody away
        party->decideButton->OnForceClick();
    } else if (const auto* const draws = ActivePage<GachaTop>(); draws && !dialog) {
        draws->packs->panels.front()->gashaButton->OnForceClick();
    } else if (BattleManager::IsExist() && !dialog) {
        BattleManager::Instance()->isAutoPlay = true;
        Touch();
    } else if (const auto* const result = ActivePage<BattleResultStory>();
               result && result->nextButton->GetGameObject().ActiveInHierarchy() && !dialog) {
        result->nextButton->OnForceClick();
    } else if (top && (top->sceneType == SceneType::BackButtonOnly || top->sceneType == SceneType::Menu ||
                       top->sceneType == SceneType::Info)) {
        application.GetDevice().backKey.Press();
    } else if (!buttons.empty()) {
        buttons.at(buttons.size() - 1 - (dialog ? tries % buttons.size() : 0))->OnForceClick();
    } else {
        Touch();
    }
    Run(0.1);
}

/// To the end of a told scene, if there is one. Lessons can't be skipped.
bool PictureTour::ReadStory() {
    const auto* const told = dynamic_cast<const NovirStoryDemo*>(SceneRoot::Instance()->CurrentScene().Get());
    if (!told)
        return false;
    if (told->IsUsable() && told->skipButton->GetGameObject().ActiveInHierarchy())
        told->skipButton->OnForceClick();
    else
        Touch();
    return true;
}

void PictureTour::Touch() {
    Touches& touches = application.GetDevice().touches;
    touches.Press(0, application.GetDevice().screen.size * 0.5f);
    Run(0.1);
    touches.Release(0);
}

void PictureTour::PlayStory() {
    BeginBattle();
    application.GetDevice().backKey.Press(); // where he can give up
    Run(MOMENT);
    dynamic_cast<DialogBase&>(*SceneRoot::Instance()->PiledScene()).buttons.front()->OnForceClick();
    ReachHome();
    BeginBattle();
    BattleManager::Instance()->isAutoPlay = true;
    for (constexpr double WHILE = 10; ActivePage<Battle>(); WritePicture())
        Run(WHILE);
    ReachHome();
}

void PictureTour::LoseBattle() {
    constexpr int MUCH = 1'000'000;
    BeginBattle();
    BattleManager::Instance()->isAutoPlay = true;
    while (BattleManager::IsExist() && ActivePage<Battle>()) {
        for (const auto& [team, health] : {std::pair{&*BattleManager::Instance()->playerTeam, 1},
                                           std::pair{&*BattleManager::Instance()->enemyTeam, MUCH}})
            if (VariableCharacterStatus& status = team->activeChara().variableStatus(); !status.IsDead())
                status.SetHealth(health, VariableCharacterStatus::HealthUpdateReason::Healed);
        Run(0.1);
    }
    ReachHome();
}

/// From home to his first turn. At the end of a chapter somebody great waits.
void PictureTour::BeginBattle() {
    Press(*ActivePage<Home>()->ways[0].button, StoryTop::TAG);
    while (ActivePage<StoryTop>()->CurrentTopId() != StoryTopId::Gold) {
        ActivePage<StoryTop>()->pages->scrollRect->OnClickRight();
        Run(MOMENT);
    }
    Press(*ActivePage<StoryTop>()->bannerButton, StoryList::TagOf(StoryType::Episode));
    ActivePage<StoryList>()->AreaItems()[0]->button->OnForceClick();
    Run(MOMENT);
    Press(*ActivePage<StoryList>()->BattleItems().back()->button, StoryDetail::TAG);
    Press(*ActivePage<StoryDetail>()->startButton, Select6_3::TAG);
    for (std::size_t slot = 0; slot < Select6_3::SELECT_NUM; slot++)
        ActivePage<Select6_3>()->party[slot]->mTapIcon->Button->OnForceClick();
    Press(*ActivePage<Select6_3>()->nextButton, Battle::TAG);
    WaitForTurn();
}

void PictureTour::GoToRatedBattles() {
    Press(*ActivePage<Home>()->ways[1].button, OnlineBattleTop::TAG);
    ReachHome();
}

void PictureTour::StartAgain() {
    SceneRoot::Instance()->ForceTitleBack({}, false, Define::titleSceneTag);
    Run(2 * MOMENT);
}

void PictureTour::Press(ButtonExpansion& button, const std::string& nextTag) {
    button.OnForceClick();
    Run(MOMENT);
    constexpr int MOST = 40;
    for (int moments = 0; SceneRoot::Instance()->CurrentSceneTag() != nextTag; moments++) {
        if (moments == MOST)
            throw std::runtime_error("there is no way to " + nextTag);
        if (const Ref<SceneBase> piled = SceneRoot::Instance()->PiledScene(); piled && !ReadStory())
            Agree(dynamic_cast<DialogBase&>(*piled));
        Run(MOMENT);
    }
}

void PictureTour::Explore(const std::string& start) {
    constexpr int MOST = 3000; // presses
    home = start;
    GoHome();
    const std::string first = Place("", "");
    std::string place = first;
    for (int presses = 0; presses < MOST; presses++) {
        const Buttons buttons = WhatCanBePressed();
        std::vector<std::string> names;
        for (const auto& [name, press] : buttons)
            names.push_back(name);
        if (dynamic_cast<DialogBase*>(SceneRoot::Instance()->CurrentScene().Get())) {
            // The one that agrees comes last on a dialog, and may be of no use once the others were tried.
            const auto isButton = [](const std::string& name) { return std::isalpha(name.front()) != 0; };
            const auto begin = std::ranges::find_if(names, isButton);
            std::reverse(begin, std::find_if_not(begin, names.end(), isButton));
        }
        ways.See(place, names);
        if (buttons.contains(WAY_HOME))
            ways.Expect(place, WAY_HOME, first);
        const std::string next = ways.Next(place);
        if (next.empty()) {
            GoHome(); // no way leads on from the title but those of a new start
            if (std::exchange(place, first) == first)
                return;
            continue;
        }
        lastPress = place + ": " + next;
        buttons.at(next)();
        Settle();
        const std::string reached = Place(place, next);
        ways.Learn(place, next, reached);
        place = reached;
    }
}

void PictureTour::GoHome() {
    if (home == Home::TAG || isStarting)
        ReachHome();
    constexpr int MOST = 40;
    for (int moments = 0; SceneRoot::Instance()->CurrentSceneTag() != home; moments++) {
        if (moments == MOST)
            GiveUp();
        if (SceneRoot::Instance()->PiledScene())
            Answer();
        else
            SceneRoot::Instance()->ChangeInstantScene(home);
        Run(MOMENT);
    }
}

/// Where a press has led. Each question is a place of its own, and so are the pages of a screen.
std::string PictureTour::Place(const std::string& before, const std::string& press) {
    const SceneBase& top = *SceneRoot::Instance()->CurrentScene();
    const std::string tag = top.SceneTag(), screen = SceneRoot::Instance()->ActiveScene()->SceneTag();
    if (tag == CommonDialog::TAG)
        return before.ends_with(tag) ? before : screen + "/" + press + "/" + tag;
    if (tag == Home::TAG)
        return GeneralRoot::Instance()->UIFooter()->IsOpenSubView() ? tag + "/menu" : tag;
    std::string place = tag == screen ? tag : screen + "/" + tag;
    for (const TabButtonExpansion* const tab : top.GetGameObject().GetInChildren<TabButtonExpansion>())
        if (!tab->IsTouchable()) // since it's the chosen one
            place += " " + tab->GetGameObject().Name();
    const UISceneTitle& title = *GeneralRoot::Instance()->GetUISceneTitle();
    return title.Display() ? place + " " + title.TitleText() : place;
}

/// Until the player can do something: battles are fought, stories are read.
void PictureTour::Settle() {
    constexpr double GLANCE = 0.1;
    constexpr int CALM = 3, PATIENCE = 15, MOST = 6000; // glances
    const auto isSettled = [] {
        const Ref<SceneBase> top = SceneRoot::Instance()->CurrentScene();
        return top && top->MayClose() && !ActivePage<Battle>() && !dynamic_cast<NovirStoryDemo*>(top.Get());
    };
    int glances = 0;
    for (int calm = 0, busy = 0; calm < CALM || IsNew(*SceneRoot::Instance()->CurrentScene()); glances++) {
        if (glances == MOST)
            GiveUp();
        Run(GLANCE);
        calm = isSettled() ? calm + 1 : 0;
        busy = calm > 0 ? 0 : busy + 1;
        if (busy == PATIENCE) {
            Answer();
            busy = 0;
        }
    }
}

PictureTour::Buttons PictureTour::WhatCanBePressed() {
    Buttons buttons;
    const SceneBase& top = *SceneRoot::Instance()->CurrentScene();
    const bool isMenu = dynamic_cast<const DebugTop*>(&top) != nullptr; // whose rows lead to different screens
    const auto add = [&buttons, isMenu](const GameObject& root) {
        std::map<std::string, std::vector<Ref<ButtonExpansion>>> all, rows;
        for (ButtonExpansion* const button : root.GetInChildren<ButtonExpansion>()) {
            if (!button->IsTouchable() || dynamic_cast<LanguageSelectButton*>(button)) // all pictures speak one
                continue;
            std::string name, kind; // places of a party's members are numbered, and so is what each of them wears
            bool isRow = false;
            int numbers = 0;
            for (const GameObject* object = &button->GetGameObject(); object != &root; object = object->Parent()) {
                const std::string& part = object->Name();
                const std::size_t letters = part.find_last_not_of("0123456789") + 1;
                isRow = isRow || part.ends_with("(Clone)") || letters == 0;
                numbers += letters < part.size();
                name = part + "." + name;
                kind = part.substr(0, letters) + "." + kind;
            }
            if ((isRow && !isMenu) || numbers > 1)
                rows[kind].push_back(button);
            else
                all[name].push_back(button);
        }
        for (const auto& [kind, alike] : rows) // the last one may be open where the first one is locked
            all[ROW + kind] = {alike.front(), alike.back()};
        for (const auto& [name, alike] : all)
            for (std::size_t i = 0; i < alike.size(); i++)
                buttons[name + std::to_string(i)] = [button = alike[i]] { button->OnForceClick(); };
    };
    add(top.GetGameObject());
    const Footer& footer = *GeneralRoot::Instance()->UIFooter();
    if (footer.IsOpenSubView())
        add(footer.SubView().GetGameObject());
    else if (top.SceneTag() == Home::TAG)
        add(footer.GetGameObject());
    if (top.SceneTag() == Home::TAG)
        add(GeneralRoot::Instance()->UIHeader()->GetGameObject());
    const bool isDialog = dynamic_cast<const DialogBase*>(&top) != nullptr;
    if (buttons.empty())
        buttons["~answer"] = [this] { Answer(); };
    if (!SceneRoot::Instance()->PiledScene() && !isStarting)
        buttons[WAY_HOME] = [this] { SceneRoot::Instance()->ChangeInstantScene(home); };
    const bool isClosedByButton = buttons.contains(WAY_HOME) || (isDialog && !buttons.contains("~answer"));
    if (!isClosedByButton || top.SceneTag() == Home::TAG)
        buttons["~back"] = [this] { application.GetDevice().backKey.Press(); };
    return buttons;
}

void PictureTour::WaitFor(const std::string& tag) {
    constexpr int LONGEST = 1000; // frames
    for (int frames = 0; SceneRoot::Instance()->CurrentSceneTag() != tag; frames++) {
        if (frames == LONGEST)
            GiveUp();
        ReadStory();
        Run(0.01);
    }
}

/// Looks at each frame: where the computer plays for the player, his turn is over in no time.
void PictureTour::WaitForTurn() {
    constexpr int LONGEST = 9000; // frames until the player may choose a skill
    for (int frames = 0;
         !BattleManager::IsExist() || BattleManager::Instance()->currentFlowRole() != FlowRole::CommandPhase;
         frames++) {
        if (frames == LONGEST) {
            WritePicture();
            throw std::runtime_error("the battle doesn't begin");
        }
        Run(0.01);
    }
}

void PictureTour::ShowWhatIsHidden() {
    if (const auto* const dialogs = ActivePage<TourDialogs>()) {
        for (const Ref<ButtonExpansion>& opener : dialogs->openers) {
            opener->OnForceClick();
            Run(MOMENT);
            WritePicture();
            application.GetDevice().backKey.Press();
            Run(MOMENT);
        }
    } else if (auto* const checker = ActivePage<BattleChecker>()) {
        checker->BattleStart();
        WaitForTurn();
        WritePicture();
        BattleManager::Instance()->isAutoPlay = true;
        for (; !ActivePage<BattleChecker>(); WritePicture())
            Run(MOMENT);
    } else if (const auto* const models = ActivePage<DebugCharacterModelViewer>()) {
        static_cast<const ModelCharacterCard&>(*models->characterModelSelectList->IconBaseList().front())
            .button->OnForceClick();
        Run(MOMENT);
        ShowAll(*models->motionSelect);
    } else if (const auto* const illustrations = ActivePage<CardIllustTest>()) {
        ShowAll(*illustrations->characterSelect);
    } else if (const auto* const images = ActivePage<ImageChangeTest>()) {
        ShowAll(*images->imageSelect);
    }
}

void PictureTour::ShowAll(Dropdown& list) {
    constexpr double SOON = 0.4; // most motions are in full swing
    for (int option = 0; option < int(list.options.size()); option++) {
        list.SetValue(option);
        list.onValueChanged(option);
        Run(SOON);
        WritePicture();
    }
}

void PictureTour::GiveUp() const {
    throw std::runtime_error("the game doesn't get past " + SceneRoot::Instance()->CurrentSceneTag() +
                             (lastPress.empty() ? "" : " after " + lastPress));
}

/// Files, sockets and painters take real time, and there is no window that would slow the frames down.
void PictureTour::Run(double seconds) {
    constexpr double FRAME_SECONDS = 1 / 60.0;
    for (double time = 0; time < seconds; time += FRAME_SECONDS) {
        Pending::WaitForAll(std::chrono::seconds(1));
        application.Step(FRAME_SECONDS);
        Look();
    }
}

/// Takes a picture of whatever comes for the first time, once it is there, or when it goes already.
void PictureTour::Look() {
    constexpr int READY = 40; // frames in which lists and pictures have come
    const Ref<SceneBase> top = SceneRoot::Instance()->CurrentScene();
    const SceneState state = top ? top->GetSceneState() : SceneState::Done;
    const bool isGoing = state == SceneState::Out && framesShown > 0 && framesShown < READY;
    framesShown = state == SceneState::Wait && top == shown ? framesShown + 1 : 0;
    shown = top;
    const std::string tag = SceneRoot::Instance()->CurrentSceneTag();
    isStarting = tag != Home::TAG && (isStarting || tag == LocalizeLoad::TAG);
    if ((framesShown >= READY || isGoing) && IsNew(*top) && album.Add(application))
        known.insert(NameOf(*top));
}

bool PictureTour::IsNew(const SceneBase& scene) const {
    return !known.contains(NameOf(scene));
}

/// Each question is a dialog of its own.
std::string PictureTour::NameOf(const SceneBase& scene) {
    if (scene.SceneTag() != CommonDialog::TAG)
        return scene.SceneTag();
    std::string words;
    for (const TextExpansion* const text : scene.GetGameObject().GetInChildren<TextExpansion>())
        words += text->text + '\n';
    return words;
}

void PictureTour::WritePicture() {
    constexpr int MOST = 10; // moments; a battle has flashes, and scenes fade
    for (int moments = 0; !album.Add(application); moments++) {
        if (moments == MOST)
            throw std::runtime_error("nothing is to be seen of " + SceneRoot::Instance()->CurrentSceneTag());
        Run(MOMENT);
    }
}
