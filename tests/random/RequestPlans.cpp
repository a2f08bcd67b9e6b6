#include "random/LostRequests.hpp"

#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/StoryGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/AllMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/equipment/EquipFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/account/AccountCooperationDialog.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/boards/SoulBoostBoardScene.hpp"
#include "scenes/equipment/EquipListAndSale.hpp"
#include "scenes/events/RankEventTop.hpp"
#include "scenes/friends/FriendList.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/menu/LanguageSelect.hpp"
#include "scenes/menu/OptionScene.hpp"
#include "scenes/menu/PlayerInfo.hpp"
#include "scenes/menu/ProfileChoice.hpp"
#include "scenes/shops/ExchangeShop.hpp"
#include "scenes/story/RecoveryMethodDialogs.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "scenes/story/StoryList.hpp"
#include "shell/dialogs/NameInputDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/web/WebViewPopup.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Profile.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/agent/Rating.hpp"
#include "standin/agent/Stamina.hpp"
#include "standin/agent/Story.hpp"

#include <algorithm>

// What takes several right steps.

using namespace Zephyk::Api;

void LostRequests::FollowPlans() {
    Insist({SetHonorRequest::CmdId}, [this] { ChooseTitle(); });
    Insist({SearchUserRequest::CmdId}, [this] { SearchSomebody(); });
    Insist({ApproveFriendRequestRequest::CmdId}, [this] { AnswerFriend(&FriendListItem::yesButton); });
    Insist({RejectFriendRequestRequest::CmdId}, [this] { AnswerFriend(&FriendListItem::noButton); });
    Insist({SetOptionsRequest::CmdId}, [this] { ChangeLanguage(); });
    Insist({UnlockBoostPanelRequest::CmdId}, [this] { Boost(1); });
    Insist({UnlockBoostBoardRequest::CmdId}, [this] { Boost(SoulBoostBoard::CORE); });
    Insist({SellEquipmentRequest::CmdId}, [this] { LosePieces(true); });
    Insist({DisassembleEquipmentRequest::CmdId}, [this] { LosePieces(false); });
    Insist({SetEquipmentLockFlagRequest::CmdId},
           [] { EquipFunction::UpdateFavorite((*EquipFunction::UserEquip().begin()).id); });
    Insist({UpdateUserNameRequest::CmdId}, [this] { ChangeName(); });
    Insist({ReshuffleTradingItemListRequest::CmdId}, [this] { WantOtherGoods(); });
    Insist({GetSnsListRequest::CmdId, RegisterHvrIdRequest::CmdId, UnregisterSnsIdRequest::CmdId},
           [this] { LinkAccount(); });
    Insist({CheckBattleSessionRequest::CmdId}, [this] { LeaveBattle(); });
    Insist({GetRatingBattleInfoRequest::CmdId, PlayRatingBattleRequest::CmdId, GetResultRatingBattleRequest::CmdId},
           [this] { LeaveRatedBattle(); });
    Insist({RecoverStaminaRequest::CmdId}, [this] { Recover(); });
    Insist({RecoverOnlineStaminaRequest::CmdId}, [this] { RecoverOnline(); });
    Insist({RecoverStoryBattleRequest::CmdId}, [this] { TrainAgain(); });
    Insist({GetRankingEventRankingRewardRequest::CmdId}, [this] { VisitStorm(); });
}

void LostRequests::Insist(std::set<std::uint16_t> commands, const std::function<void()>& steps) {
    constexpr int MOST = 15; // times
    const auto isOpen = [this](std::uint16_t command) { return next.at(command) != Fault::None; };
    plans = std::move(commands);
    for (const auto& [command, name] : names)
        servers.game.agent.SetOrder(command, {});
    Arm();
    for (int times = 0; times < MOST && std::ranges::any_of(plans, isOpen); times++) {
        lastPress = "on purpose";
        steps();
        Run(MOMENT);
        if (IsPlaying() && !PiledScene())
            TapTo(Home::TAG); // the back key leads into lists again that lie on the way
        ReachHome();
        CompareBeliefs();
    }
    plans.clear();
    Arm();
}

template <class Change>
void LostRequests::ChangeWorld(Change change) {
    {
        const auto lock = servers.game.world.Lock();
        change(Player());
    }
    StartAgain();
    ReachHome();
}

template <class Page>
Page& LostRequests::Open() {
    OpenDialog(Page::TAG);
    WaitFor(Page::TAG);
    Run(MOMENT);
    return dynamic_cast<Page&>(*CurrentScene());
}

void LostRequests::ChooseTitle() {
    Honor& titles = Open<Honor>();
    const auto isNew = [&titles](const Honor::Entry& title) { return title.id != titles.Chosen(); };
    titles.OnCheck(std::ranges::find_if(titles.Entries(), isNew)->id);
}

void LostRequests::SearchSomebody() {
    FriendList& friends = GoTo<FriendList>();
    friends.OnTabButtonPressed(int(FriendList::Tab::Search));
    friends.searchInputField->SetText(StandIn::FriendCode(StandIn::FIRST_NEIGHBOUR));
    friends.OnClickSearch();
}

/// A neighbour has asked.
void LostRequests::AnswerFriend(Ref<ButtonExpansion> FriendListItem::* answer) {
    ChangeWorld([](StandIn::Player& player) {
        auto& known = player.Get<StandIn::Friends>();
        known.friends.erase(StandIn::FIRST_NEIGHBOUR);
        known.requests = {StandIn::FIRST_NEIGHBOUR};
    });
    FriendList& friends = GoTo<FriendList>();
    friends.OnTabButtonPressed(int(FriendList::Tab::Waiting));
    Run(MOMENT);
    (static_cast<FriendListItem&>(*friends.list->IconBaseList().front()).*answer)->OnForceClick();
}

void LostRequests::ChangeLanguage() {
    Open<OptionScene>().OnLaunguageChangeButtonPressed();
    WaitFor(LanguageSelect::TAG);
    Run(MOMENT);
    const auto& select = dynamic_cast<LanguageSelect&>(*CurrentScene());
    const bool isEnglish = LanguageMasterData::ViewLanguage() == Language::English;
    select.languageSelectButton[isEnglish ? 0 : 1]->OnForceClick();
    select.buttons.back()->OnForceClick();
}

/// The core opens the next board, once its own is full.
void LostRequests::Boost(int panel) {
    constexpr std::int64_t THIRTY_PANELS = (std::int64_t(1) << 31) - 2, LEVEL_100 = 130'000;
    std::int32_t who = -1;
    ChangeWorld([&who, panel](StandIn::Player& player) {
        const auto isNew = [](const CharacterInfo& one) {
            return one.boostList.size() == 1 && one.boostList[0].boostFlag == 0;
        };
        CharacterInfo& next = *std::ranges::find_if(player.Get<StandIn::Characters>().owned, isNew);
        if (panel == SoulBoostBoard::CORE)
            next.boostList[0].boostFlag = THIRTY_PANELS;
        StandIn::Characters::AddExperience(next, LEVEL_100);
        who = next.characterId;
    });
    TapTo<SoulBoostBoardScene>([who](SoulBoostBoardScene& kite) { kite.Setting(who); });
    WaitFor(SoulBoostBoardScene::TAG);
    Settle();
    const SoulBoostBoardScene& kite = *ActivePage<SoulBoostBoardScene>();
    kite.BoostBoard->Panel(panel).PanelButton->OnForceClick();
    Run(MOMENT);
    kite.BoostButton->OnForceClick();
}

void LostRequests::LosePieces(bool isSale) {
    EquipListAndSale& list = GoTo<EquipListAndSale>();
    if (!isSale)
        list.OnMode();
    for (const auto& piece : EquipFunction::UserEquip())
        if (!piece.favorite && !EquipFunction::CheckCharacterEquip(piece.id)) {
            list.List->Click(piece.id);
            Run(MOMENT);
            if (list.SaleButton->IsTouchable()) // some can't be taken apart
                break;
        }
    list.OnRequest();
}

void LostRequests::ChangeName() {
    Open<PlayerInfo>().OnNameInput();
    WaitFor(NameInputDialog::TAG);
    Run(MOMENT);
    auto& dialog = dynamic_cast<NameInputDialog&>(*CurrentScene());
    dialog.TextInputField->SetText("Nadia" + std::to_string(random() % 100));
    dialog.OnValueChanged();
    dialog.DecideButton->OnForceClick();
}

/// There are others once a day.
void LostRequests::WantOtherGoods() {
    ChangeWorld([this](StandIn::Player&) { servers.game.world.clockAhead += std::chrono::hours(24); });
    GoTo<ExchangeShop>().OnClickShuffle();
}

/// Or takes the link back, if there is one.
void LostRequests::LinkAccount() {
    constexpr int MOST = 8; // dialogs
    SceneRoot::Instance()->StartCoroutine(AccountCooperationDialog::RegistryOpen());
    for (int dialogs = 0; dialogs < MOST; dialogs++) {
        Run(MOMENT);
        const auto* const page = dynamic_cast<WebViewPopup*>(CurrentScene().Get());
        if (!page && PiledScene())
            Answer();
        else if (page)
            for (const WebParagraph* const row : page->view->GetGameObject().GetInChildren<WebParagraph>())
                if (row->Words() == "Juniper")
                    row->button->OnForceClick();
    }
}

void LostRequests::LeaveBattle() {
    constexpr std::int32_t BATTLE = 10100400;
    constexpr int MOST = 40; // moments
    TapTo<StoryDetail>([](StoryDetail& detail) {
        detail.Setup(StoryType::Episode, StoryFunction::GetStoryTopId(BATTLE), BATTLE, DifficultyType::Normal);
    });
    WaitFor(StoryDetail::TAG);
    Settle();
    ActivePage<StoryDetail>()->startButton->OnForceClick();
    for (int moments = 0; moments < MOST && !ActivePage<Battle>(); moments++) {
        Run(MOMENT);
        if (!ActivePage<Battle>())
            Answer();
    }
    StartAgain();
}

/// Once both are through loading. That counts as a defeat.
void LostRequests::LeaveRatedBattle() {
    const auto begin = []() -> Routine {
        co_yield ClientRequest::GetRatingBattleInfo({});
        co_yield ClientRequest::PlayRatingBattle({.sessionInfo = UserDataRoot::Instance()->sessionInfo,
                                                  .enemyUid = StandIn::FIRST_NEIGHBOUR,
                                                  .enemyName = "Bo"});
        Saves().onlineData.SetSession(UserDataRoot::Instance()->sessionInfo);
    };
    ChangeWorld([](StandIn::Player& player) { player.Get<StandIn::Rating>().fullAt = 0; });
    SceneRoot::Instance()->StartCoroutine(begin());
    Run(2 * MOMENT);
    StartAgain();
}

/// With what he has kept for later.
void LostRequests::Recover() {
    ChangeWorld([](StandIn::Player& player) {
        auto& stamina = player.Get<StandIn::Stamina>();
        stamina.fullAt = player.Now() + StandIn::Stamina::HEALING_SECONDS * 1000 * stamina.max;
        stamina.tank = stamina.tankMax;
    });
    StoryFunction::RecoverStamina({});
    WaitFor(RecoveryMethodSelectDialog::TAG);
    Run(MOMENT);
    const auto& ways = dynamic_cast<const RecoveryMethodSelectDialog&>(*CurrentScene());
    static_cast<RecoveryMethodSelectItem&>(*ways.list->IconBaseList().front()).button->OnForceClick();
    Run(MOMENT);
    Answer();
}

/// No screen offers that.
void LostRequests::RecoverOnline() {
    ChangeWorld([](StandIn::Player& player) {
        auto& rating = player.Get<StandIn::Rating>();
        rating.fullAt = player.Now() + StandIn::Rating::HEALING_SECONDS * 1000;
    });
    ClientRequest::RecoverOnlineStamina(
        {.isUseStone = 1, .nonce = NewNonce()},
        Free([](const RecoverOnlineStaminaResponse& reply) { ::Player().item.UpdateStones(reply.stoneTotalCount); }));
}

/// There was no training left today.
void LostRequests::TrainAgain() {
    const story_train row = *story_train::data().begin();
    ChangeWorld([&row](StandIn::Player& player) {
        player.Get<StandIn::Story>().trainings[row.battle_id] = {.trainBattleId = row.battle_id,
                                                                 .updateDate = player.Now()};
    });
    StoryList::Open(StoryType::Train, StoryFunction::GetStoryTopId(row.story_master_id), StoryList::From::Top,
                    row.story_master_id);
    WaitFor(StoryList::TagOf(StoryType::Train));
    Settle();
    ActivePage<StoryList>()->OnClickBattle(row.story_master_id);
}

/// The places of its last time are still to be rewarded.
void LostRequests::VisitStorm() {
    ChangeWorld([](StandIn::Player& player) { player.Get<StandIn::RankingEvent>().paidRankings.clear(); });
    TapTo(RankEventTop::TAG);
    Run(MOMENT);
    Settle();
}
