#include "standin/agent/Campaigns.hpp"

#include "engine/format/DateTime.hpp"
#include "protocol/api/BattleKinds.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/Logins.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Rating.hpp"
#include "standin/agent/Story.hpp"

namespace StandIn {

namespace {

/// Where a battle belongs, as campaigns name it.
struct Place {
    std::int64_t mode, storyTop = -1;
};

std::int64_t PartOf(std::int32_t episodeId) {
    for (const DesignRow& episode : DesignTable("StoryGroup", "story_main"))
        for (const char* const difficulty :
             {"story_master_normal_id", "story_master_hard_id", "story_master_zephyk_id", "story_master_despair_id"})
            if (episode[difficulty] == episodeId)
                return episode["story_part_id"];
    return -1;
}

Place PlaceOf(std::int32_t storyId) {
    using Zephyk::Api::StoryType;
    constexpr std::int64_t EPISODE = 0, EVENT = 2, TRAINING = 9, OTHER = -2, TRAININGS = 50;
    switch (StoryType(FindDesign("StoryGroup", "story_master", "story_master_id", storyId)["story_type"])) {
    case StoryType::Episode:
        return {EPISODE, PartOf(storyId)};
    case StoryType::Train:
        return {TRAINING, TRAININGS};
    case StoryType::Event: {
        const std::optional<DesignRow> event = EventOf(storyId);
        return {EVENT, event ? (*event)["story_event_part_id"] : OTHER};
    }
    default:
        return {OTHER};
    }
}

/// As the client tells it.
bool IsForPlayer(Player& player, const DesignRow& effect) {
    const std::int64_t first = effect["event_buff_effect_target_param1"],
                       last = effect["event_buff_effect_target_param2"];
    const auto isWithin = [=](std::int64_t value) { return first <= value && value <= last; };
    switch (effect["event_buff_effect_target_id"]) {
    case 0:
        return true;
    case 1:
        return player.Get<Logins>().total <= first;
    case 2:
        return player.Get<Logins>().total >= first;
    case 3:
        return isWithin(player.Get<Rating>().points);
    case 4:
        return isWithin(Rating::RankOf(player.Get<Rating>().points));
    case 5:
        return Missions::Of(player).Level() <= first;
    default:
        return false;
    }
}

}

Campaigns::Campaigns(Player& player, std::int32_t storyId) {
    constexpr std::int64_t ANY = -1;
    const Place place = PlaceOf(storyId);
    for (const DesignRow& campaign : DesignTable("EventGroup", "event_buff_master")) {
        const std::int64_t mode = campaign["event_buff_gamemode_id"], top = campaign["event_buff_gamemode_param1"];
        const bool isHere = (mode == ANY || mode == place.mode) && (top < 0 || top == place.storyTop);
        if (!isHere || !campaign.IsOpen(player.Now()))
            continue;
        const DesignRow effect =
            FindDesign("EventGroup", "event_buff_effect", "event_buff_effect_id", campaign["event_buff_effect_id"]);
        if (IsForPlayer(player, effect))
            rates.emplace(Gain(effect["event_buff_effect_type_id"]), WHOLE).first->second +=
                effect["event_buff_effect_type_param"] - WHOLE;
    }
}

std::int64_t Campaigns::Raise(Gain gain, std::int64_t amount) const {
    std::int64_t rate = WHOLE;
    for (const Gain raised : {gain, Gain::All})
        if (const auto found = rates.find(raised); found != rates.end())
            rate += found->second - WHOLE;
    return amount * rate / WHOLE;
}

}
