#include "devtools/PictureTour.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "devtools/BattleChecker.hpp"
#include "devtools/viewers/CardIllustTest.hpp"
#include "devtools/viewers/DebugCharacterModelViewer.hpp"
#include "devtools/viewers/ImageChangeTest.hpp"
#include "engine/device/Device.hpp"
#include "engine/sound/Sound.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "rules/equipment/EquipFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/boards/SoulBoostBoardScene.hpp"
#include "scenes/equipment/EquipListAndSale.hpp"
#include "scenes/equipment/EquipWorkScene.hpp"
#include "scenes/events/RankEventRanking.hpp"
#include "scenes/gacha/GachaTop.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/online/OnlineBattleTop.hpp"
#include "scenes/shops/ExchangeShop.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "scenes/story/StoryList.hpp"
#include "scenes/story/StoryTop.hpp"
#include "scenes/tour/TourDialogs.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"

#include <utility>

PictureTour::PictureTour(Application& application, TourAlbum& album) : Explorer(application), album(album) {
    application.GetSound().Mute("BGM");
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
    BeginBattle();
    application.GetDevice().backKey.Press(); // where he can give up
    Run(MOMENT);
    dynamic_cast<DialogBase&>(*PiledScene()).buttons.front()->OnForceClick();
    ReachHome();
    BeginBattle();
    BattleManager::Instance()->isAutoPlay = true;
    for (constexpr double WHILE = 10; ActivePage<Battle>(); WritePicture()) {
        ReadStory();
        Run(WHILE);
    }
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
        ReadStory();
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
    SetOut();
}

void PictureTour::SetOut() {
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

void PictureTour::FollowPlans() {
    BoostSomebody();
    LookAtWorn();
    WinEventBattle();

    TapTo<RankEventRanking>(
        [](RankEventRanking& ranking) { ranking.Setup(RankEventRanking::RankType::MaxScore, false); });
    WaitFor(RankEventRanking::TAG);
    Settle();
    if (const auto ranking = ActivePage<RankEventRanking>(); ranking->PlaceCount() > 0) // nobody is on Mondays
        ranking->OnPlace(0);
    Settle();
    ReachHome();

    GoTo<ExchangeShop>();
    ReachHome();

    GoTo<GachaTop>().packs->panels.back()->gashaButton->OnForceClick(); // several at once bring a present
    ReachHome();

    MakeWithoutRoom();
}

void PictureTour::BoostSomebody() {
    constexpr std::int32_t NEXT_TO_CORE = 4;
    const auto& board = GoTo<SoulBoostBoardScene>();
    board.BoostBoard->Panel(NEXT_TO_CORE).PanelButton->OnForceClick();
    Run(MOMENT);
    board.BoostButton->OnForceClick();
    ReachHome();
}

/// To sell it.
void PictureTour::LookAtWorn() {
    const auto& list = GoTo<EquipListAndSale>().List;
    for (const auto& piece : EquipFunction::UserEquip())
        if (EquipFunction::CheckCharacterEquip(piece.id) && !piece.favorite)
            return list->Click(piece.id), ReachHome();
    ReachHome();
}

/// Only this device believes that there is none, until it starts again.
void PictureTour::MakeWithoutRoom() {
    const std::int64_t room = ItemParameter::GetItemCountLimit(master::ItemCategory::EQUIPMENT, -1);
    const auto& workshop = GoTo<EquipCreate>();
    for (const auto& icon : workshop.List->List->IconBaseList())
        if (!workshop.PowerupButton->IsTouchable() && icon->GetGameObject().ActiveInHierarchy()) { // he can't pay yet
            static_cast<const NvEquipListIcon&>(*icon).EquipIcon->Button->OnForceClick();
            Run(0.1);
        }
    auto& pieces = Player().item.equipItems;
    while (std::int64_t(pieces.size()) < room)
        pieces.emplace_back(
            Zephyk::Api::EquipmentInfo{.equipmentInsId = -2 - std::int64_t(pieces.size()), .equipmentId = 1});
    workshop.PowerupButton->OnForceClick();
    ReachHome();
}

void PictureTour::WinEventBattle() {
    constexpr std::int32_t BATTLE = 50'001'002; // counts towards the hardest one
    TapTo<StoryDetail>([](StoryDetail& detail) {
        detail.Setup(StoryFunction::GetBattleType(BATTLE), StoryFunction::GetStoryTopId(BATTLE), BATTLE,
                     DifficultyType::Normal);
    });
    WaitFor(StoryDetail::TAG);
    Settle();
    SetOut();
    ReachHome();
}

void PictureTour::Press(ButtonExpansion& button, const std::string& nextTag) {
    button.OnForceClick();
    Run(MOMENT);
    constexpr int MOST = 40;
    const auto isThere = [&] { return CurrentSceneTag() == nextTag && CurrentScene()->IsUsable(); };
    for (int moments = 0; !isThere(); moments++) {
        if (moments == MOST)
            throw std::runtime_error("there is no way to " + nextTag);
        if (PiledScene())
            Answer();
        Run(MOMENT);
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
        ReadStory();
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

/// Takes a picture of whatever comes for the first time, once it is there, or when it goes already.
void PictureTour::Step() {
    Explorer::Step();
    constexpr int READY = 40; // frames in which lists and pictures have come
    const Ref<SceneBase> top = CurrentScene();
    const SceneState state = top ? top->GetSceneState() : SceneState::Done;
    const bool isGoing = state == SceneState::Out && framesShown > 0 && framesShown < READY;
    framesShown = state == SceneState::Wait && top == shown ? framesShown + 1 : 0;
    shown = top;
    if ((framesShown >= READY || isGoing) && !IsDone() && album.Add(application))
        known.insert(NameOf(*top));
}

bool PictureTour::IsDone() const {
    return known.contains(NameOf(*CurrentScene()));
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
            throw std::runtime_error("nothing is to be seen of " + CurrentSceneTag());
        Run(MOMENT);
    }
}
