#include "standin/agent/GrownPlayer.hpp"

#include "standin/DesignTables.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Profile.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/agent/Rating.hpp"
#include "standin/agent/Settings.hpp"
#include "standin/agent/Stamina.hpp"
#include "standin/agent/StoneShop.hpp"

namespace StandIn {

namespace {

void GrowCharacters(Characters& characters) {
    constexpr std::int64_t STEP = 700; // the later ones have more experience, so that lists can be sorted
    for (const DesignRow& design : DesignTable("CharacterGroup", "character_property_master")) {
        if (design["character_release_flag"] == 0)
            continue; // nobody can own it
        const auto id = static_cast<std::int16_t>(design["character_id"]);
        if (std::ranges::find(characters.owned, id, &Zephyk::Api::CharacterInfo::characterId) == characters.owned.end())
            characters.Add(id);
        Zephyk::Api::CharacterInfo& character = characters.Find(id);
        Characters::AddExperience(character, STEP * id * id);
        character.createTime += id;
    }
}

void GrowEquipment(Equipment& equipment) {
    constexpr int COPIES = 8;
    for (int copy = 0; copy < COPIES; copy++)
        for (const DesignRow& design : DesignTable("ItemGroup", "item_equipment"))
            equipment.Add(static_cast<std::int32_t>(design["item_id"])).lockFlag = copy == 0;
}

void GrowItems(Items& items) {
    items.zeny = 12'345'678;
    items.vzpt = 54'321;
    items.stones.freeStone = 1'500;
    for (const auto& [type, table] : ItemCategory::Tables()) {
        const auto category = ItemCategory::Type(type);
        if (category == ItemCategory::EQUIPMENT || category == ItemCategory::GENERAL)
            continue; // which are owned one by one, or make room for those
        for (const DesignRow& design : DesignTable("ItemGroup", table)) {
            const auto id = static_cast<std::int32_t>(design["item_id"]);
            const bool isOwnedOnce = category == ItemCategory::ASSIST_PHRASE || category == ItemCategory::HONOR;
            items.counts[{category, id}] = isOwnedOnce ? 1 : 10 + id * 7 % 90;
        }
    }
}

/// More than a page of them. Some will go within hours, some within days.
void GrowPresents(Presents& presents, std::int64_t now) {
    for (const DesignRow& design : DesignTable("ItemGroup", "item_generic_material")) {
        const auto id = static_cast<std::int32_t>(design["item_id"]);
        presents.Add({ItemCategory::GENERIC_MATERIAL, id, 3 * id});
        presents.Add({ItemCategory::STONE, 0, 5});
        if (id % 4 == 0)
            presents.Add({ItemCategory::ZENY, 0, 100 * id}, Presents::Reason::Thanks, now + id * id * HOUR);
    }
}

/// The first ones are long done, some of the others wait for the player.
void GrowMissions(Missions& missions) {
    constexpr std::int64_t FIRST_STEPS = 1, POINTS = 1'380, BAKERY = 60, STORM = 5000;
    missions.points = POINTS;
    for (const auto& [victories, where] : {std::pair(54, std::int64_t(-1)), {5, BAKERY}, {5, STORM}})
        missions.Count(MissionCondition::BattlesWon, victories, where);
    missions.Count(MissionCondition::RatedBattles, 12, -1);
    missions.Count(MissionCondition::Level, missions.Level(), -1);
    for (const DesignRow& mission : DesignTable("MissionGroup", "mission_master")) {
        const auto id = std::int32_t(mission["mission_id"]);
        const bool isFirstStep = mission["mission_set_id"] == FIRST_STEPS;
        if (isFirstStep)
            missions.received.insert(id);
        if (isFirstStep || missions.IsComplete(mission))
            missions.told.insert(id);
    }
}

/// He fought yesterday and a week ago, whose rewards wait.
void GrowEvent(Player& player) {
    const std::int64_t now = player.Now();
    RankingEvent& event = RankingEvent::Of(player);
    event.scores = {{GameDay(now) - 7, 31'400}, {GameDay(now) - 1, 7'850}};
    event.bestScore = 4'120;
    event.bestPower = 1'644;
    event.KeepParty(player, player.Get<Parties>().mainPartyId);
    event.exPoints = 60;
}

}

void Grow(Player& player) {
    GrowMissions(Missions::Of(player));
    player.Get<Stamina>().GrowWith(Missions::Of(player).Level());
    GrowCharacters(player.Get<Characters>());
    GrowEquipment(player.Get<Equipment>());
    constexpr std::int32_t PASS = 201;
    StoneShop::Buy(player, PASS);
    player.Get<StoneShop>().purchases.clear(); // a present: nobody has paid for anything
    GrowItems(player.Get<Items>());
    const std::int16_t season = Rating::CurrentSeason(player.Now());
    player.Get<Rating>().finished = {{season - 2, 120}, {season - 1, 340}};
    player.Get<Rating>().paidSeason = player.Get<Rating>().toldSeason = season - 2;
    player.Get<Rating>().points = player.Get<Rating>().bestPoints = 410;
    GrowPresents(player.Get<Presents>(), player.Now());
    GrowEvent(player);
    auto& profile = player.Get<Profile>();
    profile.name = "Nadia";
    profile.honorId = 3;
    profile.assistPhraseId = 5; // so that newcomers, who have the first one, meet another face
    constexpr int LAST_GUIDE = 17;
    auto& entries = player.Get<Settings>().entries;
    entries["tutorial_001"] = "1000"; // all first steps are behind him, and he has read every guide
    for (int guide = 2; guide <= LAST_GUIDE; guide++)
        entries[(guide < 10 ? "tutorial_00" : "tutorial_0") + std::to_string(guide)] = "1";
}

}
