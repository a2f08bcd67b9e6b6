#include "protocol/messages/social/FriendMessages.hpp"

#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Neighbours.hpp"

#include <ranges>
#include <string_view>

namespace StandIn {

using namespace Zephyk::Api;

void AddNeighbours(World& world, Player& player) {
    constexpr std::array NAMES{"Mira", "Tobias", "Yuna"};
    for (std::size_t i = 0; i < NAMES.size(); i++) {
        Player& neighbour = world.GetPlayer(FIRST_NEIGHBOUR + std::int64_t(i));
        neighbour.Get<Profile>().name = NAMES[i];
        neighbour.Get<Rating>().points = std::int32_t(150 * i);
        const std::int32_t season = Rating::CurrentSeason(world.Now());
        neighbour.Get<Rating>().finished = {{season - 2, std::int32_t(220 - 60 * i)},
                                            {season - 1, std::int32_t(90 + 130 * i)}};
        if (i == 0) {
            player.Get<Friends>().requests.push_back(neighbour.Uid());
            continue;
        }
        player.Get<Friends>().friends[neighbour.Uid()] = true;
        neighbour.Get<Friends>().friends[player.Uid()] = true;
    }
}

void AddRivals(World& world) {
    constexpr std::int64_t FIRST_RIVAL = 9'100'001;
    constexpr std::string_view NAMES =
        "Otto Mei Ravi 千代 Bruno Sylvie Kofi 小雨 Paloma Nils Aiko Tomás Greta ゆき Amir Lucía Finn 阿明 Odette Hugo "
        "Sora Ines Pavel もも Zadie Luan Marisol Bo Céline けんた Farid Astrid Joon 雪兒 Dario Wren Beatriz Ivar Noor "
        "はると Élise Caio Runa Petra 大福 Samir Lotte Rosa Kjell まい Teo Hilda Jun 風太 Amélie Rui Vera Nico ねこ "
        "Ximena";
    std::int64_t uid = FIRST_RIVAL;
    for (const auto& name : std::views::split(NAMES, ' ')) {
        Player& rival = world.GetPlayer(uid);
        const auto place = std::int32_t(uid++ - FIRST_RIVAL);
        rival.Get<Profile>().name = std::string(name.begin(), name.end());
        Rating& rating = rival.Get<Rating>();
        rating.points = 1'640 - 27 * place + place * place / 20 * 3; // close together where it matters
        const std::int32_t season = Rating::CurrentSeason(world.Now());
        rating.finished = {{season - 2, 900 - 11 * place}, {season - 1, 1'480 - 23 * place}};
        Characters& characters = rival.Get<Characters>();
        characters.owned.clear(); // all that others see of them is one
        characters.skills.clear();
        characters.Add(std::int16_t(1 + place * 7 % 24));
        Characters::AddExperience(characters.owned.front(), 107'000 - 1'700 * place);
        Missions::Of(rival).points = 24'000 - 380 * place;
    }
}

namespace {

SearchUserResponse Search(World& world, Player&, const SearchUserRequest& request) {
    for (auto& [uid, player] : world.Players())
        if (FriendCode(uid) == request.friendCode.Text()) {
            SearchUserResponse reply;
            reply.userInfo = Describe<UserInfo>(player, world.Now());
            return reply;
        }
    throw Refusal{StatusCode::ERROR_FRIEND_SEARCH_NOT_FOUND};
}

SendFriendRequestResponse Ask(World& world, Player& player, const SendFriendRequestRequest& request) {
    const std::int64_t other = request.otherUserId;
    if (other == player.Uid())
        throw Refusal{StatusCode::ERROR_FRIEND_REQUEST_OWN};
    if (!world.Players().contains(other))
        throw Refusal{StatusCode::ERROR_FRIEND_NOT_EXIST_USER};
    if (player.Get<Friends>().friends.contains(other))
        throw Refusal{StatusCode::ERROR_FRIEND_REQUEST_ALREADY_FRIEND};
    std::vector<std::int64_t>& requests = world.GetPlayer(other).Get<Friends>().requests;
    if (std::ranges::count(requests, player.Uid()) == 0)
        requests.push_back(player.Uid());
    return {};
}

/// Each request is answered once.
void TakeRequest(Player& player, std::int64_t other) {
    if (std::erase(player.Get<Friends>().requests, other) == 0)
        throw Refusal{StatusCode::ERROR_FRIEND_NOT_EXIST_REQUEST};
}

ApproveFriendRequestResponse Approve(World& world, Player& player, const ApproveFriendRequestRequest& request) {
    TakeRequest(player, request.otherUserId);
    player.Get<Friends>().friends[request.otherUserId] = true;
    world.GetPlayer(request.otherUserId).Get<Friends>().friends[player.Uid()] = true;
    Missions::Of(player).Count(MissionCondition::FriendsMade, 1, -1);
    return {};
}

DissolveFriendResponse Dissolve(World& world, Player& player, const DissolveFriendRequest& request) {
    if (player.Get<Friends>().friends.erase(request.otherUserId) == 0)
        throw Refusal{StatusCode::ERROR_FRIEND_DISSOLVE_NOT_FRIEND_OWN};
    world.GetPlayer(request.otherUserId).Get<Friends>().friends.erase(player.Uid());
    return {};
}

GetFriendListResponse List(World& world, Player& player, const GetFriendListRequest&) {
    GetFriendListResponse reply;
    for (const auto& [uid, isNew] : player.Get<Friends>().friends) {
        reply.friendList.push_back(Describe<UserFriendInfo>(world.GetPlayer(uid), world.Now()));
        reply.friendList.back().friendNewBadge = isNew;
    }
    return reply;
}

GetRequestListResponse ListRequests(World& world, Player& player, const GetRequestListRequest&) {
    GetRequestListResponse reply;
    for (const std::int64_t uid : player.Get<Friends>().requests)
        reply.requestList.push_back(Describe<UserFriendInfo>(world.GetPlayer(uid), world.Now()));
    return reply;
}

}

void AddFriendReplies(Replies& replies) {
    OnWorld(replies, Search);
    OnWorld(replies, Ask);
    OnWorld(replies, Approve);
    OnWorld(replies, Dissolve);
    OnWorld(replies, List);
    OnWorld(replies, ListRequests);
    replies.On([](Player& player, const RejectFriendRequestRequest& request) {
        TakeRequest(player, request.otherUserId);
        return RejectFriendRequestResponse();
    });
    replies.On([](Player& player, const OffFriendNewBadgeRequest& request) {
        for (auto& [uid, isNew] : player.Get<Friends>().friends)
            isNew = isNew && std::ranges::count(request.offFriendNewBadgeList, uid) == 0;
        return OffFriendNewBadgeResponse();
    });
}

}
