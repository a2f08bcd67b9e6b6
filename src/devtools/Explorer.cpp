#include "devtools/Explorer.hpp"

#include "battle/BattleManager.hpp"
#include "devtools/DebugTop.hpp"
#include "engine/core/Pending.hpp"
#include "engine/device/Device.hpp"
#include "requests/TutorialFunction.hpp"
#include "scenes/account/CapyDialog.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/characters/CharacterSelect.hpp"
#include "scenes/demo/NovirStoryDemo.hpp"
#include "scenes/gacha/GachaTop.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/startup/LocalizeLoad.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/Header.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/widgets/LanguageSelectButton.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

#include <algorithm>
#include <cctype>
#include <utility>

namespace {

constexpr const char* WAY_HOME = "~home";
constexpr const char* ROW = "*"; // comes before all letters: once a list is filtered, it may have none

}

bool Explorer::IsPlaying() {
    return TutorialFunction::GetState() == TutorialFunction::State::FinishedAll;
}

void Explorer::Run(double seconds) {
    for (double time = 0; time < seconds; time += FRAME_SECONDS) {
        Step();
        const std::string tag = CurrentSceneTag();
        isStarting = tag != Home::TAG && (isStarting || tag == LocalizeLoad::TAG);
    }
}

void Explorer::Step() {
    Pending::WaitForAll(std::chrono::seconds(1));
    application.Step(FRAME_SECONDS);
}

void Explorer::ReachHome() {
    constexpr int MOST = 1000, PATIENCE = 50; // moments; new players fight first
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
        const bool isFree = IsPlaying() && !isStarting && !PiledScene() && !BattleManager::IsExist();
        if (isFree && moments % PATIENCE == PATIENCE - 1) // touches may lead to and fro between two screens
            TapTo(Home::TAG);
        else
            Answer();
    }
}

void Explorer::StartAgain() {
    SceneRoot::Instance()->ForceTitleBack();
    Run(2 * MOMENT);
}

void Explorer::WaitFor(const std::string& tag) {
    constexpr int LONGEST = 1000; // frames
    for (int frames = 0; CurrentSceneTag() != tag; frames++) {
        if (frames == LONGEST)
            GiveUp();
        ReadStory();
        Run(0.01);
    }
}

void Explorer::Answer() {
    const Ref<SceneBase> top = CurrentScene();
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
    } else if (const auto* const question = dynamic_cast<const ItemConfirmationDialog*>(top.Get())) {
        question->yesButton->OnForceClick();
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
    } else if (const auto* const draws = ActivePage<GachaTop>(); draws && !dialog && !IsPlaying()) {
        draws->packs->panels.front()->gashaButton->OnForceClick();
    } else if (BattleManager::IsExist() && !dialog) {
        BattleManager::Instance()->isAutoPlay = true;
        Touch();
    } else if (const auto* const result = ActivePage<BattleResultStory>();
               result && result->nextButton->GetGameObject().ActiveInHierarchy() && !dialog) {
        result->nextButton->OnForceClick();
    } else if (top && !isStarting && IsPlaying() && !PiledScene() && tries > PATIENCE) {
        TapTo(Home::TAG);               // a touch may open again what the way back has closed
    } else if (top && tries % 2 == 0 && // some wait for a touch first
               (top->sceneType == SceneType::BackButtonOnly || top->sceneType == SceneType::Menu ||
                top->sceneType == SceneType::Info)) {
        application.GetDevice().backKey.Press();
    } else if (!buttons.empty()) {
        buttons.at(buttons.size() - 1 - (dialog ? tries % buttons.size() : 0))->OnForceClick();
    } else {
        Touch();
    }
    Run(0.1);
}

bool Explorer::ReadStory() {
    const auto* const told = dynamic_cast<const NovirStoryDemo*>(CurrentScene().Get());
    if (!told)
        return false;
    if (told->IsUsable() && told->skipButton->GetGameObject().ActiveInHierarchy())
        told->skipButton->OnForceClick();
    else
        Touch();
    return true;
}

void Explorer::Touch() {
    Touches& touches = application.GetDevice().touches;
    touches.Press(0, application.GetDevice().screen.size * 0.5f);
    Run(0.1);
    touches.Release(0);
}

void Explorer::Explore(const std::string& start) {
    constexpr int MOST = 10'000; // presses
    home = start;
    GoHome();
    const std::string first = Place("", "");
    std::string place = first;
    for (int presses = 0; presses < MOST; presses++) {
        const Buttons buttons = WhatCanBePressed();
        std::vector<std::string> names;
        for (const auto& [name, press] : buttons)
            names.push_back(name);
        if (dynamic_cast<DialogBase*>(CurrentScene().Get())) {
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
        const bool isSure = OnPressed();
        if (!isSure && !IsPlaying())
            GoHome();
        const std::string reached = Place(place, next);
        if (isSure)
            ways.Learn(place, next, reached);
        place = reached;
    }
}

void Explorer::GoHome() {
    if (home == Home::TAG || isStarting)
        ReachHome();
    constexpr int MOST = 40;
    for (int moments = 0; CurrentSceneTag() != home; moments++) {
        if (moments == MOST)
            GiveUp();
        if (PiledScene())
            Answer();
        else
            TapTo(home);
        Run(MOMENT);
    }
}

/// Where a press has led. Each question is a place of its own, and so are the pages of a screen.
std::string Explorer::Place(const std::string& before, const std::string& press) {
    const SceneBase& top = *CurrentScene();
    const std::string tag = top.SceneTag(), screen = ActiveScene()->SceneTag();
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
void Explorer::Settle() {
    constexpr double GLANCE = 0.1;
    constexpr int CALM = 3, PATIENCE = 15, MOST = 6000; // glances
    const auto isSettled = [] {
        const Ref<SceneBase> top = CurrentScene();
        return top && top->MayClose() && !ActivePage<Battle>() && !dynamic_cast<NovirStoryDemo*>(top.Get());
    };
    int glances = 0;
    for (int calm = 0, busy = 0; calm < CALM || !IsDone(); glances++) {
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

Explorer::Buttons Explorer::WhatCanBePressed() {
    Buttons buttons;
    const SceneBase& top = *CurrentScene();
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
    if (!PiledScene() && !isStarting)
        buttons[WAY_HOME] = [this] { TapTo(home); };
    const bool isClosedByButton = buttons.contains(WAY_HOME) || (isDialog && !buttons.contains("~answer"));
    if (!isClosedByButton || top.SceneTag() == Home::TAG)
        buttons["~back"] = [this] { application.GetDevice().backKey.Press(); };
    return buttons;
}

void Explorer::GiveUp() const {
    throw std::runtime_error("the game doesn't get past " + CurrentSceneTag() +
                             (lastPress.empty() ? "" : " after " + lastPress));
}
