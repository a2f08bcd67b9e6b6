#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/GashaGroup.hpp"
#include "data/master/TutorialGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/math/FreeRandom.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "protocol/messages/social/ProfileMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/gacha/GashaFunction.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/characters/CharacterSelect.hpp"
#include "scenes/gacha/GachaProduction.hpp"
#include "scenes/gacha/GachaResult.hpp"
#include "scenes/gacha/GachaTop.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/startup/SelectInitDownload.hpp"
#include "scenes/story/StoryList.hpp"
#include "scenes/tutorial/OpeningMovieScene.hpp"
#include "scenes/tutorial/TutorialBattles.hpp"
#include "scenes/tutorial/TutorialGuideDialog.hpp"
#include "shell/chrome/BackdropHold.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIMenuMask.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/NameInputDialog.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/platform/NvAdjust.hpp"

// What a new player does, one step after the other. Each begins anew when the game ended in the middle of it.

namespace {

using State = TutorialFunction::State;

std::string AnyName() {
    std::vector<std::string> ids;
    for (const user_first_name& name : user_first_name::data())
        ids.push_back(name.localize_id);
    return ids.empty() ? "" : Localized(ids[std::size_t(FreeRandom::Next(0, int(ids.size())))]);
}

Routine StateProc(State state) {
    const InputHold hold;
    Answer stored;
    TutorialFunction::SetState(state, stored.Hand());
    co_yield stored;
}

/// Home knows his name, but the title doesn't yet.
bool IsNamed() {
    const std::string& name = Player().common.name;
    return !name.empty() && name != "PLAYER";
}

/// Asks until the player is sure, and the server likes the name.
Routine NameProc() {
    constexpr int LONGEST = 10;
    std::string proposed = AnyName(); // then what he wrote, to be corrected
    for (bool isAccepted = false; !isAccepted;) {
        AnswerOf<std::string> name;
        co_yield Question::In<NameInputDialog>([proposed, answer = name.Hand()](NameInputDialog& dialog) {
            dialog.SetupInputText(proposed, "", LONGEST, true);
            dialog.SetupTopMessage("USS_0100");
            dialog.SetupBottomMessage("USS_0101");
            dialog.SetupDecideButton("CMN_0122", answer);
        });
        if (!name)
            continue;
        proposed = *name;
        const Question sure = Question::YesNo(Localized("TUT_5000", {*name}));
        co_yield sure;
        if (!sure.IsYes())
            continue;
        Answer refused;
        co_yield ClientRequest::UpdateUserName(
            {.playerName = *name}, {}, Free([refuse = refused.Hand()](const Zephyk::Api::UpdateUserNameResponse&) {
                refuse();
                return AfterRefusal::GoOn;
            }));
        isAccepted = !refused.HasCome();
        if (!isAccepted)
            co_yield Question::Warning(Localized("USS_0200"));
    }
}

/// Somebody from the valley tells what comes next: on the screen below, or on another one.
Routine TellProc(std::int32_t demoId, bool leadsOn = false) {
    co_yield SceneRoot::Instance()->PieldSceneCheckProc();
    Answer told;
    StoryFunction::OpenStoryDemo(demoId, told.Hand(), false, true, leadsOn);
    co_yield told;
}

/// Where it stays dark until somebody tells what comes next.
Routine GoInTheDark(std::string tag, Callback onLoad = {}, Callback onFinish = {}) {
    const SceneRoot::ChangeRequest request{
        .sceneTag = tag, .onLoad = onLoad, .onFinish = onFinish, .pattern = SceneRoot::FadePattern::Stays};
    while (!SceneRoot::Instance()->ChangeScene(request))
        co_yield NextFrame;
}

/// Leaves one control free, and says what it is for.
class Pointing {
public:
    Pointing(const ButtonExpansion& control, UIMenuMask::PositionType place, std::int32_t textNumber) {
        mask->Show();
        mask->Setting(control.GetTransform());
        mask->UpdateMask(true);
        mask->ShowNavi(place, textNumber);
    }
    Pointing(const Pointing&) = delete;
    ~Pointing() {
        if (mask)
            mask->Hide();
    }

private:
    Ref<UIMenuMask> mask = GeneralRoot::Instance()->UiTutorial();
};

/// He chooses his first draw where he will choose all others. It may be behind him already: the server knows.
Routine ChooseDrawProc(Ref<GachaTop> top) {
    constexpr std::int32_t FREE = 7220;
    const Ref<GachaTopInfoItem> offer = top->packs->panels.front();
    if (!offer->GetGameObject().ActiveInHierarchy()) {
        co_yield TutorialFunction::SyncStateAndFlags();
        co_return;
    }
    const Pointing pointing(*offer->gashaButton, UIMenuMask::PositionType::Up, FREE);
    while (top && !top->tutorialGashaPackData)
        co_yield NextFrame;
}

/// When the server refuses the draw, that also tells whether it is still to come. The film shows who has answered.
Routine DrawProc() {
    Answer shown;
    co_yield GoTo(GachaTop::TAG, {}, shown.Hand());
    co_yield shown;
    const Ref<GachaTop> top = dynamic_cast<GachaTop*>(ActiveScene().Get());
    while (top && TutorialFunction::GetState() == State::FinishedInputName) {
        co_yield ChooseDrawProc(top);
        if (!top || !top->tutorialGashaPackData)
            continue;
        const gasha_series series = *top->tutorialGashaSeriesData;
        const gasha_pack pack = *std::exchange(top->tutorialGashaPackData, {});
        co_yield Question::In([=](CommonDialog& dialog) {
            dialog.SetupNotice(GashaFunction::GetGashaSeriesName(series),
                               GashaFunction::GetFlavor(pack) + "\n\n" +
                                   Localized("GSH_0101", {GashaFunction::GetLotteryNum(pack)}));
        });
        AnswerOf<Zephyk::Api::ExecuteGashaResponse> drawn;
        const CallbackOf<Zephyk::Api::ExecuteGashaResponse> take = drawn.Hand();
        co_yield ClientRequest::ExecuteGasha(
            pack.gasha_pack_id, Free([take](bool isSuccess, const Zephyk::Api::ExecuteGashaResponse& reply) {
                if (isSuccess)
                    take(reply);
            }));
        if (!drawn) {
            co_yield TutorialFunction::SyncStateAndFlags();
            continue;
        }
        co_yield StateProc(State::FinishedGasha);
        co_yield GachaProduction::ShowProc(series.gasha_series_id, *drawn, true);
        co_return;
    }
    TutorialFunction::GoNext(); // somebody has drawn before
}

/// He has seen who came. At home they become a party.
Routine DrawnProc() {
    constexpr std::int32_t WELL_DONE = 1210;
    const Ref<GachaResult> result = dynamic_cast<GachaResult*>(ActiveScene().Get());
    while (result && result->shouldWaitTutorial)
        co_yield NextFrame;
    if (!result)
        co_return;
    const InputHold hold;
    co_yield TellProc(WELL_DONE, true);
    TutorialFunction::GoNext();
}

/// The game puts the first party together. The player only has to agree.
Routine PartyProc(Callback onSaved) {
    constexpr std::int32_t LINED_UP = 1220, AGREE = 7210;
    Answer shown, decided;
    co_yield GoTo(CharacterSelect::TAG, {}, shown.Hand());
    co_yield shown;
    const Ref<CharacterSelect> select = dynamic_cast<CharacterSelect*>(ActiveScene().Get());
    if (!select)
        co_return; // the game has gone back to the title
    AnswerOf<TeamingType> type;
    while (!type)
        co_yield TeamingPopup::OpenTeamingPopup(type.Hand(), true);
    select->SuccessAutoParty(*type);
    co_yield TellProc(LINED_UP);
    if (!select)
        co_return;
    select->Decided = decided.Hand();
    const Pointing pointing(*select->decideButton, UIMenuMask::PositionType::Center, AGREE);
    co_yield decided;
    if (decided.HasCome())
        onSaved();
}

/// The second battle is the first of the story. He fights it with whom he has.
Routine ChooseSecondBattle() {
    constexpr std::int32_t CHOOSE = 1235;
    const auto setUp = [](Select6_3& select) {
        select.Setup(story_main::data().begin()->story_master_normal_id, 0, true);
    };
    Answer shown;
    co_yield GoInTheDark(Select6_3::TAG, FillScene<Select6_3>(setUp, &ActiveScene), shown.Hand());
    co_yield shown;
    if (!shown.HasCome())
        co_return;
    co_yield TellProc(CHOOSE);
}

/// Home lies in the dark behind it: there is nothing for him to do yet.
Routine GreetProc(State state) {
    constexpr std::int32_t WELCOME = 1200, DRAW = 1205;
    const BackdropHold backdrop;
    if (state == State::Downloaded) {
        if (!IsNamed()) {
            co_yield TellProc(WELCOME);
            co_yield NameProc();
        }
        co_yield StateProc(State::FinishedInputName);
    }
    co_yield TellProc(DRAW, true);
}

Routine HomeProc(State state) {
    constexpr std::int32_t PARTY = 1215, HAS_PARTY = 1225, BATTLE = 1230, FOUGHT = 1400, FILM = 1405;
    const InputHold hold; // all that the player has to do lies over it
    if (state < State::FinishedGasha) {
        co_yield GreetProc(state);
        co_yield DrawProc();
        co_return;
    }
    if (state < State::FinishedEditParty) {
        co_yield TellProc(PARTY, true);
        Answer hasParty;
        co_yield PartyProc(hasParty.Hand());
        if (!hasParty.HasCome())
            co_return;
        co_yield StateProc(State::FinishedEditParty);
        co_yield TellProc(HAS_PARTY, true);
    }
    if (state < State::FinishedSecondBattle) {
        co_yield TellProc(BATTLE, true);
        co_yield ChooseSecondBattle();
        co_return;
    }
    co_yield TellProc(FOUGHT);
    co_yield ActiveScene()->TutorialProc();
    co_yield TellProc(FILM, true);
    co_yield StateProc(State::OpeningMovie);
    TutorialFunction::GoNext();
}

Routine AfterOpeningMovieProc() {
    co_yield StateProc(State::FinishedAll);
    NvAdjust::TrackEvent(NvAdjust::AdjustTutorial);
    co_yield ClientRequest::CheckNewDay({.nonce = NewNonce()});
    co_yield ClientRequest::GetNotificationStatus();
    TutorialFunction::GoNext();
}

/// The guide that a screen has; none when the player knows it.
std::optional<TutorialFunction::Flag> GuideOf(const std::string& sceneTag) {
    using Flag = TutorialFunction::Flag;
    constexpr const char* RANK_EVENT_TAG = "RankEventTop";
    if (sceneTag == RANK_EVENT_TAG && Player().rankEventData.status < std::int32_t(RankEventStatus::Open))
        return {};
    static const std::map<std::string, Flag> GUIDES{{"OnlineBattleTop", Flag::Online},
                                                    {"EquipCreate", Flag::Blacksmith},
                                                    {"EquipChange", Flag::Equip},
                                                    {"SoulBoostBoardScene", Flag::Sign},
                                                    {"ExchangeShopSelect", Flag::Exchange},
                                                    {"ExchangeShopListAll", Flag::Exchange},
                                                    {"AssistPhrase", Flag::AssistPhrase},
                                                    {"MissionListAll", Flag::Mission},
                                                    {"CharacterListScene", Flag::CharaList},
                                                    {"CharacterBonusDialog", Flag::CharaBonus},
                                                    {"CharacterLvupScene", Flag::LvUpChara},
                                                    {"CharacterSkillLvupScene", Flag::LvUpSkill},
                                                    {"EquipListAndSale", Flag::EquipList},
                                                    {"Honor", Flag::Honor},
                                                    {RANK_EVENT_TAG, Flag::RankEvent}};
    const auto found = GUIDES.find(sceneTag);
    const auto* const stories = dynamic_cast<const StoryList*>(ActiveScene().Get());
    std::optional<Flag> flag;
    if (found != GUIDES.end())
        flag = found->second;
    else if (stories && stories->SceneTag() == sceneTag && stories->GetStoryType() == StoryType::Train)
        flag = Flag::Train;
    return flag && TutorialFunction::GetFlag(*flag) ? std::nullopt : flag;
}

Routine GuideProc(std::string sceneTag) {
    const Ref<SceneBase> active = ActiveScene();
    const bool isActive = active && active->SceneTag() == sceneTag; // else it lies over another one, or over none yet
    if (const auto flag = GuideOf(sceneTag)) {
        const InputHold hold;
        const BackdropHold backdrop;
        if (isActive)
            co_yield SceneRoot::Instance()->PieldSceneCheckProc();
        co_yield TutorialGuideDialog::ShowOnce(*flag);
    }
    if (auto* const guided = dynamic_cast<GuidedScreen*>(active.Get()); guided && isActive)
        guided->OnFinishTutorial();
}

/// Whoever comes back to a battle that he has left isn't told again.
Routine SecondBattleProc() {
    constexpr std::int32_t CHOSEN = 1240;
    const InputHold hold;
    if (ActiveScene()->SceneTag() == Select6_3::TAG)
        co_yield TellProc(CHOSEN, true);
    TutorialBattles::BeginSecond();
}

/// A dialog that opens just now, such as that of a lost connection, would else hold the player where he is.
Routine GoNextProc() {
    SceneRoot& root = *SceneRoot::Instance();
    co_yield UntilSettled();
    switch (TutorialFunction::GetState()) {
    case State::None:
        TutorialBattles::BeginFirst();
        break;
    case State::FinishedFirstBattle:
        co_yield GoTo(SelectInitDownload::TAG);
        break;
    case State::FinishedSelectBattle:
        co_yield SecondBattleProc();
        break;
    case State::OpeningMovie:
        co_yield GoTo<OpeningMovieScene>([](OpeningMovieScene& film) {
            film.Setting(Free([] { SceneRoot::Instance()->StartCoroutine(AfterOpeningMovieProc()); }));
        });
        break;
    case State::FinishedAll:
        while (!root.ChangeNewDayScene(true))
            co_yield NextFrame;
        break;
    default:
        co_yield GoInTheDark(Home::TAG);
    }
}

}

void TutorialFunction::GoNext() {
    SceneRoot::Instance()->StartCoroutine(GoNextProc());
}

void TutorialFunction::OnTriggerSceneDoneStart(const std::string& sceneTag) {
    const State state = GetState();
    if (sceneTag == Home::TAG && state >= State::Downloaded && state < State::OpeningMovie)
        SceneRoot::Instance()->StartCoroutine(HomeProc(state));
    else if (sceneTag == GachaResult::TAG && state == State::FinishedGasha)
        SceneRoot::Instance()->StartCoroutine(DrawnProc());
    else if (state == State::FinishedAll)
        SceneRoot::Instance()->StartCoroutine(GuideProc(sceneTag));
}
