// Our encoding beside Protocol Buffers, with the same data: 90 pieces of equipment, and the result of a story battle.

#include "Messages.pb.h"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"

#include <benchmark/benchmark.h>

using namespace Quillet::Runtime;
using namespace Zephyk::Api;

namespace {

GetUserEquipmentResponse MakeEquipment() {
    GetUserEquipmentResponse response;
    response.common.serverTime = 1'700'000'000'000;
    for (int i = 0; i < 90; i++) {
        EquipmentInfo piece{.equipmentInsId = 900'000'000 + i, .equipmentId = 3000 + i};
        for (std::int32_t* ability : {&piece.slot1AbilityId, &piece.slot2AbilityId, &piece.slot3AbilityId})
            *ability = 1200 + i;
        piece.slot1Effect1Param = piece.slot2Effect1Param = piece.slot3Effect1Param = 15;
        piece.slot1Effect2Param = piece.slot2Effect2Param = piece.slot3Effect2Param = 300;
        response.items.push_back(piece);
    }
    return response;
}

proto::UserEquipment ToProto(const GetUserEquipmentResponse& response) {
    proto::UserEquipment message;
    message.set_server_time(response.common.serverTime);
    for (const EquipmentInfo& piece : response.items) {
        proto::Equipment& item = *message.add_items();
        item.set_equipment_ins_id(piece.equipmentInsId);
        item.set_equipment_id(piece.equipmentId);
        item.set_slot1_ability_id(piece.slot1AbilityId);
        item.set_slot2_ability_id(piece.slot2AbilityId);
        item.set_slot3_ability_id(piece.slot3AbilityId);
        item.set_slot1_effect1_param(piece.slot1Effect1Param);
        item.set_slot2_effect1_param(piece.slot2Effect1Param);
        item.set_slot3_effect1_param(piece.slot3Effect1Param);
        item.set_slot1_effect2_param(piece.slot1Effect2Param);
        item.set_slot2_effect2_param(piece.slot2Effect2Param);
        item.set_slot3_effect2_param(piece.slot3Effect2Param);
    }
    return message;
}

GetResultStoryBattleResponse MakeStoryResult() {
    GetResultStoryBattleResponse response;
    response.common.serverTime = 1'700'000'000'000;
    response.storyModeStatus = {.storyMasterId = 10203, .currentChallengeDetailIdList = "1,2,3"};
    for (int i = 0; i < 6; i++) {
        const Item item{.categoryId = 20, .itemId = 100 + i, .itemCount = 3};
        const ItemIns change{.itemType = 20, .itemId = 100 + i, .itemNum = 50, .itemVar = 3, .realVar = 3};
        response.storyBattleBasicReward.push_back({.item = item, .itemInsList = {change}});
        response.friendshipPoint.push_back({.characterId = 7, .level = 4, .point = 120, .gainPoint = 15});
        response.experienceInfoList.push_back({.id = 7, .experience = 90'000, .experienceReal = 1200});
    }
    response.completedMissionIdList = {1001, 1002};
    return response;
}

proto::StoryResult ToProto(const GetResultStoryBattleResponse& response) {
    proto::StoryResult message;
    message.set_server_time(response.common.serverTime);
    message.set_story_master_id(response.storyModeStatus.storyMasterId);
    message.set_challenges(response.storyModeStatus.currentChallengeDetailIdList.Text());
    for (const RewardResultWithBonusFlag& reward : response.storyBattleBasicReward) {
        proto::Reward& added = *message.add_basic_rewards();
        added.mutable_item()->set_category_id(reward.item.categoryId);
        added.mutable_item()->set_item_id(reward.item.itemId);
        added.mutable_item()->set_item_count(reward.item.itemCount);
        proto::ItemIns& change = *added.add_instances();
        change.set_item_type(reward.itemInsList[0].itemType);
        change.set_item_id(reward.itemInsList[0].itemId);
        change.set_item_num(reward.itemInsList[0].itemNum);
        change.set_item_var(reward.itemInsList[0].itemVar);
        change.set_real_var(reward.itemInsList[0].realVar);
    }
    for (const FriendshipPointStatus& gain : response.friendshipPoint) {
        proto::Friendship& added = *message.add_friendship();
        added.set_character_id(gain.characterId);
        added.set_level(gain.level);
        added.set_point(gain.point);
        added.set_gain_point(gain.gainPoint);
    }
    for (const ExperienceInfo& gain : response.experienceInfoList) {
        proto::Experience& added = *message.add_experience();
        added.set_id(gain.id);
        added.set_experience(gain.experience);
        added.set_experience_real(gain.experienceReal);
    }
    for (const std::int32_t mission : response.completedMissionIdList)
        message.add_completed_missions(mission);
    return message;
}

template <class Message>
void EncodeOurs(benchmark::State& state, const Message& message) {
    for ([[maybe_unused]] auto _ : state)
        benchmark::DoNotOptimize(ToByteString(message));
}

template <class Message>
void DecodeOurs(benchmark::State& state, const Message& message) {
    const ByteString bytes = ToByteString(message);
    for ([[maybe_unused]] auto _ : state) {
        ByteStringReader reader(bytes);
        reader.Skip(sizeof Message::CmdId);
        benchmark::DoNotOptimize(ReadMessage<Message>(reader));
    }
}

template <class Message>
void EncodeProto(benchmark::State& state, const Message& message) {
    const auto same = ToProto(message);
    for ([[maybe_unused]] auto _ : state)
        benchmark::DoNotOptimize(same.SerializeAsString());
}

template <class Message>
void DecodeProto(benchmark::State& state, const Message& message) {
    const std::string bytes = ToProto(message).SerializeAsString();
    for ([[maybe_unused]] auto _ : state) {
        decltype(ToProto(message)) read;
        benchmark::DoNotOptimize(read.ParseFromString(bytes));
    }
}

BENCHMARK_CAPTURE(EncodeOurs, equipment, MakeEquipment());
BENCHMARK_CAPTURE(EncodeProto, equipment, MakeEquipment());
BENCHMARK_CAPTURE(DecodeOurs, equipment, MakeEquipment());
BENCHMARK_CAPTURE(DecodeProto, equipment, MakeEquipment());
BENCHMARK_CAPTURE(EncodeOurs, story, MakeStoryResult());
BENCHMARK_CAPTURE(EncodeProto, story, MakeStoryResult());
BENCHMARK_CAPTURE(DecodeOurs, story, MakeStoryResult());
BENCHMARK_CAPTURE(DecodeProto, story, MakeStoryResult());

}

BENCHMARK_MAIN();
