#pragma once

#include "engine/math/Fields.hpp"

#include <cstdint>
#include <optional>

/// Watches the link to another player's client, and judges who has left once it is lost. It has no clock and no socket:
/// it is told how the time passes and who is heard, and answers what is to be done. `LinkWatchTest` shows all its rules
/// in one table.
class LinkWatch {
public:
    struct Limits {
        float noneResponseLimitTime = 2; // seconds of silence, before this client asks
        int noneResponseLimitCount = 4;  // so often, and nobody is there any more
        float serverLimitTime = 5;       // of the server's silence: then this device has lost its network
        float sleepLimitTime = 8;        // of a device that slept, or a program that was stopped: nobody tells it that
        float suspendLimitTime = 8, suspendLimitTotalTime = 20; // of an app that was put aside, such as by a call
        FIELDS(noneResponseLimitTime, noneResponseLimitCount, serverLimitTime, sleepLimitTime, suspendLimitTime,
               suspendLimitTotalTime)
    };
    enum class Answer { GoOn, Speak, Ask, AskServerToo, Lost };
    enum class Leaver { Unknown, This, Other }; // of the two clients

    LinkWatch() = default;
    explicit LinkWatch(const Limits& limits) : limits(limits) {}

    void HearOther();
    void HearEcho(std::int32_t key); // of the question with this key
    void HearServer();               // also when it closes or refuses a connection: so there is a network
    /// This client says something to the other one.
    void Speak() { spoken = time; }

    /// Once a frame, for as long as both are linked.
    Answer Pass(double seconds);
    /// The same, also while it is judged who has left. False when this device has had no network for so long that the
    /// other one has given it up.
    [[nodiscard]] bool KeepsRoute(double seconds, bool hasRoute);
    /// This client was away: it was put aside, or everything stood still. False when that was too long: it has left.
    [[nodiscard]] bool Return(double absence, bool wasPutAside);
    /// Friends go on to their next battle: each has its own limits.
    void BeginAnew() { totalAbsence = 0; }

    /// What the other one is to echo when he is asked: then he has heard this client since it was back. Else -1.
    std::int32_t EchoKey() const { return echoKey; }
    bool IsWarning() const { return questions > 1; }

    /// The link is lost, or somebody has given up the other client. The server is asked once more.
    void GiveUp();
    /// Once a frame from then on, until it shows who has left.
    [[nodiscard]] bool Judge(double seconds, bool isServerConnected);
    Leaver WhoLeft() const { return leaver; }

private:
    double Patience() const { return limits.noneResponseLimitTime * float(limits.noneResponseLimitCount); }

    Limits limits;
    double time = 0;                   // seconds that have passed
    double silence = 0;                // since the other one was heard or asked
    int questions = 0;                 // since he was heard
    std::optional<double> serverAsked; // since he was heard
    std::optional<double> serverHeard; // since it was asked, or since he was given up
    double withoutRoute = 0;           // since this device had a network
    double totalAbsence = 0;           // of an app that was put aside
    std::int32_t echoKey = -1, keys = 0;
    double spoken = 0;                 // when this client said something
    double returned = 0, nextEcho = 0; // when it was back, and when it asks for an echo again
    double patienceEnd = 0;            // until when the other one surely waited for it
    std::optional<double> givenUp;
    bool wasServerLate = false; // then, and may have been so for want of a network
    Leaver leaver = Leaver::Unknown;
};
