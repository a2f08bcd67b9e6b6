#pragma once

#include "devtools/Explorer.hpp"
#include "scenes/friends/FriendListItem.hpp"
#include "support/client/PlayedDevice.hpp"

#include <random>
#include <set>

/// Explores the game while its requests go wrong.
class LostRequests : public Explorer {
public:
    enum class Fault { RequestLost, ReplyLost, ReplyLostAndGivenUp, Late, Refused, None };

    LostRequests(Application& application, AllServers& servers, const std::vector<std::string>& kinds,
                 Fault first = Fault::RequestLost);

    /// From the start on, again and again, as long as there is something new to disturb.
    void Play();
    /// What has come of each kind.
    void Tell() const;
    bool IsRight() const { return wrong == 0; }

private:
    using Possessions = std::map<std::string, std::string>;
    struct Strike {
        std::uint16_t command = 0;
        Fault fault = Fault::None;
    };

    /// From home: whatever takes several right steps, until it was disturbed in all ways.
    void FollowPlans();
    void Insist(std::set<std::uint16_t> commands, const std::function<void()>& steps);
    void ChooseTitle();
    void SearchSomebody();
    void AnswerFriend(Ref<ButtonExpansion> FriendListItem::* answer);
    void ChangeLanguage();
    void Boost(int panel);
    void LosePieces(bool isSale);
    void ChangeName();
    void WantOtherGoods();
    void LinkAccount();
    void LeaveBattle();
    void LeaveRatedBattle();
    void Recover();
    void RecoverOnline();
    void TrainAgain();
    void VisitStorm();
    /// What the servers hold of the player. The client learns it with the next start.
    template <class Change>
    void ChangeWorld(Change change);
    template <class Page>
    Page& Open();

    void Step() override;
    bool OnPressed() override;
    void Wait();
    void TryOut();
    void Arm();
    void Overcome(Strike strike);
    void AnswerError(Fault fault);
    void CompareBeliefs();
    void Report(const std::string& fault);
    Possessions WhatThePlayerHas();
    /// Under the world's lock. There is no other account.
    StandIn::Player& Player() const;

    AllServers& servers;
    const std::map<std::uint16_t, std::string> names;
    std::map<std::uint16_t, Fault> next; // of each kind
    std::set<std::uint16_t> plans;       // kinds that alone are disturbed now
    // Under the world's lock, for they are written where the servers run
    Strike strike;
    Possessions possessions; // once the request was carried out
    std::string doneTwice;

    std::mt19937 random;
    std::set<std::string> screens; // that were tried
    Strike last;
    std::string beliefs;
    bool wasDisturbed = false;
    int wrong = 0;
};
