#include "random/Knowledge.hpp"

#include "data/ItemParameter.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/format/Format.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/Profile.hpp"
#include "standin/agent/Rating.hpp"
#include "standin/agent/Stamina.hpp"
#include "standin/agent/Story.hpp"

#include <algorithm>

using namespace Zephyk::Api;
using Mirror::OwnItemInfo;

std::string WrongBeliefs(StandIn::World& world, std::int64_t uid) {
    std::string faults;
    const auto expect = [&faults](bool isRight, const char* fault) {
        if (!isRight)
            faults += std::string(" ") + fault;
    };
    const UserData& player = Player();
    const OwnItemInfo& owned = player.item;
    const auto lock = world.Lock();
    StandIn::Player& truth = world.GetPlayer(uid);

    const auto& items = truth.Get<StandIn::Items>();
    expect(owned.Zeny() == items.zeny, "zeny");
    expect(owned.Vzpt() == items.vzpt, "vzpt");
    expect(owned.Stones() == items.StoneCount(), "stones");
    for (const auto& [key, count] : items.counts)
        if (const std::int64_t known = ItemParameter::GetItemNum(std::int32_t(key.first), key.second); known != count)
            faults += Format(" item-{0}-{1}:{2}-not-{3}", {std::int64_t(key.first), key.second, known, count});

    const auto& characters = truth.Get<StandIn::Characters>();
    expect(std::ranges::all_of(characters.owned,
                               [&](const CharacterInfo& server) {
                                   const auto unit = player.unit.GetUnit(server.characterId);
                                   return unit && unit->friendshipPoint == server.friendshipPoint;
                               }),
           "characters");
    const auto& story = truth.Get<StandIn::Story>();
    for (const auto& [id, status] : story.battles) {
        const auto known = player.storyData.masterInfo.find(id);
        const bool isNew = known == player.storyData.masterInfo.end(); // until the first result is told
        expect(isNew ? status.clearCountTotal == 0
                     : std::int32_t(known->second.progress) == status.currentStoryProgressStatus,
               "story");
    }
    const std::int64_t now = world.Now(); // whatever was full before that is full
    expect(std::max(player.common.stamina.recoveryTime, now) == std::max(truth.Get<StandIn::Stamina>().fullAt, now),
           "stamina");

    const auto& rating = truth.Get<StandIn::Rating>();
    if (player.ApiRequestList().contains(RatingTopInfoRequest::CmdId)) {
        expect(player.common.ratingPoint == rating.points && player.common.ratingRank == rating.RankOf(rating.points),
               "rating");
        expect(player.onlineData.staminaInfo.maxDate == TimeFunction::FromUnixTime(rating.fullAt), "online-stamina");
    }
    expect(player.common.name == truth.Get<StandIn::Profile>().name.Text(), "name");
    expect(std::ranges::equal(
               truth.Get<StandIn::Friends>().friends, player.friends.GetFriendList(), {},
               [](const auto& entry) { return entry.first; }, &UserFriendInfo::userId),
           "friends");

    const auto& parties = truth.Get<StandIn::Parties>();
    expect(player.party.activePartyIndex == parties.mainPartyId &&
               std::ranges::equal(parties.parties, player.party.partyInfo,
                                  [](const PartyInfo& server, const Mirror::Party::PartyInfo& mirror) {
                                      const Mirror::Party::PartyInfo known(server);
                                      return known.partyName == mirror.partyName &&
                                             std::ranges::equal(known.characters, mirror.characters,
                                                                [](const auto& one, const auto& other) {
                                                                    return one.characterId == other.characterId &&
                                                                           one.equips == other.equips;
                                                                });
                                  }),
           "parties");

    const auto& equipment = truth.Get<StandIn::Equipment>();
    expect(std::ranges::equal(equipment.owned, owned.equipItems,
                              [](const EquipmentInfo& server, const OwnItemInfo::EquipItem& mirror) {
                                  const OwnItemInfo::EquipItem piece(server);
                                  return piece.id == mirror.id && piece.equipId == mirror.equipId &&
                                         piece.favorite == mirror.favorite &&
                                         piece.ability.size() == mirror.ability.size();
                              }),
           "equipment");
    return faults;
}
