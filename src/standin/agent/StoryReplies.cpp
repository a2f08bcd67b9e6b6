#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Campaigns.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Friendship.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Logins.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/agent/Rewards.hpp"
#include "standin/agent/Stamina.hpp"
#include "standin/agent/Story.hpp"

#include <algorithm>
#include <array>
#include <optional>
#include <ranges>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

constexpr std::uint8_t WIN = 1;
constexpr std::int32_t NOT_CLEAR = 1, CLEAR = 2;
constexpr int CHALLENGES = 3;

StoryType KindOf(const DesignRow& design) {
    return StoryType(design["story_type"]);
}

template <class Value>
std::vector<Value> ValuesOf(const std::map<std::int32_t, Value>& entries) {
    const auto values = std::views::values(entries);
    return {values.begin(), values.end()};
}

/// A training with what is left of today's plays.
TrainBattleInfo& TrainingAt(Player& player, const DesignRow& design) {
    const auto id = static_cast<std::int32_t>(design["battle_id"]);
    TrainBattleInfo& training = player.Get<Story>().trainings[id];
    if (GameDay(training.updateDate) != GameDay(player.Now()))
        training = {.trainBattleId = id, .remainingPlayTimes = static_cast<std::int32_t>(design["init_times"])};
    training.updateDate = player.Now();
    return training;
}

std::optional<DesignRow> TrainingOf(std::int32_t storyId) {
    for (const DesignRow& row : DesignTable("StoryGroup", "story_train"))
        if (row["story_master_id"] == storyId)
            return row;
    return std::nullopt;
}

/// In which of an event's columns the tables name the battle, without the difficulty's ending.
struct EventBattle {
    DesignRow row;
    std::string difficulty;
};

std::optional<EventBattle> EventBattleOf(std::int32_t storyId) {
    for (const DesignRow& row : DesignTable("StoryGroup", "story_event_group"))
        for (const char* const difficulty : {"normal", "hard", "zephyk", "despair"})
            if (row[std::string("story_event_story_master_") + difficulty + "_id"] == storyId)
                return EventBattle{row, difficulty};
    return std::nullopt;
}

}

std::optional<DesignRow> EventOf(std::int32_t storyId) {
    const std::optional<EventBattle> battle = EventBattleOf(storyId);
    if (!battle)
        return std::nullopt;
    return FindDesign("StoryGroup", "story_event", "story_event_group_id", battle->row["story_event_group_id"]);
}

namespace {

/// Its counters are those of today.
StoryModeStatus& StatusOf(Player& player, std::int32_t storyId) {
    StoryModeStatus& status = player.Get<Story>().battles[storyId];
    if (status.storyMasterId == 0)
        status = {.storyMasterId = storyId,
                  .currentStoryProgressStatus = NOT_CLEAR,
                  .currentChallengeDetailIdList = "0000000",
                  .beforeChallengeDetailIdList = "0000000"};
    if (GameDay(status.updateDate) != GameDay(player.Now()))
        status.clearCountDay = status.tryCountDay = 0;
    status.updateDate = player.Now();
    return status;
}

/// Who looks at a battle while its part of the story closes can't begin it any more. Lessons close with the trainings.
void CheckMaintenance(const World& world, const DesignRow& design) {
    struct Part {
        StoryType closed;
        std::int16_t status;
    };
    constexpr Part STORY{StoryType::Episode, StatusCode::ERROR_MAINTENANCE_MAINSTORY},
        EVENTS{StoryType::Event, StatusCode::ERROR_MAINTENANCE_EVENTSTORY},
        TRAININGS{StoryType::Train, StatusCode::ERROR_MAINTENANCE_TRAINSTORY},
        RANKING_EVENT{StoryType::RankEvent, StatusCode::ERROR_MAINTENANCE_RANKINGEVENT};
    static constexpr std::array PARTS{STORY, STORY, EVENTS, TRAININGS, RANKING_EVENT, TRAININGS}; // of each kind
    const Part& part = PARTS.at(std::size_t(KindOf(design)));
    if (world.closedStories.contains(part.closed))
        throw Refusal{part.status};
}

/// On its days of the week, of which Sunday is the first, and for a while after it was paid for.
bool IsOpen(Player& player, const DesignRow& category) {
    constexpr std::int64_t WEEK = 7;
    const std::string days = category.Text("play_timing");
    const std::int64_t today = GameDay(player.Now());
    const std::int64_t day = (today - RankingEvent::MondayOf(today) + 1) % WEEK + 1;
    const auto& paid = player.Get<Story>().trainCategories;
    const auto known = paid.find(std::int32_t(category["category_id"]));
    return days == "0" || days.find(std::to_string(day)) != std::string::npos ||
           (known != paid.end() && player.Now() <= known->second.ExpireDate);
}

void CheckTraining(Player& player, const DesignRow& training) {
    if (!IsOpen(player, FindDesign("StoryGroup", "story_train_group", "category_id", training["category_id"])))
        throw Refusal{StatusCode::ERROR_TRAIN_GROUP_CLOSED};
    if (TrainingAt(player, training).remainingPlayTimes < 1)
        throw Refusal{StatusCode::ERROR_LACK_OF_TRAIN_PLAY_TIME};
}

void CheckPlays(Player& player, const DesignRow& design) {
    const auto& battles = player.Get<Story>().battles;
    const auto known = battles.find(std::int32_t(design["story_master_id"]));
    const std::int64_t most = design["try_count_max_day"];
    if (most > 0 && known != battles.end() && known->second.tryCountDay >= most &&
        GameDay(known->second.updateDate) == GameDay(player.Now()))
        throw Refusal{StatusCode::ERROR_STORY_TRY_COUNT_OVER_DAY};
}

void CheckRankingEvent(const RankingEvent& event, std::int32_t storyId) {
    for (const DesignRow& stage : DesignTable("RankEventGroup", "ranking_event_stages")) {
        if (stage["story_master_id"] != storyId)
            continue;
        if (event.status != RankingEvent::OPEN)
            throw Refusal{StatusCode::ERROR_NO_CURRENT_RANKING_EVENT};
        if (event.exPoints < stage["need_ex_pt"])
            throw Refusal{StatusCode::ERROR_RANKING_EVENT_LACK_OF_EXPT};
    }
}

void CheckEvent(Player& player, std::int32_t storyId) {
    constexpr std::int64_t FOR_WHO_COMES_BACK = 1;
    const std::optional<DesignRow> event = EventOf(storyId);
    if (!event)
        return;
    if (player.Now() < event->Time("event_display_begin_date") || player.Now() > event->Time("event_display_end_date"))
        throw Refusal{StatusCode::ERROR_STORY_PERIOD_OUTSIDE};
    if ((*event)["event_type"] == FOR_WHO_COMES_BACK && player.Now() >= player.Get<Logins>().WelcomeEnd())
        throw Refusal{StatusCode::ERROR_COMEBACK_EVENT_PERIOD_OUTSIDE};
}

/// Tailwind carries the player past what he has done with all its challenges. The stages of a ranking event have none.
void CheckTicket(Player& player, const DesignRow& design) {
    if (design["skip_ticket_use_enable"] == 0)
        throw Refusal{StatusCode::ERROR_STORY_SKIPTICKET_DISABLE};
    const auto& battles = player.Get<Story>().battles;
    const auto known = battles.find(std::int32_t(design["story_master_id"]));
    const bool isDone =
        known != battles.end() && known->second.currentStoryProgressStatus == CLEAR &&
        (KindOf(design) == StoryType::RankEvent || known->second.currentChallengeDetailIdList.Text().ends_with("111"));
    if (!isDone)
        throw Refusal{StatusCode::ERROR_STORY_SKIPTICKET_NOTCOMPLETE};
}

/// The player's own, each once.
void CheckFighters(Player& player, const std::vector<std::int32_t>& characterIds) {
    for (const std::int32_t id : characterIds) {
        player.Get<Characters>().Find(id);
        if (std::ranges::count(characterIds, id) > 1)
            throw Refusal{StatusCode::ERROR_STORY_SALLY_CHARACTER_REPEATED};
    }
}

/// All is paid, or nothing.
PlayStoryBattleResponse Play(World& world, Player& player, const PlayStoryBattleRequest& request) {
    const DesignRow design = FindDesign("StoryGroup", "story_master", "story_master_id", request.storyId);
    CheckMaintenance(world, design);
    const std::optional<DesignRow> training = TrainingOf(request.storyId);
    if (training)
        CheckTraining(player, *training);
    CheckPlays(player, design);
    CheckRankingEvent(RankingEvent::Of(player), request.storyId);
    CheckEvent(player, request.storyId);
    const PartyInfo& party = player.Get<Parties>().Find(request.partyId);
    std::vector<std::int32_t> fighters{request.sallyCharacter1Id, request.sallyCharacter2Id, request.sallyCharacter3Id};
    if (request.useSkipTicket > 0) { // nobody is chosen: the first of the party gain by it
        fighters.clear();
        for (const PartyCharacterEquipmentInfo& member : party.partyCharacters)
            fighters.push_back(member.characterId);
    }
    std::erase_if(fighters, [](std::int32_t id) { return id < 0; });
    constexpr std::size_t FIGHTERS = 3;
    fighters.resize(std::min(fighters.size(), FIGHTERS));
    CheckFighters(player, fighters);
    if (request.useSkipTicket > 0)
        CheckTicket(player, design);
    if (request.specialItemId >= 0 && KindOf(design) != StoryType::RankEvent)
        throw Refusal{StatusCode::ERROR_IMPL_NOT_ENOUGH_ITEM}; // there are none for other battles
    Stamina stamina = player.Get<Stamina>();
    const bool isPaidWithItem = request.specialItemId >= 0;
    if (isPaidWithItem && request.useSkipTicket > 0)
        throw Refusal{StatusCode::ERROR_STORY_USE_SKIPTICKET_AND_SPITEM};
    const std::int64_t price =
        isPaidWithItem ? 0 : design["consumption_stamina"] * std::max(request.manyTimesStamina, 1);
    stamina.Spend(price, player.Now());

    PlayStoryBattleResponse reply;
    reply.afterSpecialItemCount = -1;
    if (request.useSkipTicket > 0)
        reply.afterSkipTicketCount = player.Get<Items>().Take(ItemCategory::SKIP_TICKET, {0, 1});
    if (isPaidWithItem)
        reply.afterSpecialItemCount =
            player.Get<Items>().Take(ItemCategory::EVENT_SPECIAL_ITEM, {request.specialItemId, 1});
    player.Get<Stamina>() = stamina;
    if (training) {
        TrainingAt(player, *training).remainingPlayTimes--;
        reply.trainBattleInfo = TrainingAt(player, *training);
    }
    StatusOf(player, request.storyId).tryCountDay++;
    Story::Battle& battle = player.Get<Story>().battle;
    battle = {.storyId = request.storyId,
              .partyId = request.partyId,
              .characterIds = fighters,
              .sessionKey = std::to_string(request.nonce),
              .stamina = price};
    reply.sessionInfo.sessionKey.value = battle.sessionKey;
    reply.afterStaminaCount = stamina.Current(player.Now());
    reply.staminaFullDatetime = stamina.fullAt;
    return reply;
}

/// A challenge that was achieved stays so. The last digit is the first one.
void Achieve(Player& player, const DesignRow& design, std::int32_t digits, StoryModeStatus& status,
             GetResultStoryBattleResponse& reply) {
    const DesignRow challenges =
        FindDesign("StoryGroup", "story_challenge_master", "challenge_master_id", design["story_challenge_master_id"]);
    std::string achieved = status.currentChallengeDetailIdList.Text();
    status.beforeChallengeDetailIdList = achieved;
    const auto isComplete = [&achieved] { return achieved.ends_with("111"); };
    const bool wasComplete = isComplete();
    for (int i = 1; i <= CHALLENGES; i++, digits /= 10) {
        char& digit = achieved[achieved.size() - std::size_t(i)];
        if (digits % 10 == 0 || digit == '1')
            continue;
        digit = '1';
        const std::string column = "challenge" + std::to_string(i) + "_item_";
        if (const Item item = ItemIn(challenges, column + "category_id", column + "id", column + "num");
            item.itemCount > 0)
            reply.challengeClearReward.push_back(Give(player, item));
    }
    status.currentChallengeDetailIdList = achieved;
    const std::string column = "challenge_complete_item_";
    if (const Item item = ItemIn(challenges, column + "category_id", column + "id", column + "num");
        isComplete() && !wasComplete && item.itemCount > 0)
        reply.challengeCompleteReward.push_back(Give(player, item));
}

void GiveFirstReward(Player& player, std::int64_t table, GetResultStoryBattleResponse& reply) {
    if (table < 0)
        return;
    const DesignRow drops = FindDesign("StoryGroup", "story_first_drop", "story_first_drop_id", table);
    for (int i = 1; i <= 9; i++) {
        const std::string column = "story_first_drop_item" + std::to_string(i) + "_";
        if (const Item item = ItemIn(drops, column + "item_category", column + "id", column + "item_num");
            item.itemCount > 0)
            reply.storyBattleFirstReward.push_back(Give(player, item));
    }
}

/// More of each the harder the battle was, and as much again where campaigns say so. Of equipment the first victory of
/// a day, at each difficulty, brings one piece.
void GiveDrops(Player& player, const DesignRow& design, const Campaigns& campaigns, bool isFirstToday,
               GetResultStoryBattleResponse& reply) {
    static constexpr std::array AMOUNTS{1, 2, 4, 6};
    const std::int64_t table = design["story_item_drop_table_win_id"];
    if (table < 0)
        return;
    const std::int32_t amount = AMOUNTS.at(std::size_t(design["difficulty_type"]));
    const DesignRow drops = FindDesign("StoryGroup", "story_item_drop", "story_item_drop_id", table);
    for (int i = 1; i <= 9; i++) {
        const std::string column = "story_drop_item" + std::to_string(i) + "_";
        const std::int64_t category = drops[column + "item_category"];
        const bool isPiece = category == ItemCategory::EQUIPMENT;
        if (isPiece && !isFirstToday)
            continue;
        for (int drop = 0; category > 0 && drop < campaigns.Raise(Campaigns::Gain::Items, 1); drop++) {
            const RewardResult given =
                Give(player, {std::int16_t(category), std::int32_t(drops[column + "id"]), isPiece ? 1 : amount});
            reply.storyBattleBasicReward.push_back({given.resultCode, given.item, given.itemInsList, drop > 0});
        }
    }
}

/// What the enemies bring: coins and points, and the experience that it returns, both with and without a bonus.
ExperienceInfo GiveSpoils(const DesignRow& design, const Campaigns& campaigns, GetResultStoryBattleResponse& reply) {
    using enum Campaigns::Gain;
    ExperienceInfo experience;
    const DesignRow party = FindDesign("StoryGroup", "story_party", "story_party_id", design["enemy_story_party_id"]);
    for (const char* const column :
         {"story_party_story_character1_id", "story_party_story_character2_id", "story_party_story_character3_id"})
        if (const std::int64_t id = party[column]; id > 0) {
            const DesignRow enemy = FindDesign("StoryGroup", "story_character_master", "story_character_id", id);
            constexpr std::int64_t BY_LEVEL = 20; // where the tables say nothing
            experience.experienceBase += enemy["exp"] > 0 ? enemy["exp"] : BY_LEVEL * enemy["story_character_level"];
            reply.zenyGainInfo.zenyBase += enemy["zeny"];
            reply.vzptGainInfo.vzptBase += enemy["vzpt"];
        }
    experience.experienceEffect = campaigns.Raise(Experience, experience.experienceBase);
    reply.zenyGainInfo.zenyEffect = campaigns.Raise(Money, reply.zenyGainInfo.zenyBase);
    reply.vzptGainInfo.vzptEffect = campaigns.Raise(Points, reply.vzptGainInfo.vzptBase);
    return experience;
}

/// Each victory in an event brings points of that event.
void GiveEventPoints(Player& player, std::int32_t storyId, GetResultStoryBattleResponse& reply) {
    const std::optional<EventBattle> battle = EventBattleOf(storyId);
    if (!battle)
        return;
    const std::int64_t item = (*EventOf(storyId))["event_point_id"];
    std::int32_t& points = player.Get<Items>().counts[{ItemCategory::EVENT_POINT, std::int32_t(item)}];
    EventPtGainInfo& gain = reply.eventPtGainInfo;
    gain.eventPtBase = gain.eventPtEffect = battle->row[battle->difficulty + "_event_point_num"];
    gain.eventPt = std::exchange(points, points + std::int32_t(gain.eventPtEffect));
}

/// Whoever fought is told of, also when he has gained nothing.
void Teach(Player& player, std::int32_t characterId, ExperienceInfo experience, GetResultStoryBattleResponse& reply) {
    CharacterInfo& fighter = player.Get<Characters>().Find(characterId);
    experience.id = fighter.characterId;
    experience.experience = fighter.charaExp;
    Characters::AddExperience(fighter, experience.experienceEffect);
    experience.experienceReal = fighter.charaExp - experience.experience;
    reply.experienceInfoList.push_back(experience);
}

/// The event or ranking event to which the battle belongs. Some missions ask for victories there.
std::int64_t PartOf(const DesignRow& design) {
    if (KindOf(design) == StoryType::RankEvent) {
        const std::vector<DesignRow> events = DesignTable("RankEventGroup", "ranking_event");
        return events.empty() ? -1 : events.front()["ranking_event_part_id"]; // it may be over
    }
    const std::optional<DesignRow> event = EventOf(std::int32_t(design["story_master_id"]));
    return event ? (*event)["story_event_part_id"] : -1;
}

GetResultStoryBattleResponse TakeResult(Player& player, const GetResultStoryBattleRequest& request) {
    Story::Battle& open = player.Get<Story>().battle;
    if (open.sessionKey.empty() || open.sessionKey != request.sessionInfo.sessionKey.value.Text())
        throw Refusal{StatusCode::ERROR_STORY_SESSION_KEY_DISCORDANCE};
    const Story::Battle battle = std::exchange(open, {});
    const auto found = TryFindDesign("StoryGroup", "story_master", "story_master_id", battle.storyId);
    if (!found) { // its event has ended meanwhile
        player.Get<Stamina>().Add(battle.stamina, player.Now());
        throw Refusal{StatusCode::ERROR_STORY_PERIOD_OUTSIDE};
    }
    const DesignRow& design = *found;
    Items& items = player.Get<Items>();
    GetResultStoryBattleResponse reply;
    StoryModeStatus& status = StatusOf(player, battle.storyId);
    status.beforeChallengeDetailIdList = status.currentChallengeDetailIdList;
    UploadedPages::CountFor(player, request.missionUploadPageCnt);
    const Campaigns campaigns(player, battle.storyId);
    ExperienceInfo experience;
    std::int64_t friendship = 0;
    const bool isKnownLesson = KindOf(design) == StoryType::Instruction && status.currentStoryProgressStatus == CLEAR;
    if (request.battleResultKbn == WIN && !isKnownLesson) { // there is nothing new to learn
        Missions::Of(player).Count(MissionCondition::BattlesWon, 1, PartOf(design));
        experience = GiveSpoils(design, campaigns, reply);
        friendship = campaigns.Raise(Campaigns::Gain::Friendship, design["friendship_point"]);
        if (std::exchange(status.currentStoryProgressStatus, CLEAR) != CLEAR)
            GiveFirstReward(player, design["story_first_drop_table_id"], reply);
        status.clearCountDay++;
        status.clearCountTotal++;
        if (const auto& told = request.rankingEventBattleRequest;
            RankingEvent::Of(player).Count(battle.storyId, told.totalScore, player.Now(), told.totalPower))
            player.Get<RankingEvent>().KeepParty(player, battle.partyId);
        GiveDrops(player, design, campaigns, status.clearCountDay == 1, reply);
        GiveEventPoints(player, battle.storyId, reply);
    }
    if (design["story_challenge_master_id"] > 0) // those that ask for a victory aren't reported without one
        Achieve(player, design, request.challengeDetailIdField, status, reply);
    for (const std::int32_t id : battle.characterIds) {
        if (!Characters::IsKnown(id))
            continue;
        Teach(player, id, experience, reply);
        if (auto status = Befriend(player, id, std::int32_t(friendship)))
            reply.friendshipPoint.push_back(std::move(*status));
    }
    reply.storyModeStatus = status;
    // The client adds the gains to what there was, with all rewards.
    reply.zenyGainInfo.zeny = std::exchange(items.zeny, items.zeny + reply.zenyGainInfo.zenyEffect);
    reply.vzptGainInfo.vzpt = std::exchange(items.vzpt, items.vzpt + reply.vzptGainInfo.vzptEffect);
    reply.rankingEventInfo = RankingEvent::Of(player).Info(player.Now());
    return reply;
}

/// Each use of a day has its price. A limit below 0 is none: then the last price stays.
void PayForUse(Player& player, const DesignRow& design, const std::string& what, std::int32_t prices,
               std::int32_t uses) {
    const std::int64_t limit = design[what + "_limit"];
    if (limit >= 0 && uses >= std::min<std::int64_t>(limit, prices))
        throw Refusal{StatusCode::ERROR_TRAIN_MAX_RECOVER_COUNT};
    const std::string price = what + "_cost" + std::to_string(std::min(uses + 1, prices));
    Pay(player, {ItemCategory::STONE, 0, std::int32_t(design[price])});
}

OpenStoryBattleResponse Open(Player& player, const OpenStoryBattleRequest& request) {
    const DesignRow design = FindDesign("StoryGroup", "story_train_group", "category_id", request.trainCategoryId);
    if (IsOpen(player, design))
        throw Refusal{StatusCode::ERROR_TRAIN_GROUP_STILL_OPEN};
    TrainCategoryInfo& category = player.Get<Story>().trainCategories[request.trainCategoryId];
    const bool isToday = GameDay(category.updateDate) == GameDay(player.Now());
    PayForUse(player, design, "open_stone", 3, isToday ? category.OpenStoneCount : 0);
    category = {.trainCategoryId = request.trainCategoryId,
                .updateDate = player.Now(),
                .ExpireDate = player.Now() + design["open_stone_sec"] * 1000,
                .OpenStoneCount = isToday ? category.OpenStoneCount + 1 : 1};
    OpenStoryBattleResponse reply;
    reply.stoneTotalCount = player.Get<Items>().StoneCount();
    reply.trainCategoryInfo = category;
    return reply;
}

RecoverStoryBattleResponse Recover(Player& player, const RecoverStoryBattleRequest& request) {
    const DesignRow design = FindDesign("StoryGroup", "story_train", "battle_id", request.trainaBattleId);
    TrainBattleInfo& training = TrainingAt(player, design);
    if (training.remainingPlayTimes > 0)
        throw Refusal{StatusCode::ERROR_TRAIN_PLAYTIMES_REMAINING};
    PayForUse(player, design, "recover_stone", 5, training.OpenStoneCount);
    training.OpenStoneCount++;
    training.remainingPlayTimes = static_cast<std::int32_t>(design["recover_stone_times"]);
    RecoverStoryBattleResponse reply;
    reply.stoneTotalCount = player.Get<Items>().StoneCount();
    reply.trainBattleInfo = training;
    return reply;
}

}

void AddStoryReplies(Replies& replies) {
    replies.On(Play);
    replies.On(TakeResult);
    replies.On(Open);
    replies.On(Recover);
    replies.On([](Player& player, const CheckBattleSessionRequest& request) {
        const std::string& key = player.Get<Story>().battle.sessionKey;
        CheckBattleSessionResponse reply;
        reply.checkResult = !key.empty() && key == request.sessionInfo.sessionKey.value.Text();
        return reply;
    });
    replies.On([](Player& player, const GetStoryModeStatusRequest& request) {
        return PageOf(ValuesOf(player.Get<Story>().battles), request.page,
                      &GetStoryModeStatusResponse::storyModeStatusList);
    });
    replies.On([](Player& player, const GetTrainCategoryInfoRequest& request) {
        return PageOf(ValuesOf(player.Get<Story>().trainCategories), request.page,
                      &GetTrainCategoryInfoResponse::trainCategoryInfoList);
    });
    replies.On([](Player& player, const GetTrainBattleInfoRequest& request) {
        return PageOf(ValuesOf(player.Get<Story>().trainings), request.page,
                      &GetTrainBattleInfoResponse::trainBattleInfoList);
    });
}

}
