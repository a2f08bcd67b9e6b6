#include "engine/core/Routine.hpp"
#include "engine/files/SafeFile.hpp"
#include "protocol/login/LoginMessages.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "protocol/messages/online/HistoryMessages.hpp"
#include "protocol/messages/online/MatchMessages.hpp"
#include "protocol/messages/online/PeerMessages.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "protocol/messages/shop/PackageMessages.hpp"
#include "protocol/messages/shop/ShopMessages.hpp"
#include "protocol/messages/social/FriendMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/WorldFile.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/GrownPlayer.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Logins.hpp"
#include "standin/agent/Match.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Profile.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/agent/Rating.hpp"
#include "standin/agent/Settings.hpp"
#include "standin/agent/Stamina.hpp"
#include "standin/agent/StoneShop.hpp"
#include "standin/agent/Story.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/FullDisk.hpp"
#include "support/engine/TemporaryFolder.hpp"
#include "support/standin/BlockingClient.hpp"
#include "support/standin/DirectClient.hpp"

#include <gtest/gtest.h>

#include <algorithm>

using namespace StandIn;
using namespace std::chrono_literals;
using namespace Zephyk::Api;
using Zephyk::Login::Api::RequestLoginRequest;
using Zephyk::Login::Api::RequestLoginResponse;

namespace {

TEST(Login, OpensOneSessionForTheOwnerOfTheAccount) {
    StandInServers servers;
    BlockingClient login(servers.login.Port());
    RequestLoginRequest request;
    request.Guid = Id{1};
    request.Key = Id{2};
    const auto accepted = login.Ask<RequestLoginResponse>(request);
    EXPECT_EQ(accepted.resultStatus, 0);
    request.Key = Id{3};
    const auto expectRefusal = [&] {
        login.Send(Quillet::Runtime::ToByteString(request));
        EXPECT_EQ(login.Expect<Zephyk::Login::Api::RequestLoginErrorResponse>().resultStatus,
                  LoginStatus::AUTHORIZATION_FAILURE);
    };
    expectRefusal();

    HelloRequest hello;
    hello.guid = accepted.Token.value;
    BlockingClient agent(static_cast<std::uint16_t>(accepted.AgentEndPoint.port));
    EXPECT_EQ(agent.Ask<GetPartyResponse>(GetPartyRequest()).resultStatus, StatusCode::ERROR_API_ACCESS_DENIED);
    EXPECT_EQ(agent.Ask<HelloResponse>(hello).uid, accepted.Uid);
    EXPECT_EQ(agent.Ask<GetPartyResponse>(GetPartyRequest()).resultStatus, 0);

    BlockingClient thief(servers.agent.Port());
    EXPECT_EQ(thief.Ask<HelloErrorResponse>(hello).resultStatus, StatusCode::ERROR_API_ACCESS_DENIED);
}

TEST(Login, HandsAnAccountOverToWhoeverProvesAnOutsideOne) {
    namespace Login = Zephyk::Login::Api;
    StandInServers servers;
    BlockingClient oldDevice = Enter(servers, 7);
    RegisterHvrIdRequest link;
    link.code = "guess";
    EXPECT_NE(oldDevice.Ask<RegisterHvrIdResponse>(link).resultStatus, 0);
    EXPECT_EQ(oldDevice.Ask<GetSnsListResponse>(GetSnsListRequest()).snsListType, SnsListType());
    link.code = "pass-Juniper";
    EXPECT_EQ(oldDevice.Ask<RegisterHvrIdResponse>(link).resultStatus, 0);
    constexpr std::int16_t STILL_REGISTERED = 701;
    EXPECT_EQ(Enter(servers, 9).Ask<RegisterHvrIdResponse>(link).resultStatus, STILL_REGISTERED)
        << "a new game would take the old one's place";
    EXPECT_EQ(oldDevice.Ask<GetSnsListResponse>(GetSnsListRequest()).snsListType, SnsListType::Hvr);

    Login::RequestUserInfoWithSnsIdRequest preview;
    preview.SnsT = Login::SnsType::Hvr;
    preview.Token = "guess";
    BlockingClient newDevice(servers.login.Port());
    newDevice.Send(Quillet::Runtime::ToByteString(preview));
    EXPECT_EQ(newDevice.Expect<Login::RequestUserInfoWithSnsIdErrorResponse>().resultStatus, LoginStatus::NOT_FOUND);
    preview.Token = link.code.value.Text();
    EXPECT_EQ(newDevice.Ask<Login::RequestUserInfoWithSnsIdResponse>(preview).PlayerName, "Player");
    Login::RequestLoginIdRequest takeOver;
    takeOver.NewGuid = takeOver.NewKey = Id{8};
    EXPECT_EQ(newDevice.Ask<Login::RequestLoginIdResponse>(takeOver).Uid, 7);

    RequestLoginRequest login;
    login.Guid = login.Key = Id{8};
    EXPECT_EQ(newDevice.Ask<RequestLoginResponse>(login).Uid, 7);
}

TEST(Players, FindWhatTheyChangedOnTheirNextConnection) {
    StandInServers servers;
    {
        BlockingClient first = Enter(servers);
        ChangeEquipmentRequest change;
        change.partyId = 2;
        change.partyCharacterEquipments = {
            {.characterId = -1, .partyMemberId = 3, .equipmentInsIds = {1001, -1, 1003}}};
        EXPECT_EQ(first.Ask<ChangeEquipmentResponse>(change).resultStatus, 0);
        const std::pair<std::vector<std::int64_t>, std::int16_t> refused[]{
            {{-1, 1001}, StatusCode::ERROR_GROUP_NOT_MATCH},
            {{7}, StatusCode::ERROR_EQUIPMENT_NOTFOUND},
            {{1001}, StatusCode::ERROR_SAME_INSID_FOUND}}; // by another member
        for (const auto& [pieces, status] : refused) {
            change.partyCharacterEquipments = {{.characterId = -1, .partyMemberId = 4, .equipmentInsIds = pieces}};
            EXPECT_EQ(first.Ask<ChangeEquipmentResponse>(change).resultStatus, status);
        }
        UpdateMainPartyRequest main;
        main.partyId = 2;
        EXPECT_EQ(first.Ask<UpdateMainPartyResponse>(main).resultStatus, 0);
        SetValueRequest value;
        value.keyname = "tutorial_001";
        value.value = "7";
        EXPECT_EQ(first.Ask<SetValueResponse>(value).resultStatus, 0);
    }
    GetValueRequest values;
    values.keys = {"tutorial_001", "tutorial_002"};

    BlockingClient second = Enter(servers);
    const auto parties = second.Ask<GetPartyResponse>(GetPartyRequest());
    EXPECT_EQ(parties.mainPartyId, 2);
    EXPECT_EQ(parties.partyInfos[2].partyCharacters[2].equipmentInsIds, (std::vector<std::int64_t>{1001, -1, 1003}));
    const auto entries = second.Ask<GetValueResponse>(values).entryList;
    ASSERT_EQ(entries.size(), 1u);
    EXPECT_EQ(entries[0].value, "7");

    BlockingClient other = Enter(servers, 2);
    EXPECT_EQ(other.Ask<GetPartyResponse>(GetPartyRequest()).mainPartyId, 0);
}

TEST(Players, GoOnWithTheirGameWhenTheServersStartAgain) {
    constexpr Id NAME{1}, KEY{2};
    const TemporaryFolder folder;
    const auto run = [&](const auto& play) {
        World world;
        const WorldFile file(world, folder.Path() / "world.json");
        const auto lock = world.Lock();
        Player& player = world.LogIn(NAME, KEY);
        play(player);
        // Whoever asks for a state reads it, and writes it anew.
        player.Get<Friends>(), player.Get<Logins>(), player.Get<Parties>(), player.Get<Stamina>(), player.Get<Story>();
        player.Get<RankingEvent>(), player.Get<Rating>(), player.Get<StoneShop>(), player.Get<UploadedPages>();
        player.Get<Characters>(), player.Get<Equipment>(), player.Get<Items>(), player.Get<Missions>();
        player.Get<Presents>(), player.Get<Profile>(), player.Get<Settings>();
        return world.ToText();
    };
    const std::string before = run([](Player& player) {
        Grow(player);
        player.Get<Story>().battles[10100400].clearCountTotal = 2;
        player.Get<Items>().Take(ItemCategory::EXP, {1, 2});
    });
    EXPECT_EQ(run([](Player&) {}), before);
    run([](Player& player) {
        EXPECT_EQ(player.Get<Profile>().name, "Nadia");
        EXPECT_EQ(player.Get<Story>().battles.at(10100400).clearCountTotal, 2);
    });
}

/// His account has got another name, by which nobody could guess who he is.
TEST(Players, WaitUntilTheServersKnowThemAgain) {
    const TemporaryFolder folder;
    const std::filesystem::path path = folder.Path() / "world.json";
    RequestLoginRequest request;
    request.Guid = request.Key = Id{8};
    {
        World world;
        const WorldFile file(world, path);
        const auto lock = world.Lock();
        world.Rename(world.LogIn({7}, {7}), {8}, {8});
    }
    StandInServers servers({.isOpen = false});
    BlockingClient early(servers.login.Port());
    early.SetPatience(100ms);
    EXPECT_THROW(early.Ask<RequestLoginResponse>(request), Silence);
    const WorldFile file(servers.world, path);
    servers.login.Open();
    early.SetPatience(30s);
    EXPECT_EQ(early.Expect<RequestLoginResponse>().Uid, 7);
}

TEST(Players, KeepTheirGameWhenItsFileIsDamaged) {
    const TemporaryFolder folder;
    const std::filesystem::path path = folder.Path() / "world.json";
    const auto run = [&path](const auto& play) {
        World world;
        const WorldFile file(world, path);
        const auto lock = world.Lock();
        play(world.LogIn({1}, {2}).Get<Profile>().name);
    };
    run([](String10& name) { name = "Ann"; });
    run([](String10& name) { name = "Anna"; });
    const auto bytes = SafeFile(path).Read().value();
    std::filesystem::resize_file(path, bytes.size() / 2);
    run([](const String10& name) { EXPECT_EQ(name, "Ann"); });
    EXPECT_EQ(SafeFile(path.string() + ".damaged").Read(), bytes.substr(0, bytes.size() / 2));
    run([](const String10&) {});
    std::filesystem::remove(path);
    run([](const String10& name) { EXPECT_EQ(name, "Ann"); });
}

/// An earlier build wrote one field in another way.
TEST(Players, LoseNoMoreThanWhatCantBeRead) {
    const std::string sound = R"("history":[])", damaged = R"("history":{"last":7})";
    Player before(1), after(1);
    before.Get<Rating>().points = 410;
    before.Get<Rating>().offeredKey = "r7";
    std::string text = before.ToJson().ToString();
    text.replace(text.find(sound), sound.size(), damaged);
    after.FromJson(Json::Parse(text));
    EXPECT_EQ(after.Get<Rating>().points, 410);
    EXPECT_EQ(after.Get<Rating>().offeredKey, "r7");
    EXPECT_NE(after.ToJson().ToString().find(damaged), text.npos) << "somebody may still mend it";
}

/// Another device would wait for a reply that the servers forget with their end.
TEST(Players, AreFoundByTheirNewNamesHoweverTheServersEnd) {
    const TemporaryFolder folder;
    const std::filesystem::path path = folder.Path() / "world.json";
    World world;
    const WorldFile file(world, path);
    const auto lock = world.Lock();
    Player& player = world.LogIn({1}, {2});
    world.Rename(player, {3}, {4});
    World next;
    next.FromText(SafeFile(path).Read().value());
    EXPECT_EQ(next.LogIn({3}, {4}).Uid(), player.Uid());
}

/// Else he would get in with neither device.
TEST(Players, StayWhereTheyAreWhileNothingCanBeWritten) {
    World world;
    const auto lock = world.Lock();
    Player& player = world.LogIn({1}, {2});
    world.keep = [] { return false; };
    EXPECT_THROW(world.Rename(player, {3}, {4}), Refusal);
    EXPECT_EQ(world.LogIn({1}, {2}).Uid(), player.Uid());
}

TEST(Players, AreSavedOnceTheDiskHasRoomAgain) {
    const TemporaryFolder folder;
    {
        World world;
        std::optional<FullDisk> disk(10);
        const WorldFile file(world, folder.Path() / "world.json");
        {
            const auto lock = world.Lock();
            world.LogIn({1}, {2});
        }
        std::this_thread::sleep_for(1500ms); // it is written each second
        disk.reset();
    }
    EXPECT_TRUE(SafeFile(folder.Path() / "world.json").Exists());
}

/// Whoever ends the servers then takes it all back.
TEST(Players, AreNotToldOfWhatAFullDiskCantKeep) {
    const TemporaryFolder folder;
    DirectClient client;
    const WorldFile file(client.world, folder.Path() / "world.json");
    const auto lock = client.world.Lock();
    client.world.LogIn({1}, {2});
    const auto books = [&] { return client.player.Get<Items>().counts.at({ItemCategory::EXP, 1}); };
    const int owned = books();
    auto sell = [&, nonce = 0]() mutable {
        return client
            .Ask<SellItemResponse>(
                SellItemRequest{.itemType = ItemCategory::EXP, .itemId = 1, .itemNum = 1, .nonce = ++nonce})
            .resultStatus;
    };
    {
        const FullDisk disk(10);
        EXPECT_EQ(sell(), StatusCode::ERROR_DATA_ACCESS);
        EXPECT_EQ(sell(), StatusCode::ERROR_DATA_ACCESS);
        EXPECT_EQ(books(), owned);
        EXPECT_EQ(client.Ask<CreateUserResponse>(CreateUserRequest()).resultStatus, StatusCode::ERROR_DATA_ACCESS);
        EXPECT_EQ(
            client.Ask<RegisterGameCenterIdResponse>(RegisterGameCenterIdRequest{.gameCenterId = {"G:1"}}).resultStatus,
            StatusCode::ERROR_DATA_ACCESS);
    }
    EXPECT_EQ(sell(), 0);
}

TEST(Players, AreToldNothingThatComesAfterTheLastWriting) {
    const TemporaryFolder folder;
    DirectClient client;
    {
        const WorldFile file(client.world, folder.Path() / "world.json");
    }
    const SellItemRequest sale{.itemType = ItemCategory::EXP, .itemId = 1, .itemNum = 1, .nonce = 1};
    EXPECT_EQ(client.Ask<SellItemResponse>(sale).resultStatus, StatusCode::ERROR_DATA_ACCESS);
}

TEST(Players, AreKeptAsSoonAsTheyAreCreated) {
    const TemporaryFolder folder;
    const std::filesystem::path path = folder.Path() / "world.json";
    DirectClient client;
    const WorldFile file(client.world, path);
    const auto lock = client.world.Lock();
    client.world.LogIn({1}, {2});
    client.Ask<CreateUserResponse>(CreateUserRequest());
    World next;
    next.FromText(SafeFile(path).Read().value());
    EXPECT_TRUE(next.GetPlayer(1).Get<Profile>().isCreated);
}

/// The servers' file may be older than their game, such as one from a backup.
TEST(Players, WhoAreForgottenHaveWhatNewOnesGet) {
    DirectClient created, forgotten;
    created.Ask<CreateUserResponse>(CreateUserRequest());
    forgotten.Ask<LoginUserResponse>(LoginUserRequest());
    const auto items = [](DirectClient& client) { return client.player.Get<Items>().counts; };
    EXPECT_TRUE(items(created).contains({ItemCategory::SHARD, 1}));
    EXPECT_EQ(items(forgotten), items(created));
}

/// The reply is lost, and the servers are started anew before the client asks again.
TEST(Players, PayOnceForABattleWhateverBecomesOfTheServers) {
    const TemporaryFolder folder;
    PlayStoryBattleRequest battle;
    battle.nonce = 5;
    battle.storyId = 10100400;
    battle.sallyCharacter1Id = 3;
    battle.sallyCharacter2Id = battle.sallyCharacter3Id = battle.specialItemId = -1;
    std::vector<std::string> sessions;
    std::vector<std::int64_t> stamina;
    for (int run = 0; run < 2; run++) {
        DirectClient client;
        const WorldFile file(client.world, folder.Path() / "world.json");
        const auto lock = client.world.Lock();
        client.world.LogIn({1}, {2});
        const auto reply = client.Ask<PlayStoryBattleResponse>(battle);
        EXPECT_EQ(reply.resultStatus, 0);
        sessions.push_back(reply.sessionInfo.sessionKey.value.Text());
        stamina.push_back(client.player.Get<Stamina>().fullAt);
    }
    EXPECT_EQ(sessions[0], sessions[1]);
    EXPECT_EQ(stamina[0], stamina[1]);
}

TEST(Players, DontLoseAnythingTwiceByRepeatingACommand) {
    StandInServers servers;
    BlockingClient client = Enter(servers);
    SellEquipmentRequest sale;
    sale.equipmentInsIds = {1001};
    sale.nonce = 5;
    const auto sold = client.Ask<SellEquipmentResponse>(sale);
    const auto repeated = client.Ask<SellEquipmentResponse>(sale);
    EXPECT_GT(sold.currentZeny, sold.beforeZeny);
    EXPECT_EQ(repeated.resultStatus, 0);
    EXPECT_EQ(repeated.currentZeny, sold.currentZeny);

    sale.nonce = 6;
    EXPECT_EQ(client.Ask<SellEquipmentResponse>(sale).resultStatus, StatusCode::ERROR_EQUIPMENT_NOTFOUND);
    EXPECT_EQ(client.Ask<GetUserItemAndPointResponse>(GetUserItemAndPointRequest()).zeny, sold.currentZeny);
}

/// The client computes the same from the same tables, and never asks for the result.
TEST(Players, GrowAsTheDesignTablesSay) {
    StandInServers servers;
    BlockingClient client = Enter(servers);
    {
        const auto lock = servers.world.Lock();
        Items& items = servers.world.GetPlayer(1).Get<Items>();
        items.zeny = 100'000;
        items.counts[{ItemCategory::EXP, 1}] = 50;
    }
    IncreaseCharaexpRequest training;
    training.characterId = 2;
    training.consumingCharaexpMaterials = {{1, 4}};
    const auto trained = client.Ask<IncreaseCharaexpResponse>(training);
    EXPECT_EQ(trained.experienceInfo.id, 2);
    EXPECT_EQ(trained.experienceInfo.experienceReal, 4 * 500);
    EXPECT_EQ(trained.currentCharaexpMaterials.at(0).itemNum, 46);
    UpgradeSkillLevelRequest upgrade;
    upgrade.characterId = 2;
    upgrade.skillId = 10002; // its team skill
    upgrade.nonce = 1;
    EXPECT_EQ(client.Ask<UpgradeSkillLevelResponse>(upgrade).resultStatus, StatusCode::ERROR_IMPL_NOT_ENOUGH_ITEM);
    {
        const auto lock = servers.world.Lock();
        for (const std::int32_t material : {6, 11})
            servers.world.GetPlayer(1).Get<Items>().counts[{ItemCategory::GENERIC_MATERIAL, material}] = 3;
    }
    upgrade.nonce = 2;
    EXPECT_EQ(client.Ask<UpgradeSkillLevelResponse>(upgrade).items.at(0).itemNum, 2);
    UnlockEquipmentRequest unlock;
    unlock.equipmentInsId = 1001;
    const auto unlocked = client.Ask<UnlockEquipmentResponse>(unlock);
    EXPECT_EQ(unlocked.abilityId / 10, 10000);
    EXPECT_EQ(unlocked.currentZeny, 98'000); // as the second ability costs
    EXPECT_EQ(unlocked.items.at(0).itemNum, 1);

    GetUserCharacterRequest characters;
    GetUserCharacterSkillRequest skills;
    characters.page = skills.page = 1;
    const CharacterInfo character = client.Ask<GetUserCharacterResponse>(characters).items.at(1);
    EXPECT_EQ(character.charaExp, 2000);
    EXPECT_EQ(character.charaLevel, 17); // 450 + 103 n + 12 n² for level 10 + n
    EXPECT_EQ(client.Ask<GetUserCharacterSkillResponse>(skills).items.at(1).teamSkillLevel, 2);

    training.consumingCharaexpMaterials = {{1, 46}, {2, 1}};
    training.nonce = 1;
    EXPECT_EQ(client.Ask<IncreaseCharaexpResponse>(training).resultStatus, StatusCode::ERROR_IMPL_NOT_ENOUGH_ITEM);
    training.consumingCharaexpMaterials.pop_back();
    EXPECT_EQ(client.Ask<IncreaseCharaexpResponse>(training).resultStatus, 0)
        << "the refused one took some all the same";
}

TEST(Players, GetOneRewardADayFromAPass) {
    constexpr std::int32_t PASS = 201;
    StandInServers servers;
    BlockingClient client = Enter(servers);
    GiveVipRewardRequest take;
    take.vipId = PASS;
    EXPECT_EQ(client.Ask<GiveVipRewardResponse>(take).resultStatus, StatusCode::ERROR_VIP_STATUS_NOTFOUND);
    {
        const auto lock = servers.world.Lock();
        Player& player = servers.world.GetPlayer(1);
        player.SetNow(servers.world.Now());
        StoneShop::Buy(player, PASS);
    }
    EXPECT_EQ(client.Ask<GetPurchaseHistoryResponse>(GetPurchaseHistoryRequest())
                  .purchaseHistory.purchaseLogList.at(0)
                  .shopItemId,
              PASS);
    EXPECT_EQ(client.Ask<GiveVipRewardResponse>(take).vipRewardItemList.at(0).item.itemCount, 10);
    EXPECT_EQ(client.Ask<GiveVipRewardResponse>(take).resultStatus, StatusCode::ERROR_VIP_REWARD_NOTRECEIVABLE);
    {
        const auto lock = servers.world.Lock();
        servers.world.clockAhead += 24h;
    }
    EXPECT_EQ(client.Ask<GiveVipRewardResponse>(take).resultStatus, 0);
    GetVipRewardInfoRequest info;
    info.vipId = PASS;
    EXPECT_EQ(client.Ask<GetVipRewardInfoResponse>(info).vipReceiveCount, 2);
}

TEST(Players, WinStoryBattlesForWhatTheDesignTablesPromise) {
    StandInServers servers;
    BlockingClient client = Enter(servers);
    PlayStoryBattleRequest battle;
    battle.storyId = 10100400;
    battle.sallyCharacter1Id = 3;
    battle.sallyCharacter2Id = battle.sallyCharacter3Id = battle.specialItemId = -1;
    battle.nonce = 1;
    GetResultStoryBattleRequest result;
    result.battleResultKbn = 1;
    result.challengeDetailIdField = 101;
    result.sessionInfo = client.Ask<PlayStoryBattleResponse>(battle).sessionInfo;
    result.nonce = 2;
    const auto won = client.Ask<GetResultStoryBattleResponse>(result);
    EXPECT_EQ(won.storyModeStatus.currentChallengeDetailIdList.Text(), "0000101");
    EXPECT_EQ(won.storyBattleFirstReward.size(), 2u);
    EXPECT_EQ(won.challengeClearReward.size(), 2u);
    EXPECT_EQ(won.friendshipPoint.at(0).point, 10);
    result.nonce = 3;
    EXPECT_EQ(client.Ask<GetResultStoryBattleResponse>(result).resultStatus,
              StatusCode::ERROR_STORY_SESSION_KEY_DISCORDANCE)
        << "a battle is won once";

    battle.nonce = 4;
    result.nonce = 5;
    result.challengeDetailIdField = 10;
    result.sessionInfo = client.Ask<PlayStoryBattleResponse>(battle).sessionInfo;
    const auto again = client.Ask<GetResultStoryBattleResponse>(result);
    EXPECT_TRUE(again.storyBattleFirstReward.empty());
    EXPECT_EQ(again.challengeClearReward.size(), 1u);
    EXPECT_EQ(again.challengeCompleteReward.size(), 1u);
    GetStoryModeStatusRequest statuses;
    statuses.page = 1;
    EXPECT_EQ(client.Ask<GetHomeInfoResponse>(GetHomeInfoRequest()).staminaInfo.currentStamina, 90);
    EXPECT_EQ(Enter(servers).Ask<GetStoryModeStatusResponse>(statuses).storyModeStatusList.at(0).clearCountTotal, 2);
}

/// Also when a lap ends. Trainings bring twice as much, as their campaign says.
TEST(Players, HaveFriendsAndCampaignsThatBringMore) {
    constexpr std::int32_t TRAINING = 50010100;
    StandInServers servers;
    BlockingClient client = Enter(servers);
    std::int32_t lap = 0;
    for (const DesignRow& step : DesignTable("CommonGroup", "friendship_point_master").at(0).Table("table"))
        if (step["friendship_laps_num"] == 1)
            lap = std::int32_t(step["friendship_point"]);
    {
        const auto lock = servers.world.Lock();
        CharacterInfo& friendly = servers.world.GetPlayer(1).Get<Characters>().Find(3);
        friendly.friendshipLevel = 9;
        friendly.friendshipPoint = lap - 4;
    }
    PlayStoryBattleRequest battle;
    battle.storyId = TRAINING;
    battle.sallyCharacter1Id = 3;
    battle.sallyCharacter2Id = battle.sallyCharacter3Id = battle.specialItemId = -1;
    battle.nonce = 1;
    GetResultStoryBattleRequest result;
    result.battleResultKbn = 1;
    result.sessionInfo = client.Ask<PlayStoryBattleResponse>(battle).sessionInfo;
    result.nonce = 2;
    const auto won = client.Ask<GetResultStoryBattleResponse>(result);
    const FriendshipPointStatus& friendship = won.friendshipPoint.at(0);
    EXPECT_EQ(friendship.lapNum, 2);
    EXPECT_EQ(friendship.level, 0);
    EXPECT_EQ(friendship.point, friendship.gainPoint - 4);
    EXPECT_EQ(friendship.reawrds.size(), 1u);
    const auto& drops = won.storyBattleBasicReward;
    EXPECT_FALSE(drops.empty());
    EXPECT_EQ(std::size_t(std::ranges::count(drops, 1, &RewardResultWithBonusFlag::isBonus)) * 2, drops.size());
}

/// The list comes in one reply, and clients refuse a long one: without it nobody gets home.
TEST(Players, MayHaveAsManyFriendsAsTheTablesAllow) {
    StandInServers servers;
    BlockingClient client = Enter(servers);
    const std::int64_t most = DesignSetting("max_friend_and_recv_num");
    {
        const auto lock = servers.world.Lock();
        for (std::int64_t uid = 1001; uid <= 1000 + most; uid++) {
            servers.world.GetPlayer(uid).Get<Profile>().name = "𠮷𠮷𠮷𠮷𠮷𠮷𠮷𠮷𠮷𠮷"; // the longest in bytes
            servers.world.GetPlayer(1).Get<Friends>().friends[uid] = true;
        }
    }
    EXPECT_EQ(std::int64_t(client.Ask<GetFriendListResponse>(GetFriendListRequest()).friendList.size()), most);
    ApproveFriendRequestRequest oneMore;
    oneMore.otherUserId = 2;
    {
        const auto lock = servers.world.Lock();
        servers.world.GetPlayer(1).Get<Friends>().requests = {2};
    }
    EXPECT_EQ(client.Ask<ApproveFriendRequestResponse>(oneMore).resultStatus,
              StatusCode::ERROR_FRIEND_AND_RECV_MAX_OWN);
}

TEST(Players, GetTheLoginBonusesOnceADay) {
    using std::chrono::hours;
    StandInServers servers;
    BlockingClient client = Enter(servers);
    std::int64_t nonce = 0;
    const auto check = [&](hours later) {
        {
            const auto lock = servers.world.Lock();
            servers.world.clockAhead += later;
        }
        CheckNewDayRequest request;
        request.nonce = ++nonce;
        return client.Ask<CheckNewDayResponse>(request);
    };
    const auto presents = [&] { return client.Ask<GetHomeInfoResponse>(GetHomeInfoRequest()).notificationStatus; };
    const auto states = [](const CheckNewDayResponse& reply) {
        std::string text;
        for (const FirstLoginBonusItem& day : reply.firstLoginBonusItemList)
            text += std::to_string(day.loginBonusAcquiredKbn);
        return text;
    };
    EXPECT_EQ(states(check(hours(0))), "1000000");
    EXPECT_EQ(presents().presentCount, 3) << "one each for the new player, the month and the event";
    const auto second = check(hours(24));
    EXPECT_EQ(states(second), "2100000");
    EXPECT_EQ(second.loginBonusMonthly.loginDays, 2);
    const auto repeated = check(hours(0));
    EXPECT_EQ(repeated.newDay, 0);
    EXPECT_EQ(states(repeated), "2200000");
    EXPECT_EQ(presents().presentCount, 6);

    const auto back = check(hours(24 * 40));
    EXPECT_EQ(back.comebackLoginBonusItemList.at(0).loginBonusAcquiredKbn, 1);
    EXPECT_EQ(back.continuousLoginCount, 1);
    EXPECT_GT(back.comebackEventCloseDatetime, 0);
    EXPECT_EQ(check(hours(24)).comebackLoginBonusItemList.at(1).loginBonusAcquiredKbn, 1);
}

/// Has rated battles behind him in no time.
class Rival {
public:
    Rival(StandInServers& servers, std::uint8_t name) : client(Enter(servers, name)) {
        for (const TrendCharacter& favourite : Rating::Favourites(Rating::CurrentSeason(servers.world.Now())))
            std::erase(fighters, favourite.characterId); // with whom he would win more points
    }

    /// The server brings both together.
    void Meet(Rival& other) {
        const RequestRankMatchRequest search{{}, 1};
        client.Send(Quillet::Runtime::ToByteString(search));
        other.client.Ask<RequestRankMatchResponse>(search);
        client.Expect<RequestRankMatchResponse>();
    }
    /// The status with which the server refuses it, or 0.
    std::int16_t Begin(std::int64_t enemy) {
        PlayRatingBattleRequest battle;
        battle.sessionInfo = client.Ask<GetRatingBattleInfoResponse>(GetRatingBattleInfoRequest()).sessionInfo;
        battle.enemyUid = enemy;
        battle.enemyName = "Rival";
        battle.battleSeed = ++seed;
        battle.myCharacterIdList = fighters;
        battle.nonce = ++nonce;
        session = battle.sessionInfo;
        return client.Ask<PlayRatingBattleResponse>(battle).resultStatus;
    }
    GetResultRatingBattleResponse End(BattleResultForZephykApi battleResult) {
        return client.Ask<GetResultRatingBattleResponse>(
            GetResultRatingBattleRequest{.battleResult = battleResult, .sessionInfo = session, .nonce = ++nonce});
    }
    GetResultRatingBattleResponse Fight(BattleResultForZephykApi battleResult, std::int64_t enemy = 0) {
        if (const std::int16_t status = Begin(enemy)) {
            GetResultRatingBattleResponse refused;
            refused.resultStatus = status;
            return refused;
        }
        return End(battleResult);
    }
    std::int16_t Stamina() {
        return client.Ask<RatingTopInfoResponse>(RatingTopInfoRequest()).onlineStaminaInfo.currentStamina;
    }

    void FightFriend(BattleResultForZephykApi battleResult, std::int64_t enemy) {
        PlayFriendBattleRequest battle;
        battle.enemyUid = enemy;
        battle.battleSeed = ++seed;
        battle.nonce = ++nonce;
        GetResultFriendBattleRequest result;
        result.sessionInfo = client.Ask<PlayFriendBattleResponse>(battle).sessionInfo;
        result.battleResult = battleResult;
        result.nonce = ++nonce;
        session = result.sessionInfo;
        EXPECT_NE(End(BattleResultForZephykApi::Win).resultStatus, 0) << "it brings no points";
        EXPECT_EQ(client.Ask<GetResultFriendBattleResponse>(result).resultStatus, 0);
    }
    OnlineBattleHistory Last() {
        return client.Ask<GetOnlineBattleHistoryResponse>(GetOnlineBattleHistoryRequest())
            .OnlineBattleHistoryList.at(0);
    }
    std::int16_t LastResult() { return Last().battleResult; }

    SessionInfo session; // of the last battle

private:
    BlockingClient client;
    std::vector<std::int16_t> fighters{1, 2, 3};
    std::int64_t nonce = 0;
    std::int64_t seed = 0; // the same for both once each has begun as many battles
};

TEST(Players, RiseByTheirBattlesAgainstOthers) {
    StandInServers servers;
    Rival rival(servers, 1);
    const auto fight = [&](BattleResultForZephykApi result) { return rival.Fight(result); };
    for (int win = 0; win < 4; win++)
        EXPECT_EQ(fight(BattleResultForZephykApi::Win).rankDelta, win == 3) << "the second rank begins at 100 points";
    EXPECT_EQ(fight(BattleResultForZephykApi::Unjust).afterRate, 105);
    EXPECT_EQ(fight(BattleResultForZephykApi::Win).resultStatus, StatusCode::ERROR_LACK_OF_ONLINE_STAMINA);

    BlockingClient again = Enter(servers);
    const auto top = again.Ask<RatingTopInfoResponse>(RatingTopInfoRequest());
    EXPECT_EQ(top.bestRp, 120);
    EXPECT_EQ(top.bestWinningStreakNum, 4);
    EXPECT_EQ(top.onlineStaminaInfo.currentStamina, 0);
    const auto history =
        again.Ask<GetOnlineBattleHistoryResponse>(GetOnlineBattleHistoryRequest()).OnlineBattleHistoryList;
    EXPECT_EQ(history.size(), 5u);
    EXPECT_EQ(history.at(0).rpDelta, -15);
    EXPECT_EQ(history.at(0).enemyPlayerName.Text(), "Rival");
}

TEST(Players, CanReadOfTheirLastBattlesHoweverLongTheListIs) {
    StandInServers servers;
    {
        const auto lock = servers.world.Lock();
        const std::vector<CharacterInfoMinimum> party(6);
        servers.world.GetPlayer(1).Get<Rating>().history.assign(
            20, {.enemyPlayerName = "Anastacia", .myCharacterList = party, .enemyCharacterList = party});
    }
    const auto reply = Enter(servers).Ask<GetOnlineBattleHistoryResponse>(GetOnlineBattleHistoryRequest());
    EXPECT_GT(reply.OnlineBattleHistoryList.size(), 15u) << "a client takes no longer packet";
}

TEST(Players, ReachAGuardedRankByTheGamesThatTheyWin) {
    using enum BattleResultForZephykApi;
    constexpr std::int32_t BORDER = 400; // of the fifth rank, for which two of three games must be won
    struct Game {
        BattleResultForZephykApi result;
        int status, points, rank;
    };
    const std::vector<std::vector<Game>> series{
        {{Win, 1, 399, 4}, {Win, 2, 399, 4}, {Lose, 2, 399, 4}, {Win, 3, 400, 5}, {Win, 0, 430, 5}},
        {{Win, 1, 399, 4}, {Win, 2, 399, 4}, {Draw, 2, 399, 4}, {Unjust, 4, 369, 4}, {Win, 0, 399, 4}},
        {{Win, 1, 399, 4}, {Lose, 2, 399, 4}, {Lose, 4, 369, 4}}};
    for (const std::vector<Game>& games : series) {
        StandInServers servers;
        Rival rival(servers, 1);
        {
            const auto lock = servers.world.Lock();
            servers.world.GetPlayer(1).Get<Rating>().points = BORDER - 10;
        }
        for (const Game& game : games) {
            const auto reply = rival.Fight(game.result);
            EXPECT_EQ(reply.promotionBattleStatus, game.status);
            EXPECT_EQ(reply.afterRate, game.points);
            EXPECT_EQ(reply.afterRank, game.rank);
        }
    }
}

/// They have lost each other. Whoever tells it first has won.
TEST(Players, CannotBothWinTheSameBattle) {
    using enum BattleResultForZephykApi;
    StandInServers servers;
    Rival first(servers, 1), second(servers, 2);
    EXPECT_EQ(first.Fight(Win, 2).afterRate, 30);
    EXPECT_EQ(second.Fight(Win, 1).afterRate, 0);
    EXPECT_EQ(second.LastResult(), std::int16_t(Draw));
    EXPECT_EQ(first.Fight(Lose, 2).afterRate, 15);
    EXPECT_EQ(second.Fight(Win, 1).afterRate, 30) << "another one";
    second.FightFriend(Win, 1);
    first.FightFriend(Win, 2);
    EXPECT_EQ(first.LastResult(), std::int16_t(Draw));
}

/// The servers couldn't write it at once.
TEST(Players, WinABattleThatTheyTellOfAfterOneAgainstAFriend) {
    using enum BattleResultForZephykApi;
    StandInServers servers;
    Rival winner(servers, 1);
    winner.Begin(2);
    const SessionInfo battle = winner.session;
    winner.FightFriend(Lose, 3);
    winner.session = battle;
    EXPECT_EQ(winner.End(Win).afterRate, 30);
    EXPECT_NE(winner.End(Win).resultStatus, 0) << "once";
}

/// The server was silent, and each took himself for the one who had left.
TEST(Players, LoseNoBattleThatNobodyHasWon) {
    using enum BattleResultForZephykApi;
    StandInServers servers;
    Rival first(servers, 1), second(servers, 2);
    EXPECT_EQ(first.Fight(Win).afterRate, 30);
    EXPECT_EQ(second.Fight(Win).afterRate, 30);
    const std::int16_t stamina = first.Stamina();
    EXPECT_EQ(first.Fight(Unjust, 2).afterRate, 30);
    EXPECT_EQ(second.Fight(Unjust, 1).afterRate, 30);
    EXPECT_EQ(first.Stamina(), stamina);
    second.Fight(Win, 1);
    EXPECT_EQ(first.Fight(Unjust, 2).afterRate, 15);
    EXPECT_EQ(first.Stamina(), stamina - 1);
}

/// The servers are killed as soon as a client has its reply, and begin anew with what they have written.
TEST(Players, AreKnownWithTheBattleOfWhichTheyHaveJustTold) {
    using enum BattleResultForZephykApi;
    std::string kept;
    {
        StandInServers servers;
        servers.world.keep = [&] {
            kept = servers.world.ToText();
            return true;
        };
        Rival winner(servers, 1), loser(servers, 2);
        winner.Meet(loser);
        EXPECT_EQ(winner.Fight(Win, 2).afterRate, 30);
    }
    World world;
    const auto lock = world.Lock();
    world.FromText(kept);
    EXPECT_EQ(world.GetPlayer(1).Get<Rating>().points, 30);
    EXPECT_EQ(world.GetPlayer(2).Get<Match>().opponent, 1) << "they are still in the battle";
}

TEST(Players, ReadTheSameOfTheirBattle) {
    StandInServers servers;
    Rival first(servers, 1), second(servers, 2);
    std::int32_t grown = 0;
    {
        const auto lock = servers.world.Lock();
        Grow(servers.world.GetPlayer(1));
        grown = Missions::Of(servers.world.GetPlayer(1)).Level();
    }
    first.Fight(BattleResultForZephykApi::Win, 2);
    second.Fight(BattleResultForZephykApi::Lose, 1);
    const OnlineBattleHistory own = first.Last(), other = second.Last();
    EXPECT_EQ(other.enemyZlv, grown);
    EXPECT_LT(own.enemyZlv, grown) << "that of the other one";
    EXPECT_EQ(own.sharedBattleId.Text(), other.sharedBattleId.Text());
    EXPECT_EQ(own.myCharacterList.size(), 6U);
}

TEST(Players, KeepTheirLastBattleWhileTheyOnlyLookForAnother) {
    StandInServers servers;
    BlockingClient client = Enter(servers);
    PlayRatingBattleRequest battle{.enemyUid = 2, .nonce = 1};
    battle.sessionInfo = client.Ask<GetRatingBattleInfoResponse>(GetRatingBattleInfoRequest()).sessionInfo;
    client.Ask<PlayRatingBattleResponse>(battle);
    client.Ask<GetRatingBattleInfoResponse>(GetRatingBattleInfoRequest());
    const auto result = client.Ask<GetResultRatingBattleResponse>(GetResultRatingBattleRequest{
        .battleResult = BattleResultForZephykApi::Win, .sessionInfo = battle.sessionInfo, .nonce = 2});
    EXPECT_EQ(result.afterRate, 30);
}

/// One of them has left while it was loading, so neither tells of it.
TEST(Players, PayNothingForABattleThatNeverBegan) {
    StandInServers servers;
    Rival player(servers, 1);
    player.Fight(BattleResultForZephykApi::Win);
    const std::int16_t stamina = player.Stamina();
    player.Begin(2);
    EXPECT_EQ(player.Stamina(), stamina);
    EXPECT_EQ(player.Stamina(), stamina) << "once";
    player.End(BattleResultForZephykApi::Lose);
    EXPECT_EQ(player.Stamina(), stamina - 1) << "it did begin, and his client was slow to tell";
}

TEST(Players, BecomeFriendsWhenBothWantIt) {
    StandInServers servers;
    BlockingClient first = Enter(servers), second = Enter(servers, 2);
    SearchUserRequest search;
    search.friendCode = second.Ask<GetUserCodeResponse>(GetUserCodeRequest()).friendCode.Text();
    SendFriendRequestRequest request;
    request.otherUserId = first.Ask<SearchUserResponse>(search).userInfo.userId;
    EXPECT_EQ(request.otherUserId, 2);
    first.Ask<SendFriendRequestResponse>(request);
    {
        constexpr std::int64_t USUAL = std::int64_t(1) << 60; // as large as most players' numbers are
        const auto lock = servers.world.Lock();
        servers.world.GetPlayer(USUAL).Get<Friends>().requests.push_back(1);
    }
    EXPECT_TRUE(first.Ask<GetFriendListResponse>(GetFriendListRequest()).friendList.empty()) << "nobody has said yes";
    ApproveFriendRequestRequest approval;
    approval.otherUserId = second.Ask<GetRequestListResponse>(GetRequestListRequest()).requestList.at(0).userId;
    EXPECT_EQ(second.Ask<ApproveFriendRequestResponse>(approval).resultStatus, 0);
    EXPECT_EQ(second.Ask<ApproveFriendRequestResponse>(approval).resultStatus,
              StatusCode::ERROR_FRIEND_APPROVE_ALREADY_FRIEND)
        << "as a client hears that missed the first reply";
    EXPECT_EQ(first.Ask<GetFriendListResponse>(GetFriendListRequest()).friendList.at(0).userId, 2);
    DissolveFriendRequest end;
    end.otherUserId = 2;
    first.Ask<DissolveFriendResponse>(end);
    EXPECT_TRUE(second.Ask<GetFriendListResponse>(GetFriendListRequest()).friendList.empty());
}

TEST(Players, MeetForABattle) {
    StandInServers servers;
    BlockingClient first = Enter(servers), second = Enter(servers, 2);
    first.Send(ToByteString(RequestRankMatchRequest{{7}, 3}));
    EXPECT_EQ(first.Ask<GetPartyResponse>(GetPartyRequest()).resultStatus, 0) << "only the match waits";
    EXPECT_EQ(second.Ask<RequestRankMatchResponse>(RequestRankMatchRequest{{}, 3}).uid, 1);
    const auto found = first.Expect<RequestRankMatchResponse>();
    EXPECT_EQ(found.timestamp, 7);
    EXPECT_EQ(found.uid, 2);
    EXPECT_EQ(found.controlling, 1);
    EXPECT_EQ(second.Ask<SendPeerInfoResponse>(SendPeerInfoRequest{{}, 1, {}}).resultStatus, 0);
    EXPECT_EQ(first.Expect<RecvPeerInfoResponse>().from, 2);

    const auto token = first.Ask<CreateFriendMatchTokenResponse>(CreateFriendMatchTokenRequest()).token;
    first = Enter(servers); // his line was cut, his room is still open
    for (const bool isWelcome : {false, true}) {
        second.Send(ToByteString(RequestFriendMatchRequest{{8}, token}));
        const std::int64_t guest = first.Expect<FriendMatchRequestResponse>().uid;
        if (isWelcome) {
            EXPECT_EQ(first.Ask<AcceptFriendMatchResponse>(AcceptFriendMatchRequest{{}, guest}).uid, 2);
            EXPECT_EQ(second.Expect<RequestFriendMatchResponse>().uid, 1);
        } else {
            first.Ask<DenyFriendMatchResponse>(DenyFriendMatchRequest{{}, guest});
            EXPECT_EQ(second.Expect<RequestFriendMatchErrorResponse>().resultStatus, 9);
        }
    }
    first.Ask<InvalidateFriendMatchTokenResponse>(InvalidateFriendMatchTokenRequest());
    EXPECT_EQ(second.Ask<RequestFriendMatchErrorResponse>(RequestFriendMatchRequest{{}, token}).resultStatus, 1003);
    EXPECT_EQ(second.Ask<RequestFriendMatchErrorResponse>(RequestFriendMatchRequest{{}, {"7"}}).resultStatus, 1004);
    EXPECT_EQ(first.Ask<DeliverFriendMatchTokenErrorResponse>(DeliverFriendMatchTokenRequest{{}, {2}}).resultStatus,
              1003)
        << "to which room?";
}

/// The publisher has packed, and one of them has been at the title since.
TEST(Players, MeetOnlyWhoHasTheSameTables) {
    const RequestRankMatchRequest search{{}, 3};
    StandInServers servers;
    BlockingClient old = Enter(servers, 1), first = Enter(servers, 2), second = Enter(servers, 3);
    const auto pack = [&](std::int32_t version) {
        const auto lock = servers.world.Lock();
        servers.world.versions.tables = version;
    };
    pack(1);
    old.Ask<GetVersionResponse>(GetVersionRequest());
    pack(2);
    for (BlockingClient* const client : {&first, &second})
        client->Ask<GetVersionResponse>(GetVersionRequest());
    for (BlockingClient* const client : {&old, &first}) {
        client->Send(ToByteString(search));
        client->Ask<GetPartyResponse>(GetPartyRequest());
    }
    EXPECT_EQ(second.Ask<RequestRankMatchResponse>(search).uid, 2);
}

TEST(Players, HearWhenThereIsNobodyToFight) {
    constexpr std::int16_t NO_OPPONENT = 1005;
    StandInServers servers;
    {
        BlockingClient gone = Enter(servers, 2);
        gone.Send(ToByteString(RequestRankMatchRequest{{}, 3}));
        EXPECT_EQ(gone.Ask<GetPartyResponse>(GetPartyRequest()).resultStatus, 0);
    }
    BlockingClient player = Enter(servers);
    {
        const auto lock = servers.world.Lock();
        servers.world.GetPlayer(1).Get<Match>().patience = 100ms;
    }
    EXPECT_EQ(player.Ask<RequestRankMatchErrorResponse>(RequestRankMatchRequest{{}, 3}).resultStatus, NO_OPPONENT);
    BlockingClient late = Enter(servers, 3);
    late.Send(ToByteString(RequestRankMatchRequest{{}, 3}));
    EXPECT_EQ(player.Ask<RequestRankMatchResponse>(RequestRankMatchRequest{{}, 3}).uid, 3) << "who still waits";
}

TEST(Players, GetDailyMissionsAnewEachDay) {
    constexpr std::int32_t DAILY_SET = 4, DAILY = 401, LASTING = 102;
    StandInServers servers;
    BlockingClient client = Enter(servers);
    auto isCompleted = [&client, nonce = std::int64_t(0)](std::int32_t id) mutable {
        GetCompletedMissionRequest request;
        request.nonce = ++nonce;
        const auto all = client.Ask<GetCompletedMissionResponse>(request).completedMissionIdList;
        return std::ranges::count(all, id) == 1;
    };
    const auto winBattles = [&servers](std::chrono::hours later) {
        const auto lock = servers.world.Lock();
        servers.world.clockAhead += later;
        Player& player = servers.world.GetPlayer(1);
        player.SetNow(servers.world.Now());
        Missions::Of(player).Count(MissionCondition::BattlesWon, 3, -1);
    };
    winBattles(std::chrono::hours(0));
    EXPECT_TRUE(isCompleted(DAILY));
    GetMissionRewardRequest reward;
    reward.missionIdList = {LASTING, DAILY};
    reward.nonce = 1;
    EXPECT_EQ(client.Ask<GetMissionRewardResponse>(reward).resultStatus, 0);
    winBattles(std::chrono::hours(24));
    EXPECT_TRUE(isCompleted(DAILY));
    reward.nonce = 2;
    EXPECT_NE(client.Ask<GetMissionRewardResponse>(reward).resultStatus, 0) << "one of them lasts";
    GetMissionTypeRequest sets;
    sets.page = 1;
    for (const MissionTypeInfo& set : client.Ask<GetMissionTypeResponse>(sets).missionTypeInfoList)
        if (set.missionSetId == DAILY_SET)
            EXPECT_EQ(set.missionEndDate % DAY, 6 * HOUR);
}

TEST(Players, MeetTheChallengeOfTheStormAnewEachMonday) {
    constexpr std::int32_t CHALLENGE = 601, EACH_DAY = 501, STORM = 5000;
    StandInServers servers;
    const auto lock = servers.world.Lock();
    Player& player = servers.world.GetPlayer(1);
    const std::int64_t monday = RankingEvent::MondayOf(GameDay(servers.world.Now()));
    const auto isDoneOn = [&](std::int64_t day) {
        player.SetNow(BeginOfDay(day));
        return Missions::Of(player).progress.contains(CHALLENGE);
    };
    EXPECT_FALSE(isDoneOn(monday));
    Missions::Of(player).Count(MissionCondition::BattlesWon, 1, STORM);
    Missions::Of(player).progress.erase(EACH_DAY);
    EXPECT_GT(Missions::Of(player).RewardsWaiting(true), 0);
    EXPECT_TRUE(isDoneOn(monday + 6));
    EXPECT_TRUE(player.Get<Presents>().waiting.empty());
    EXPECT_FALSE(isDoneOn(monday + 7));
    EXPECT_EQ(Missions::Of(player).RewardsWaiting(true), 0);
    EXPECT_EQ(player.Get<Presents>().waiting.size(), 1U) << "he hadn't collected it";
}

TEST(Players, HaveNoPersonalMessages) {
    StandInServers servers;
    EXPECT_EQ(Enter(servers).Ask<GetPersonalMessageResponse>(GetPersonalMessageRequest()).messageId, -1)
        << "clients show messages until there are none";
}

TEST(Players, FetchLongListsInPagesThatFitAPacket) {
    StandInServers servers;
    BlockingClient client = Enter(servers);
    {
        const auto lock = servers.world.Lock();
        for (int i = 0; i < 100; i++)
            servers.world.GetPlayer(1).Get<Equipment>().Add(7);
    }
    std::size_t count = 0;
    GetUserEquipmentRequest request;
    for (std::uint8_t lastPage = 1; request.page < lastPage;) {
        request.page++;
        const auto page = client.Ask<GetUserEquipmentResponse>(request);
        lastPage = page.lastPage;
        count += page.items.size();
    }
    EXPECT_EQ(count, 106u);
    EXPECT_GT(request.page, 1);
}

/// Ten friends at a time.
TEST(Players, CanReadOfAllTheirDraws) {
    std::vector<GashaItemHistory> draws(60);
    for (GashaItemHistory& draw : draws)
        draw.gashaItemList.resize(10);
    std::size_t count = 0;
    for (std::uint8_t page = 1, lastPage = 1; page <= lastPage; page++) {
        const auto reply = PageOf(draws, page, &GetGashaItemHistoryResponse::gashaItemHistoryList);
        EXPECT_LT(Quillet::Runtime::ToByteString(reply).Length(), 4950u);
        lastPage = std::uint8_t(reply.lastPage);
        count += reply.gashaItemHistoryList.size();
    }
    EXPECT_EQ(count, draws.size());
}

TEST(Messages, ReachAPlayerUnaskedOnHisNewestConnection) {
    StandInServers servers;
    const BlockingClient old = Enter(servers);
    BlockingClient client = Enter(servers);
    RecvMessageResponse message;
    message.message = 42;
    servers.agent.Push(1, message);
    EXPECT_EQ(client.Expect<RecvMessageResponse>().message, 42);
}

class OrdersTest : public testing::Test {
protected:
    static constexpr std::uint16_t COMMAND = GetPartyRequest::CmdId;

    GetPartyResponse Ask() { return client.Ask<GetPartyResponse>(GetPartyRequest()); }
    void ExpectSilence() {
        client.SetPatience(100ms);
        EXPECT_THROW(Ask(), Silence);
        client.SetPatience(30s);
    }

    StandInServers servers;
    BlockingClient client = Enter(servers);
};

TEST_F(OrdersTest, ChangeAsManyRepliesAsTheySay) {
    servers.agent.SetOrder(COMMAND, {.status = 123, .times = 2});
    for (const int status : {123, 123, 0})
        EXPECT_EQ(Ask().resultStatus, status);
    EXPECT_EQ(servers.agent.Received(COMMAND), 3);
}

TEST_F(OrdersTest, DelayAReply) {
    servers.agent.SetOrder(COMMAND, {.delay = 100ms});
    const auto start = std::chrono::steady_clock::now();
    EXPECT_EQ(Ask().resultStatus, 0);
    EXPECT_GE(std::chrono::steady_clock::now() - start, 100ms);
}

TEST_F(OrdersTest, KeepSilent) {
    servers.agent.SetOrder(COMMAND, {.reply = Order::Reply::None});
    ExpectSilence();
    EXPECT_EQ(Ask().resultStatus, 0);
}

TEST_F(OrdersTest, SendHalfAPacket) {
    servers.agent.SetOrder(COMMAND, {.reply = Order::Reply::Half});
    ExpectSilence();
}

TEST_F(OrdersTest, DropTheConnectionAfterTheCommandTookEffect) {
    servers.agent.SetOrder(UpdateMainPartyRequest::CmdId, {.reply = Order::Reply::Half, .drop = true});
    UpdateMainPartyRequest request;
    request.partyId = 4;
    client.Send(Quillet::Runtime::ToByteString(request));
    EXPECT_FALSE(client.Receive());
    client = Enter(servers);
    EXPECT_EQ(Ask().mainPartyId, 4);
}

TEST_F(OrdersTest, SendNonsense) {
    servers.agent.SetOrder(COMMAND, {.reply = Order::Reply::Nonsense});
    client.Send(Quillet::Runtime::ToByteString(GetPartyRequest()));
    EXPECT_EQ(client.Receive()->Length(), 5u);
    servers.agent.SetOrder(COMMAND, {.reply = Order::Reply::Damaged});
    EXPECT_THROW(Ask(), std::runtime_error);
}

TEST(Server, OutlivesClientsThatSendNonsense) {
    StandInServers servers;
    BlockingClient broken(servers.agent.Port());
    broken.Send(Quillet::Runtime::Bytes{0xEE, 0xEE, 0xEE});
    EXPECT_FALSE(broken.Receive());
    EXPECT_EQ(Enter(servers).Ask<GetPartyResponse>(GetPartyRequest()).resultStatus, 0);
}

/// A bad line brings what was sent long ago, after the client has connected anew.
TEST(Server, HearsNothingThatALostConnectionStillBrings) {
    StandInServers servers;
    const auto greeting = [&servers] {
        const auto lock = servers.world.Lock();
        HelloRequest hello;
        hello.guid.value = servers.world.IssueToken(servers.world.GetPlayer(1));
        return hello;
    };
    const HelloRequest late = greeting();
    BlockingClient lost = Enter(servers), player = Enter(servers);
    EXPECT_FALSE(lost.Receive());
    EXPECT_NE(BlockingClient(servers.agent.Port()).Ask<HelloErrorResponse>(late).resultStatus, 0);
    EXPECT_EQ(player.Ask<GetPartyResponse>(GetPartyRequest()).resultStatus, 0);
}

TEST(Server, DropsAndRefusesConnectionsWhenTold) {
    StandInServers servers;
    BlockingClient client = Enter(servers);
    servers.agent.DropAll();
    EXPECT_FALSE(client.Receive());
    servers.agent.RefuseConnections(1);
    EXPECT_FALSE(BlockingClient(servers.agent.Port()).Receive());
    EXPECT_EQ(Enter(servers).Ask<GetPartyResponse>(GetPartyRequest()).resultStatus, 0);
}

TEST(Server, CanFrameItsRepliesOnce) {
    StandInServers servers({.framing = Server::Framing::Once});
    EXPECT_EQ(Enter(servers).Ask<GetPartyResponse>(GetPartyRequest()).resultStatus, 0);
}

TEST(Server, SpeaksTlsToThoseWhoTrustItsAuthority) {
    const TestAuthority authority, stranger;
    World world;
    const Server server(world, LoginReplies(), {.tls = authority.Equip()});
    RequestLoginRequest request;
    request.Guid = Id{1};
    EXPECT_EQ(BlockingClient(server.Port(), authority.Root()).Ask<RequestLoginResponse>(request).Uid, 1);
    EXPECT_THROW(BlockingClient(server.Port(), stranger.Root()), std::runtime_error);
}

TEST(Server, IsTrustedWhateverItsClockSaidAtTheStart) {
    const TestAuthority authority;
    std::time_t early = 1'000'000'000, late = 4'000'000'000; // 2001 and 2096
    for (const TestAuthority::Certificate& certificate : {authority.Root(), authority.Issue({})}) {
        EXPECT_LT(X509_cmp_time(X509_get0_notBefore(certificate.get()), &early), 0);
        EXPECT_GT(X509_cmp_time(X509_get0_notAfter(certificate.get()), &late), 0);
    }
}

}
