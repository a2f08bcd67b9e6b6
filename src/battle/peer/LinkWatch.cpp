#include "battle/peer/LinkWatch.hpp"

#include <algorithm>

void LinkWatch::HearOther() {
    silence = 0;
    questions = 0;
    serverAsked = serverHeard = std::nullopt;
    if (time > returned + Patience()) // whoever still speaks hasn't given up
        echoKey = -1;
}

void LinkWatch::HearEcho(std::int32_t key) {
    if (key == echoKey)
        echoKey = -1;
}

/// The server is asked while it still counts: once the network is back, it answers again.
LinkWatch::Answer LinkWatch::Pass(double seconds) {
    constexpr double ECHO_INTERVAL = 1; // either can be lost on its way
    time += seconds;
    silence += seconds;
    const bool isSilent = silence >= limits.noneResponseLimitTime, needsEcho = echoKey >= 0 && time >= nextEcho;
    if (!isSilent && !needsEcho)
        return time < spoken + limits.noneResponseLimitTime / 2 ? Answer::GoOn : Answer::Speak;
    nextEcho = time + ECHO_INTERVAL;
    if (isSilent) {
        silence = 0;
        if (++questions >= limits.noneResponseLimitCount)
            return Answer::Lost;
    }
    if (serverAsked)
        return Answer::Ask;
    serverAsked = time;
    return Answer::AskServerToo;
}

bool LinkWatch::KeepsRoute(double seconds, bool hasRoute) {
    withoutRoute = hasRoute ? 0 : withoutRoute + seconds;
    if (withoutRoute >= Patience())
        leaver = Leaver::This;
    return withoutRoute < Patience();
}

/// False: this client was away for too long, and has left. True: the link goes on. If the other client may have given
/// this one up meanwhile, this one counts as gone until the other client echoes a key. It needn't if the server is
/// heard before the other client's patience can have ended: then the other client has heard this one, too. It last did
/// when this client spoke, or before the server fell silent: then this device had lost its network.
bool LinkWatch::Return(double absence, bool wasPutAside) {
    totalAbsence += wasPutAside ? absence : 0;
    if (wasPutAside ? absence > limits.suspendLimitTime || totalAbsence > limits.suspendLimitTotalTime
                    : absence > limits.sleepLimitTime)
        return false;
    const double silent = serverHeard ? 0 : questions * limits.noneResponseLimitTime + silence;
    if (absence + std::max<double>(silent, limits.noneResponseLimitTime) >= Patience()) {
        echoKey = ++keys;
        returned = nextEcho = time;
        patienceEnd = time + Patience() - absence - std::max(silent, time - spoken);
        serverAsked = serverHeard = std::nullopt;
    }
    return true;
}

void LinkWatch::GiveUp() {
    givenUp = time;
    wasServerLate = serverAsked && !serverHeard && time > *serverAsked + limits.serverLimitTime;
    serverHeard = std::nullopt;
    if (echoKey >= 0)
        leaver = Leaver::This;
}

/// Whoever the server still answers has stayed, and the other one has left. But if it was silent, too, and then answers
/// all questions at once, it was this device that had lost its network and has it back: a slow server takes its time
/// for each of them.
void LinkWatch::HearServer() {
    constexpr double AT_ONCE = 1; // seconds
    if (leaver == Leaver::Unknown && givenUp && (serverHeard || !wasServerLate))
        leaver = wasServerLate && time < *serverHeard + AT_ONCE ? Leaver::This : Leaver::Other;
    if (time > returned && time < patienceEnd)
        echoKey = -1;
    if (serverAsked || givenUp)
        serverHeard = time;
}

/// A server that was silent, and has lost the connection, won't show any more that it was only slow.
bool LinkWatch::Judge(double seconds, bool isServerConnected) {
    constexpr double LONGEST = 15; // seconds
    time += seconds;
    if (leaver == Leaver::Unknown && ((wasServerLate && !isServerConnected) || time > *givenUp + LONGEST))
        leaver = Leaver::This;
    return leaver != Leaver::Unknown;
}
