#include "battle/peer/NetworkBattleLog.hpp"

#include "data/TimeFunction.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/format/Format.hpp"

#include <algorithm>
#include <fstream>
#include <numeric>
#include <stdexcept>

void NetworkBattleLog::Reset() {
    opponentName.clear();
    latencies.clear();
    time = TimeFunction::NowDateTime();
}

float NetworkBattleLog::GetAverageLatency() const {
    const float sum = std::reduce(latencies.begin(), latencies.end());
    return latencies.empty() ? 0 : sum / float(latencies.size());
}

float NetworkBattleLog::GetMaxLatency() const {
    return latencies.empty() ? 0 : std::ranges::max(latencies);
}

int NetworkBattleLog::GetLatencyCount() const {
    return int(std::ranges::count_if(latencies, [](float latency) { return latency > 0; }));
}

std::string NetworkBattleLog::GetPath() {
    return Application::Current().GetDevice().dataFolder / "NetworkBattleLog.txt";
}

void NetworkBattleLog::Serialize() const {
    const std::filesystem::path path = GetPath();
    const bool isNew = !std::filesystem::exists(path);
    std::ofstream file(path, std::ios::app);
    file << Format("Date = {0}, Opponent = {1}, TimeSpan = {2}\n", {time.ToString("yyyy/MM/dd HH:mm:ss"), opponentName,
                                                                    (TimeFunction::NowDateTime() - time).ToString()})
         << Format("Latency Ave = {0}, Max = {1}, Count = {2}\n",
                   {double(GetAverageLatency()), double(GetMaxLatency()), GetLatencyCount()}, Culture::Invariant());
    for (std::size_t phase = 0; phase < latencies.size(); phase++)
        file << Format("Phase {0}: {1}\n", {int(phase), double(latencies[phase])}, Culture::Invariant());
    file << '\n';
    if (!file.flush())
        throw std::runtime_error("the log of the battle can't be written");
    if (isNew)
        Application::Current().GetDevice().mediaIndex->ScanFile(path);
}
