#include "support/client/OnlineClient.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "requests/NetworkConfig.hpp"
#include "support/client/DataBase.hpp"

#include <algorithm>
#include <chrono>
#include <thread>

OnlineClient::OnlineClient(int number, std::uint16_t loginPort) {
    LoadWrittenTables(*DataBaseRoot::Instance()->MasterData);
    NetworkConfig& config = *NetworkConfig::Instance();
    config.product.apiServer = "127.0.0.1";
    config.product.apiPort = loginPort;
    config.useSSL = false;
    Saves().userData.UpdateGuidAndKey("0000000" + std::to_string(number) + "-0000-0000-0000-000000000000",
                                      "00000000-0000-0000-0000-000000000001");
    link = OnlineLink::Open();
}

bool OnlineClient::RunInRealTime(TestEngine& engine, double seconds, const std::function<bool()>& isOver) {
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::microseconds FRAME(16'667);
    constexpr double LONGEST = 0.25; // on a full machine nobody gives up what he had no time to read
    double lastFrame = 1.0 / 60;
    for (double left = seconds; !(isOver && isOver()); left -= lastFrame) { // which is the game's time, too
        const auto frame = Clock::now();
        if (left < 0)
            return !isOver;
        engine.GetApplication().Step(lastFrame);
        std::this_thread::sleep_until(frame + FRAME);
        lastFrame = std::min(std::chrono::duration<double>(Clock::now() - frame).count(), LONGEST);
    }
    return true;
}
