#pragma once

#include "battle/peer/OnlineLink.hpp"
#include "support/client/TestGame.hpp"

/// A client that plays on servers of another process, as the player of this number. Links need real time, so its frames
/// take as long as they do in a game.
class OnlineClient {
public:
    OnlineClient(int number, std::uint16_t loginPort);

    /// False when it didn't come to that.
    bool Run(double seconds, const std::function<bool()>& isOver = {}) { return RunInRealTime(game, seconds, isOver); }
    static bool RunInRealTime(TestEngine& engine, double seconds, const std::function<bool()>& isOver = {});

    TestGame game;
    Ref<OnlineLink> link;
};
