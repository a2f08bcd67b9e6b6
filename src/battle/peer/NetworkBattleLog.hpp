#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "engine/format/DateTime.hpp"

#include <string>
#include <vector>

/// How long the players of an online battle waited for each other. Only where somebody has made one.
class NetworkBattleLog : public SingletonComponent<NetworkBattleLog> {
public:
    FIELDS()

    std::string opponentName;
    DateTime time;                // when it began
    std::vector<float> latencies; // seconds, for each phase in which they waited

    /// A battle begins now.
    void Reset();

    // Of no battle at all they are 0.
    float GetAverageLatency() const;
    float GetMaxLatency() const;
    int GetLatencyCount() const; // without those in which nobody had to wait

    static std::string GetPath();
    /// Adds the battle to the file.
    void Serialize() const;
};
