#include "devtools/PictureTour.hpp"

#include "battle/BattleManager.hpp"
#include "devtools/BattleChecker.hpp"
#include "devtools/WayFinder.hpp"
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
#include "scenes/story/StoryDetail.hpp"
#include "scenes/story/StoryList.hpp"
#include "scenes/story/StoryTop.hpp"
#include "scenes/tour/TourButtons.hpp"
#include "scenes/tour/TourDialogs.hpp"
#include "scenes/tour/TourItems.hpp"
#include "scenes/tour/TourMenu.hpp"
#include "scenes/tour/TourNumbers.hpp"
#include "scenes/tour/TourSounds.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/Header.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <set>
#include <utility>

namespace {

constexpr double MOMENT = 1.5; // seconds in which every scene has come or gone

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

PictureTour::PictureTour(Application& application, std::filesystem::path folder)
    : application(application), folder(std::move(folder)) {
    create_directories(this->folder);
}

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
    std::string shown;
    for (int moments = 0;; moments++) {
        Run(MOMENT);
        if (isHome())
            return;
        if (moments == MOST) {
            WritePicture();
            GiveUp();
        }
        const std::string tag = SceneRoot::Instance()->CurrentSceneTag();
        const bool isThere = SceneRoot::Instance()->CurrentScene() && SceneRoot::Instance()->CurrentScene()->IsUsable();
        if (isThere && (tag != shown || tag == CommonDialog::TAG || tag == Battle::TAG)) {
            WritePicture();
            shown = tag;
        }
        Answer();
    }
}

/// What leads on: the last button of a dialog, or a touch.
void PictureTour::Answer() {
    const Ref<SceneBase> top = SceneRoot::Instance()->CurrentScene();
    const auto* const dialog = dynamic_cast<const DialogBase*>(top.Get());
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
    } else if (dialog && !dialog->buttons.empty()) {
        const auto last = std::find_if(dialog->buttons.rbegin(), dialog->buttons.rend(),
                                       [](const auto& button) { return button->GetGameObject().Active(); });
        (*last)->OnForceClick();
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
    Press(*ActivePage<Home>()->ways[0].button, StoryTop::TAG);
    while (ActivePage<StoryTop>()->CurrentTopId() != StoryTopId::Gold) {
        ActivePage<StoryTop>()->pages->scrollRect->OnClickRight();
        Run(MOMENT);
    }
    Press(*ActivePage<StoryTop>()->bannerButton, StoryList::TagOf(StoryType::Episode));
    ActivePage<StoryList>()->AreaItems()[0]->button->OnForceClick();
    Run(MOMENT);
    WritePicture();
    Press(*ActivePage<StoryList>()->BattleItems()[0]->button, StoryDetail::TAG);
    Press(*ActivePage<StoryDetail>()->startButton, Select6_3::TAG);
    for (std::size_t slot = 0; slot < Select6_3::SELECT_NUM; slot++)
        ActivePage<Select6_3>()->party[slot]->mTapIcon->Button->OnForceClick();
    Press(*ActivePage<Select6_3>()->nextButton, Battle::TAG);
    WaitForTurn();
    BattleManager::Instance()->isAutoPlay = true;
    for (constexpr double WHILE = 5; ActivePage<Battle>(); WritePicture())
        Run(WHILE);
    constexpr int MOST = 40; // moments until it is booked and loaded
    for (int moments = 0; !ActivePage<BattleResultStory>(); moments++) {
        if (moments == MOST)
            throw std::runtime_error("the battle has no result");
        Run(MOMENT);
    }
    while (const auto* const result = ActivePage<BattleResultStory>()) {
        const Ref<SceneBase> piled = SceneRoot::Instance()->PiledScene();
        const bool isRead = !piled && result->nextButton->GetGameObject().ActiveInHierarchy();
        if (piled || isRead)
            WritePicture();
        if (piled && !ReadStory())
            Agree(dynamic_cast<DialogBase&>(*piled));
        else if (isRead)
            result->nextButton->OnForceClick();
        Run(MOMENT);
    }
    Show(StoryList::TagOf(StoryType::Episode));
}

void PictureTour::Press(ButtonExpansion& button, const std::string& nextTag) {
    button.OnForceClick();
    Run(MOMENT);
    constexpr int MOST = 40;
    for (int moments = 0; SceneRoot::Instance()->CurrentSceneTag() != nextTag; moments++) {
        if (moments == MOST)
            throw std::runtime_error("there is no way to " + nextTag);
        if (const Ref<SceneBase> piled = SceneRoot::Instance()->PiledScene()) {
            WritePicture();
            if (!ReadStory())
                Agree(dynamic_cast<DialogBase&>(*piled));
        }
        Run(MOMENT);
    }
    WritePicture();
}

void PictureTour::Walk() {
    constexpr int MOST = 40; // moments in which the screen before has come to rest
    for (int moments = 0; !SceneRoot::Instance()->ChangeInstantScene(TourPage::MENU_TAG); moments++) {
        if (moments == MOST)
            throw std::runtime_error("there is no way from " + SceneRoot::Instance()->CurrentSceneTag());
        Run(MOMENT);
    }
    Show(TourPage::MENU_TAG);
    for (std::size_t i = 0; i < ActivePage<TourMenu>()->pages.size(); i++) {
        ActivePage<TourMenu>()->pages[i]->OnForceClick();
        Run(MOMENT);
        WritePicture();
        ShowWhatIsHidden();
        GoBackTo(TourPage::MENU_TAG);
    }
}

void PictureTour::Explore() {
    constexpr int MOST = 3000; // presses
    WayFinder ways;
    std::set<std::string> seen{Home::TAG};
    std::string place = Home::TAG;
    for (int presses = 0; presses < MOST; presses++) {
        const Buttons buttons = WhatCanBePressed();
        std::vector<std::string> names;
        for (const auto& [name, press] : buttons)
            names.push_back(name);
        ways.See(place, names);
        const std::string next = ways.Next(place);
        if (next.empty()) {
            ReachHome(); // no way leads on from the title but those of a new start
            if (std::exchange(place, Home::TAG) == Home::TAG)
                return;
            continue;
        }
        lastPress = place + ": " + next;
        buttons.at(next)();
        Run(MOMENT);
        Settle();
        const std::string tag = SceneRoot::Instance()->CurrentSceneTag();
        std::string reached = SceneRoot::Instance()->ActiveScene()->SceneTag();
        if (tag != reached)
            reached += "/" + tag;
        else if (GeneralRoot::Instance()->UIFooter()->IsOpenSubView())
            reached += "/menu";
        if (tag == CommonDialog::TAG) // of which each says something else
            reached = place.ends_with(tag) ? place : reached + "/" + next;
        ways.Learn(place, next, reached);
        place = reached;
        if (seen.insert(tag == CommonDialog::TAG ? Words() : tag).second)
            WritePicture();
    }
    ReachHome();
}

/// All that the scene on top says.
std::string PictureTour::Words() {
    std::string words;
    for (const TextExpansion* const text :
         SceneRoot::Instance()->CurrentScene()->GetGameObject().GetInChildren<TextExpansion>())
        words += text->text + '\n';
    return words;
}

/// Until the player can do something: battles are fought, stories are read.
void PictureTour::Settle() {
    constexpr int MOST = 2000; // moments
    const auto isSettled = [] {
        const Ref<SceneBase> top = SceneRoot::Instance()->CurrentScene();
        return top && top->MayClose() && !ActivePage<Battle>() && !dynamic_cast<NovirStoryDemo*>(top.Get());
    };
    for (int moments = 0; !isSettled(); moments++) {
        if (moments == MOST)
            GiveUp();
        if (moments > 0)
            Answer();
        Run(MOMENT);
    }
}

PictureTour::Buttons PictureTour::WhatCanBePressed() {
    Buttons buttons;
    const SceneBase& top = *SceneRoot::Instance()->CurrentScene();
    const auto add = [&buttons](const GameObject& root) {
        for (ButtonExpansion* const button : root.GetInChildren<ButtonExpansion>()) {
            if (!button->IsTouchable())
                continue;
            std::string name, kind; // places of a party's members are numbered, and so is what each of them wears
            int rows = 0, numbers = 0;
            for (const GameObject* object = &button->GetGameObject(); object != &root; object = object->Parent()) {
                const std::string& part = object->Name();
                rows += part.ends_with("(Clone)");
                numbers += std::isdigit(part.back()) != 0;
                name = part + "." + name;
                kind = part.substr(0, part.find_last_not_of("0123456789") + 1) + "." + kind;
            }
            const bool isOneOfMany = rows > 0 || numbers > 1;
            name = isOneOfMany ? kind : name;
            int number = 1;
            while (!isOneOfMany && buttons.contains(name + std::to_string(number)))
                number++;
            buttons.try_emplace(name + std::to_string(number), [button = Ref(button)] { button->OnForceClick(); });
        }
    };
    add(top.GetGameObject());
    const Footer& footer = *GeneralRoot::Instance()->UIFooter();
    if (footer.IsOpenSubView())
        add(footer.SubView().GetGameObject());
    else if (top.SceneTag() == Home::TAG)
        add(footer.GetGameObject());
    if (top.SceneTag() == Home::TAG)
        add(GeneralRoot::Instance()->UIHeader()->GetGameObject());
    if (!SceneRoot::Instance()->PiledScene() && IsPlaying()) // not on the title
        buttons["~home"] = [] { SceneRoot::Instance()->ChangeInstantScene(Home::TAG); };
    buttons["~answer"] = [this] { Answer(); };
    buttons["~back"] = [this] { application.GetDevice().backKey.Press(); };
    return buttons;
}

/// Some screens aren't ready for the back key at once, such as one that a battle returns to.
void PictureTour::GoBackTo(const std::string& tag) {
    constexpr int MOST = 20;
    for (int presses = 0; SceneRoot::Instance()->CurrentSceneTag() != tag; presses++) {
        if (presses == MOST)
            throw std::runtime_error("there is no way back from " + SceneRoot::Instance()->CurrentSceneTag());
        application.GetDevice().backKey.Press();
        Run(MOMENT);
    }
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
    if (const auto* const buttons = ActivePage<TourButtons>()) {
        buttons->tabs->OnTabChangeEvent(buttons->tabs->tabButtons.back()->GetGameObject().Name());
        Run(MOMENT);
        WritePicture();
    } else if (const auto* const dialogs = ActivePage<TourDialogs>()) {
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
    } else if (const auto* const sounds = ActivePage<TourSounds>()) {
        sounds->wait->OnForceClick();
        Run(MOMENT);
        WritePicture();
        Run(MOMENT);
    } else if (const auto* const items = ActivePage<TourItems>()) {
        static_cast<const TourItemCell&>(*items->list->IconBaseList().front()).icon->OnForceClick();
        Run(MOMENT);
        WritePicture();
        application.GetDevice().backKey.Press();
        Run(MOMENT);
    } else if (const auto* const numbers = ActivePage<TourNumbers>()) {
        numbers->grow->OnForceClick();
        numbers->details->OnSelect();
        Run(MOMENT);
        WritePicture();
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
    }
}

void PictureTour::WritePicture() {
    const auto isBlank = [this] {
        Run(0.01);
        application.GetRenderer().Draw();
        const std::vector<std::uint8_t> pixels = application.GetRenderer().Picture().ReadPixels();
        constexpr std::ptrdiff_t CHANNELS = 4;
        return std::equal(pixels.begin() + CHANNELS, pixels.end(), pixels.begin());
    };
    constexpr int MOST = 10; // moments; a battle has flashes, and scenes fade
    for (int moments = 0; isBlank(); moments++) {
        if (moments == MOST)
            throw std::runtime_error("nothing is to be seen of " + SceneRoot::Instance()->CurrentSceneTag());
        Run(MOMENT);
    }
    const std::string number = Format("{0:D2}", {++pictures});
    const std::string path = folder / (number + "-" + SceneRoot::Instance()->CurrentSceneTag() + ".png");
    application.GetRenderer().WritePicture(path);
    std::printf("%s\n", path.c_str());
}
