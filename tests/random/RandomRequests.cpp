// Asks the server for one thing after the other while everything goes wrong. Afterwards the client must know what the
// server knows, and nobody may still wait.

#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/device/Device.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/login/LoginMessages.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "protocol/messages/growth/MissionMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "protocol/messages/online/HistoryMessages.hpp"
#include "protocol/messages/online/PeerMessages.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"
#include "protocol/messages/shop/PackageMessages.hpp"
#include "protocol/messages/shop/ShopMessages.hpp"
#include "protocol/messages/shop/TradingMessages.hpp"
#include "protocol/messages/social/FriendMessages.hpp"
#include "protocol/messages/social/PresentMessages.hpp"
#include "protocol/messages/social/ProfileMessages.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "protocol/messages/story/StaminaMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "random/BadConnection.hpp"
#include "random/Knowledge.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/equipment/EquipFunction.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/agent/Stamina.hpp"
#include "standin/agent/StoneShop.hpp"
#include "standin/agent/Story.hpp"
#include "support/engine/TemporaryFolder.hpp"
#include "support/protocol/LogLines.hpp"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <random>

namespace {

using namespace Zephyk::Api;
using Mirror::OwnItemInfo;

constexpr std::int32_t PASS = 201;

class RandomRequests {
public:
    explicit RandomRequests(int seed);

    void Play(int steps);
    /// Waits for all that runs. What the player can't know is fetched again, as after every start.
    void ComeToRest();
    std::string Faults();

    int Asked() const { return static_cast<int>(handles.size()); }
    int Answered() const { return answered; }
    const std::vector<std::string>& ErrorLog() const { return game.Log(); }

private:
    int Below(int limit) { return static_cast<int>(random() % static_cast<unsigned>(limit)); }
    static ClientRequest& Client() { return *ClientRequest::Instance(); }

    template <class Request, class Reply, RequestFlags FLAGS>
    void Ask(const ApiCall<Request, Reply, FLAGS>&, std::type_identity_t<Request> request,
             std::function<void(const Reply&)> book = {}) {
        AskBy<Reply>([](const auto&... arguments) { return ApiCall<Request, Reply, FLAGS>()(arguments...); },
                     std::move(request), std::move(book));
    }
    /// For operations that are functions.
    template <class Reply, class Call, class Request>
    void AskBy(Call call, Request request, std::function<void(const Reply&)> book = {});
    void AskForSomething();
    void Grow();
    void Spend();
    void Fight();
    void TakePresents();
    void MeetOthers();
    void Settle();
    void ArrangeParty();
    void Dress(std::int32_t partyId);
    void SellSome();
    void ExchangeShards();
    void PassDay();
    void Lock(std::int64_t piece, bool isLocked);
    std::int64_t OnePiece();
    static void Remove(std::int64_t piece);
    static ICommand Play(const PlayStoryBattleRequest& request, const OnSucceeded<PlayStoryBattleResponse>& onSucceeded,
                         const OnFailure<PlayStoryBattleResponse>& onFailure) {
        return ApiCalls::PlayStoryBattle(request, false, -1, onSucceeded, onFailure);
    }

    void Download();

    std::mt19937 random;
    TemporaryFolder folder;
    SmallGame game;
    BadConnection connection{game, random};
    std::vector<ICommand> handles;
    std::vector<std::weak_ptr<int>> callbacks;
    std::function<bool()> abortLast;
    std::int64_t nonce = 1;
    int answered = 0;
    bool isUncertain = true; // the server may have done something that the client didn't hear of
};

RandomRequests::RandomRequests(int seed) : random(static_cast<unsigned>(seed)) {
    game.GetApplication().GetDevice().dataFolder = folder.Path();
    game.GoTo("Home");
    const auto lock = game.world.servers.world.Lock();
    auto& items = game.world.servers.world.GetPlayer(StandInWorld::UID).Get<StandIn::Items>();
    items.counts[{master::ItemCategory::EXP, 1}] = 1'000'000;
    items.counts[{master::ItemCategory::EXCHANGE, 1}] = 500;
    items.counts[{master::ItemCategory::SHARD, 1}] = 5000; // more than its ranks take
    for (std::int32_t material = 1; material <= 40; material++)
        items.counts[{master::ItemCategory::GENERIC_MATERIAL, material}] = 60;
    items.stones.freeStone = 100'000;
    StandIn::Player& player = game.world.servers.world.GetPlayer(StandInWorld::UID);
    AddNeighbours(game.world.servers.world, player);
    StandIn::StoneShop::Buy(player, PASS);
    auto& event = player.Get<StandIn::RankingEvent>();
    event.scores[StandIn::GameDay(game.world.servers.world.Now())] = 10'000;
}

void RandomRequests::Play(int steps) {
    for (int step = 0; step < steps; step++) {
        const int choice = Below(300);
        if (choice < 150)
            AskForSomething();
        else if (choice < 155 && abortLast && abortLast())
            isUncertain = true;
        else if (choice < 158)
            game.world.servers.agent.DropAll();
        else if (choice < 159)
            PassDay();
        else if (choice < 160) {
            SceneRoot::Instance()->ForceTitleBack();
            isUncertain = true;
        }
        for (int frames = Below(12); frames > 0; frames--)
            connection.Step();
    }
}

template <class Reply, class Call, class Request>
void RandomRequests::AskBy(Call call, Request request, std::function<void(const Reply&)> book) {
    if constexpr (requires { request.nonce; })
        request.nonce = nonce++;
    if (Below(15) == 0)
        connection.Disturb(Request::CmdId);
    const auto callback = std::make_shared<int>();
    callbacks.push_back(callback);
    const bool isTold = Below(100) == 0;
    handles.push_back(call(request, Free([this, callback, book](const Reply& reply) {
                               answered++;
                               if (book)
                                   book(reply);
                           }),
                           Free([this, callback, isTold](const Reply&) {
                               // Without a nonce the server may refuse what it has done already.
                               isUncertain = isUncertain || !requires { request.nonce; };
                               return TellPlayerIf(isTold);
                           })));
    abortLast = [] { return Client().AbortRequest<Reply>(); };
}

void RandomRequests::AskForSomething() {
    switch (Below(9)) {
    case 0:
        return Spend();
    case 5:
        return ArrangeParty();
    case 3:
        return MeetOthers();
    case 4:
        return Settle();
    case 1:
        return Fight();
    case 2:
        return TakePresents();
    default:
        return Grow();
    }
}

void RandomRequests::Spend() {
    switch (Below(9)) {
    case 6:
        return Ask(Client().ReshuffleTradingItemList, {.tradingGroupId = 0});
    case 7:
        return Ask(Client().GiveVipReward, {.vipId = PASS});
    case 8:
        return ExchangeShards();
    case 3:
        return SellSome();
    case 4:
        return Ask(Client().TradeMedalItem, {.medalShopItemId = 1 + Below(3), .tradeCount = 1});
    case 0:
        return Ask(Client().PurchasePackageProduct, {.shopPackageId = 1 + Below(3), .purchaseCount = 1});
    case 1:
        return Ask(Client().TradeItem, {.tradingItemId = 1 + Below(20), .tradingCount = 1});
    case 2:
        return Ask(Client().RecoverStamina, {.isUseStone = std::uint8_t(Below(2)), .useItemId = -1});
    default:
        return AskBy<ExecuteGashaResponse>(
            [](const auto&... arguments) { return ApiCalls::ExecuteGasha(arguments...); },
            ExecuteGashaRequest{.gashaId = 1 + Below(7)});
    }
}

void RandomRequests::Fight() {
    if (Below(2) == 0) {
        const auto play = [](const auto&... arguments) { return Play(arguments...); };
        return AskBy<PlayStoryBattleResponse>(play, PlayStoryBattleRequest{.storyId = 10100400,
                                                                           .sallyCharacter1Id = 1 + Below(6),
                                                                           .sallyCharacter2Id = -1,
                                                                           .sallyCharacter3Id = -1,
                                                                           .specialItemId = -1,
                                                                           .manyTimesStamina = 1});
    }
    Ask(Client().GetResultStoryBattle, {.battleResultKbn = std::uint8_t(Below(3)),
                                        .challengeDetailIdField = Below(2) + 10 * Below(2) + 100 * Below(2),
                                        .sessionInfo = UserDataRoot::Instance()->sessionInfo});
}

/// Those that are there, and one that isn't.
void RandomRequests::TakePresents() {
    std::vector<std::int64_t> ids{0};
    for (const PresentBox& present : game.world.Get<StandIn::Presents>().waiting)
        ids.push_back(present.presentBoxId);
    Ask(Client().ReceivePresentBox, {.presentBoxIds = ids}, {[](const ReceivePresentBoxResponse& reply) {
            for (const PbRewardResult& given : reply.givenItemList)
                UserDataRoot::Instance()->itemParameter->UpdateItemInsList(ItemParameter::TAG_PRESENT, given);
            Player().item.UpdateZeny(reply.zeny);
        }});
}

/// Rated battles and friends.
void RandomRequests::MeetOthers() {
    const SessionInfo session = UserDataRoot::Instance()->sessionInfo;
    const std::int64_t neighbour = StandIn::FIRST_NEIGHBOUR + Below(3);
    switch (Below(7)) {
    case 0:
        return Ask(Client().GetRatingBattleInfo, {});
    case 1:
        return Ask(Client().PlayRatingBattle, {.sessionInfo = session, .enemyUid = 2});
    case 2:
        return Ask(Client().GetResultRatingBattle,
                   {.battleResult = BattleResultForZephykApi(Below(4)), .sessionInfo = session},
                   {[this](const auto&) { handles.push_back(Client().RatingTopInfo(false)); }}); // of the stamina
    case 3:
        return Ask(Client().RecoverOnlineStamina, {.isUseStone = 1}, {[](const RecoverOnlineStaminaResponse& reply) {
                       Player().item.UpdateStones(reply.stoneTotalCount);
                   }});
    case 4:
        return Ask(Client().SendFriendRequest, {.otherUserId = neighbour});
    case 5:
        return Ask(Client().ApproveFriendRequest, {.otherUserId = neighbour},
                   {[this](const auto&) { handles.push_back(Client().GetFriendList()); }});
    default:
        return Ask(Client().DissolveFriend, {.otherUserId = neighbour});
    }
}

/// What is left of a kind follows from what there was when the sale began: other changes must not overtake it.
void RandomRequests::SellSome() {
    const std::int32_t kind = Below(2) == 0 ? master::ItemCategory::EXP : master::ItemCategory::GENERIC_MATERIAL;
    if (Client().IsIdle())
        AskBy<SellItemResponse>([](const auto&... arguments) { return ApiCalls::SellItem(arguments...); },
                                SellItemRequest{.itemType = std::uint8_t(kind), .itemId = 1, .itemNum = 1 + Below(4)});
}

void RandomRequests::ExchangeShards() {
    constexpr auto EXCHANGE = master::ItemCategory::EXCHANGE, SHARD = master::ItemCategory::SHARD;
    Ask(Client().ExchangeShards, {.characterIds = {1}}, {[](const ExchangeShardsResponse& reply) {
            for (const ExchangeResult& one : reply.exchangeResults) {
                const std::int64_t shards = ItemParameter::GetItemNum(SHARD, one.characterId);
                ItemParameter::UpdateItem(SHARD, one.characterId, shards - one.consumeShardNum);
                ItemParameter::UpdateItem(EXCHANGE, 1, ItemParameter::GetItemNum(EXCHANGE, 1) + one.gainMedalNum);
            }
        }});
}

void RandomRequests::ArrangeParty() {
    const std::int32_t id = Below(Mirror::Party::PARTY_MAX);
    if (Below(3) == 0)
        return Ask(Client().UpdateMainParty, {.partyId = id},
                   {[=](const auto&) { Player().party.activePartyIndex = id; }});
    PartyInfo party{.partyId = std::uint8_t(id), .partyName = "Party " + std::to_string(Below(100))};
    for (int member = 1; member <= Mirror::Party::MEMBER_MAX; member++)
        party.partyCharacters.push_back({.characterId = std::int16_t(Below(4) == 0 ? -1 : member),
                                         .partyMemberId = std::uint8_t(member),
                                         .equipmentInsIds = {OnePiece(), -1, -1, -1, -1, -1},
                                         .supportSkill = -1});
    if (Below(2) == 0)
        return Ask(Client().UpdatePartyInfo, {.partyInfo = party}, {[=](const auto&) {
                       Player().party.UpdateParty(std::size_t(id), Mirror::Party::PartyInfo(party));
                   }});
    Dress(id);
}

/// One member gets a piece, and the others keep nothing.
void RandomRequests::Dress(std::int32_t partyId) {
    if (Player().party.partyInfo.size() <= std::size_t(partyId))
        return; // their list was lost on its way
    const auto& members = Player().party.partyInfo.at(std::size_t(partyId)).characters;
    const std::int64_t piece = OnePiece();
    const auto owned = Player().item.GetEquip(piece);
    std::array<Mirror::Equips, Mirror::Party::MEMBER_MAX> worn;
    worn.fill(Mirror::CLEAR_EQUIP);
    const std::int32_t part = owned ? EquipFunction::GetEquipData(owned->equipId)->group_id % 6 : 0;
    worn[std::size_t(Below(Mirror::Party::MEMBER_MAX))][std::size_t(part)] = piece;
    ChangeEquipmentRequest request{.partyId = partyId};
    for (std::size_t i = 0; i < worn.size(); i++)
        request.partyCharacterEquipments.push_back({.characterId = std::int16_t(members[i].characterId),
                                                    .partyMemberId = std::uint8_t(i + 1),
                                                    .equipmentInsIds = {worn[i].begin(), worn[i].end()},
                                                    .supportSkill = -1});
    Ask(Client().ChangeEquipment, request, {[=](const auto&) {
            for (std::size_t i = 0; i < worn.size(); i++)
                Player().party.partyInfo.at(std::size_t(partyId)).characters[i].equips = worn[i];
        }});
}

/// The name, missions, the ranking event, and the bonuses of the day.
void RandomRequests::Settle() {
    switch (Below(5)) {
    case 3:
        return Ask(Client().GetRankingEventTotalScoreReward, {.rewardIdList = {1 + Below(10)}});
    case 0:
        return Ask(Client().UpdateUserName, {.playerName = "Player " + std::to_string(Below(100))});
    case 1:
        return Ask(Client().CheckNewDay, {});
    case 2:
        return Ask(Client().UpdateMissionProgress,
                   {.missionProgressList = {{.missionConditionId = 1 + Below(3), .actionCount = 1 + Below(5)}}});
    default:
        return Ask(Client().GetMissionReward, {.missionIdList = {Below(2) == 0 ? 101 + Below(3) : 201 + Below(10)}});
    }
}

void RandomRequests::PassDay() {
    const auto lock = game.world.servers.world.Lock();
    game.world.servers.world.clockAhead += std::chrono::hours(24);
}

/// As the screens do it, which also book what only they know.
void RandomRequests::Grow() {
    const std::int64_t piece = OnePiece();
    const auto character = std::int32_t(1 + Below(6));
    switch (Below(9)) {
    case 0:
        return Ask(Client().SellEquipment, {.equipmentInsIds = {piece}}, {[=](const auto&) { Remove(piece); }});
    case 1:
        return Ask(Client().DisassembleEquipment, {.equipmentInsIds = {piece}}, {[=](const auto&) { Remove(piece); }});
    case 2:
    case 3:
        return Ask(Client().CreateEquipment, {.equipmentId = character});
    case 4:
        return Lock(piece, Below(4) == 0);
    case 5:
        return Ask(Client().UnlockEquipment, {.equipmentInsId = piece}, {[=](const UnlockEquipmentResponse& reply) {
                       Player().item.UpdateEquip(piece, {reply.abilityId,
                                                         {reply.effect1Param, reply.effect2Param, reply.effect3Param,
                                                          reply.effect4Param, reply.effect5Param}});
                   }});
    case 6:
        return Ask(Client().UpgradeSkillLevel,
                   {.characterId = character,
                    .skillId = game.world.Get<StandIn::Characters>().FindSkills(character).teamSkillId});
    case 7:
        return Ask(Client().UnlockBoostPanel, {.characterId = character, .classId = 1, .panelIdList = {1 + Below(4)}});
    default:
        return Ask(Client().IncreaseCharaexp,
                   {.characterId = character, .consumingCharaexpMaterials = {{1, 1 + Below(3)}}});
    }
}

void RandomRequests::Lock(std::int64_t piece, bool isLocked) {
    Ask(Client().SetEquipmentLockFlag, {.equipmentInsId = piece, .lockFlag = isLocked}, {[=](const auto&) {
            for (OwnItemInfo::EquipItem& item : Player().item.equipItems)
                if (item.id == piece)
                    item.favorite = isLocked;
        }});
}

std::int64_t RandomRequests::OnePiece() {
    const SharedRows<OwnItemInfo::EquipItem>& pieces = Player().item.equipItems;
    return pieces.empty() ? 1 : pieces[std::size_t(Below(int(pieces.size())))].id;
}

void RandomRequests::Remove(std::int64_t piece) {
    Player().item.equipItems.EraseIf([=](const OwnItemInfo::EquipItem& item) { return item.id == piece; });
    for (Mirror::Party::PartyInfo& party : Player().party.partyInfo)
        for (auto& slot : party.characters)
            std::ranges::replace(slot.equips, piece, -1);
}

void RandomRequests::ComeToRest() {
    const auto isAtRest = [this] {
        const SceneRoot& root = *SceneRoot::Instance();
        const bool isAnswered = std::ranges::none_of(handles, [](const auto& handle) { return handle->KeepWaiting(); });
        return isAnswered && Client().IsIdle() && !GeneralRoot::Instance()->GetUIRay()->IsBlocking() &&
               !root.PiledScene();
    };
    for (int frames = 0; frames < 20'000 && !isAtRest(); frames++)
        connection.Step();
    if (connection.HasGivenUp() || std::exchange(isUncertain, false)) {
        isUncertain = false;
        Download();
        return ComeToRest();
    }
    game.RunSeconds(1);
}

void RandomRequests::Download() {
    handles.push_back(Client().GetUserItemAndPoint());
    handles.push_back(Client().GetUserCharaexpMaterial());
    handles.push_back(Client().GetUserGenericMaterial());
    handles.push_back(Client().GetUserEquipEnhanceStone());
    handles.push_back(Client().GetUserGashaTicket());
    handles.push_back(Client().GetUserStaminaRecoverItem());
    handles.push_back(Client().GetUserEventSpecialItem());
    handles.push_back(Client().GetUserEquipment());
    handles.push_back(Client().GetParty());
    handles.push_back(Client().GetUserShard());
    handles.push_back(Client().GetUserAssistPhrase());
    handles.push_back(Client().GetUserHonor());
    handles.push_back(Client().GetUserCharacter());
    handles.push_back(Client().GetStoryModeStatusAll());
    handles.push_back(Client().RatingTopInfo(false));
    handles.push_back(Client().GetFriendList());
    handles.push_back(Client().GetHomeInfo(Free([](const GetHomeInfoResponse& reply) {
                                               Player().common.stamina.UpdateStamina(reply.staminaInfo);
                                               Player().common.UpdateCommon(reply.userStatus);
                                           }),
                                           {}, true));
}

std::string RandomRequests::Faults() {
    std::string faults;
    const auto expect = [&faults](bool isRight, const char* fault) {
        if (!isRight)
            faults += std::string(" ") + fault;
    };
    expect(Client().IsIdle(), "queue");
    expect(std::ranges::none_of(handles, [](const ICommand& handle) { return handle->KeepWaiting(); }), "handle-waits");
    expect(std::ranges::all_of(callbacks, &std::weak_ptr<int>::expired), "callback-left");
    expect(!GeneralRoot::Instance()->GetUIRay()->IsBlocking(), "input-blocked");
    expect(!GeneralRoot::Instance()->GetUILoading()->isRferring(), "overlay");
    return faults + WrongBeliefs(game.world.servers.world, StandInWorld::UID);
}

}

int main(int argc, char** argv) {
    if (argc != 4) {
        std::puts("usage: random-requests <first seed> <number of seeds> <steps>");
        return EXIT_FAILURE;
    }
    const int first = std::atoi(argv[1]), count = std::atoi(argv[2]), steps = std::atoi(argv[3]);
    // After a short one the client often still has to know everything without fetching it anew.
    constexpr int BOUT = 10;
    int wrong = 0, asked = 0, answered = 0;
    LogLines::Listen(); // connections end all the time
    for (int seed = first; seed < first + count; seed++) {
        RandomRequests requests(seed);
        requests.ComeToRest();
        std::string faults;
        for (int played = 0; played < steps && faults.empty(); played += BOUT) {
            requests.Play(std::min(BOUT, steps - played));
            requests.ComeToRest();
            faults = requests.Faults();
        }
        asked += requests.Asked();
        answered += requests.Answered();
        if (!faults.empty()) {
            wrong++;
            std::printf("seed %d:%s\n", seed, faults.c_str());
            for (const std::string& error : requests.ErrorLog())
                std::printf("  log: %s\n", error.c_str());
        }
    }
    std::printf("%d of %d runs end wrong; %d requests, %d answered\n", wrong, count, asked, answered);
    return wrong > 0 ? EXIT_FAILURE : EXIT_SUCCESS;
}
