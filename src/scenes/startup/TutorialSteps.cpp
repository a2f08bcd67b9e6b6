#include "assets/LanguageMasterData.hpp"
#include "data/TimeFunction.hpp"
#include "data/master/TutorialGroup.hpp"
#include "engine/math/FreeRandom.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "protocol/messages/social/ProfileMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/startup/SelectInitDownload.hpp"
#include "scenes/startup/TutorialBattles.hpp"
#include "scenes/startup/TutorialFunction.hpp"
#include "scenes/story/StoryList.hpp"
#include "scenes/tutorial/OpeningMovieScene.hpp"
#include "scenes/tutorial/TutorialGuideDialog.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/NameInputDialog.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/platform/NvAdjust.hpp"

// What a new player does, one step after the other. Each begins anew when the game ended in the middle of it. The first
// draw and the first party aren't there yet: their steps count as taken.

namespace {

using State = TutorialFunction::State;

std::string AnyName() {
    std::vector<std::string> ids;
    for (const user_first_name& name : user_first_name::data())
        ids.push_back(name.localize_id);
    return ids.empty() ? ""
                       : LanguageMasterData::GetLocalizeText(ids[std::size_t(FreeRandom::Next(0, int(ids.size())))]);
}

Routine StateProc(State state) {
    const InputHold hold;
    Answer stored;
    TutorialFunction::SetState(state, stored.Hand());
    co_yield stored;
}

/// Asks until the player is sure, and the server likes the name.
Routine NameProc() {
    constexpr int LONGEST = 10;
    const auto name = std::make_shared<std::string>();
    for (bool isAccepted = false; !isAccepted;) {
        co_yield Question::In<NameInputDialog>([name](NameInputDialog& dialog) {
            dialog.SetupInputText(AnyName(), "", LONGEST);
            dialog.SetupTopMessage("USS_0100");
            dialog.SetupBottomMessage("USS_0101");
            dialog.SetupDecideButton("CMN_0122", Free([name](const std::string& text) { *name = text; }));
        });
        const Question sure = Question::YesNo(LanguageMasterData::GetLocalizeText("TUT_5000", {*name}));
        co_yield sure;
        if (!sure.IsYes())
            continue;
        const auto status = std::make_shared<int>(0);
        co_yield ClientRequest::UpdateUserName({.playerName = *name}, {},
                                               Free([status](const Zephyk::Api::UpdateUserNameResponse& refusal) {
                                                   *status = refusal.resultStatus;
                                                   return false;
                                               }));
        isAccepted = *status == 0;
        if (!isAccepted)
            co_yield Question::In([](CommonDialog& dialog) {
                dialog.SetWarining();
                dialog.SetupNotice(LanguageMasterData::GetLocalizeText("USS_0200"), {});
            });
    }
}

/// The second battle is the first of the story. He fights it with whom he has.
void ChooseSecondBattle() {
    ChangeTo<Select6_3>([](Select6_3& select) {
        select.Setup(story_main::data().begin()->story_master_normal_id, 0, false);
        select.SetBack(Free([] {}));
    });
}

Routine HomeProc(State state) {
    if (state == State::Downloaded)
        co_yield NameProc();
    if (state < State::FinishedEditParty)
        co_yield StateProc(State::FinishedEditParty);
    if (state < State::FinishedSecondBattle)
        co_return ChooseSecondBattle();
    co_yield SceneRoot::Instance()->ActiveScene()->TutorialProc();
    co_yield StateProc(State::OpeningMovie);
    TutorialFunction::GoNext();
}

Routine AfterOpeningMovieProc() {
    co_yield StateProc(State::FinishedAll);
    NvAdjust::TrackEvent(NvAdjust::AdjustTutorial);
    co_yield ClientRequest::CheckNewDay({.nonce = TimeFunction::NowUnixTime()});
    co_yield ClientRequest::GetNotificationStatus();
    TutorialFunction::GoNext();
}

/// The guide that a screen has; none when the player knows it.
std::optional<TutorialFunction::Flag> GuideOf(const std::string& sceneTag) {
    using Flag = TutorialFunction::Flag;
    static const std::map<std::string, Flag> GUIDES{{"OnlineBattleTop", Flag::Online},
                                                    {"EquipCreate", Flag::Blacksmith},
                                                    {"EquipChange", Flag::Equip},
                                                    {"SoulBoostBoardScene", Flag::Sign},
                                                    {"ExchangeShopSelect", Flag::Exchange},
                                                    {"ExchangeShopListAll", Flag::Exchange},
                                                    {"AssistPhrase", Flag::AssistPhrase},
                                                    {"MissionListAll", Flag::Mission},
                                                    {"CharacterListScene", Flag::CharaList},
                                                    {"EquipListAndSale", Flag::EquipList},
                                                    {"Honor", Flag::Honor}};
    const auto found = GUIDES.find(sceneTag);
    const auto* const stories = dynamic_cast<const StoryList*>(SceneRoot::Instance()->ActiveScene().Get());
    std::optional<Flag> flag;
    if (found != GUIDES.end())
        flag = found->second;
    else if (stories && stories->SceneTag() == sceneTag && stories->GetStoryType() == StoryType::Train)
        flag = Flag::Train;
    return flag && TutorialFunction::GetFlag(*flag) ? std::nullopt : flag;
}

Routine GuideProc(std::string sceneTag) {
    if (const auto flag = GuideOf(sceneTag))
        co_yield Question::In<TutorialGuideDialog>([flag](TutorialGuideDialog& guide) { guide.Setup(*flag); });
}

}

void TutorialFunction::GoNext() {
    SceneRoot& root = *SceneRoot::Instance();
    switch (GetState()) {
    case State::None:
        TutorialBattles::BeginFirst();
        break;
    case State::FinishedFirstBattle:
        root.ChangeInstantScene(SelectInitDownload::TAG);
        break;
    case State::FinishedSelectBattle:
        TutorialBattles::BeginSecond();
        break;
    case State::OpeningMovie:
        ChangeTo<OpeningMovieScene>([](OpeningMovieScene& film) {
            film.Setting(Free([] { SceneRoot::Instance()->StartCoroutine(AfterOpeningMovieProc()); }));
        });
        break;
    case State::FinishedAll:
        root.ChangeNewDayScene(true);
        break;
    default:
        root.ChangeInstantScene(Home::TAG);
    }
}

void TutorialFunction::OnTriggerSceneDoneStart(const std::string& sceneTag) {
    const State state = GetState();
    if (sceneTag == Home::TAG && state >= State::Downloaded && state < State::OpeningMovie)
        SceneRoot::Instance()->StartCoroutine(HomeProc(state));
    else if (state == State::FinishedAll)
        SceneRoot::Instance()->StartCoroutine(GuideProc(sceneTag));
}
