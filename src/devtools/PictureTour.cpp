#include "devtools/PictureTour.hpp"

#include "battle/BattleManager.hpp"
#include "devtools/BattleChecker.hpp"
#include "devtools/viewers/CardIllustTest.hpp"
#include "devtools/viewers/DebugCharacterModelViewer.hpp"
#include "devtools/viewers/ImageChangeTest.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/demo/NovirStoryDemo.hpp"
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
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/CommonDialog.hpp"

#include <algorithm>
#include <cstdio>
#include <utility>

namespace {

/// By the last button: what agrees stands on the right.
void Agree(const DialogBase& dialog) {
    if (const auto* const question = dynamic_cast<const ItemConfirmationDialog*>(&dialog))
        return question->yesButton->OnForceClick();
    Ref<ButtonExpansion> last;
    for (const Ref<ButtonExpansion>& button : dialog.buttons)
        last = button->GetGameObject().ActiveInHierarchy() ? button : last;
    last->OnForceClick();
}

}

PictureTour::PictureTour(Application& application, std::filesystem::path folder)
    : Explorer(application), folder(std::move(folder)) {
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
