#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "requests/ApiCalls.hpp"
#include "requests/Pushes.hpp"
#include "shell/chrome/ConnectingView.hpp"

#include <deque>

namespace Zephyk::Api {
struct HelloResponse;
}
class LoginRoad;
class RequestRun;

/// Speaks to the agent server for the whole game: one request at a time, in the order of the calls. A request finds its
/// connection by itself, and the player is told when it fails.
class ClientRequest : public SingletonComponent<ClientRequest>, public Zephyk::Api::ApiCalls {
public:
    enum class ConnectionStatus { Disconnected, Connecting, Connected, Requesting };

    ConnectionStatus ServerConnection() const;
    bool IsServerConnected() const { return ServerConnection() == ConnectionStatus::Connected; }
    /// Of the last login; 0 before the first.
    std::int64_t UserId() const { return userId; }

    /// Makes sure that the player is logged in. Asks the server nothing when he is.
    ICommand Hello(OnSucceeded<Zephyk::Api::HelloResponse> onSucceeded = {}, RequestFlags flags = {});
    void Disconnect();

    /// Learns again which versions the servers want. Screens that compare them wait until that is done.
    void StartCheckVersion();
    bool IsCheckingVersion() const { return versionChecks > 0; }

    /// Gives up the request for this reply, whether it is being served or waits for its turn. False when there is none.
    template <class Reply>
    bool AbortRequest() {
        return AbortRequest(typeid(Reply));
    }
    bool AbortRequest(std::type_index key);

    /// Gives up all requests, and with them the routines that wait for one.
    void GiveUpAll();

    bool IsIdle() const { return queue.empty(); }
    /// For whoever measures: a command has got its reply, or none, after so many seconds.
    CallbackOf<std::uint16_t, double> onExchanged;
    Pushes& GetPushes() { return pushes; }

    void LateUpdate() override;
    void OnDestroy() override { Disconnect(); }

private:
    friend class RequestRun;
    friend ICommand StartRequest(RequestPlan plan);

    ICommand Request(RequestPlan plan);
    bool IsTurnOf(const RequestRun& run) const { return queue.front().run.get() == &run; }
    void Leave(const RequestRun& run);
    void UpdateView();
    Routine Connect(std::shared_ptr<LoginRoad> road);
    Routine CheckVersion();

    struct Entry {
        std::shared_ptr<RequestRun> run;
        RoutineHandle routine;
    };
    std::deque<Entry> queue; // the first one is being served
    ConnectingView view;
    Pushes pushes;
    bool isLoggedIn = false; // on the connection that there is, or was last
    int connects = 0, requests = 0, versionChecks = 0;
    std::int64_t userId = 0;
};
