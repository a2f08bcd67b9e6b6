#include "protocol/peer/IceLink.hpp"

#include "engine/text/AddPart.hpp"

#include <nice/agent.h>

#include <algorithm>
#include <chrono>
#include <cstring>
#include <deque>
#include <numeric>
#include <thread>
#include <utility>

using namespace Zephyk::Api;

namespace {

constexpr guint COMPONENT = 1; // the only one

// Larger datagrams travel in fragments, which many networks drop. So they are sent in pieces of our own.
constexpr std::size_t LARGEST = 1200;
constexpr std::uint8_t IS_PIECE = 0xFF; // no message begins like this
struct PieceHeader {
    std::uint8_t mark = IS_PIECE, datagram, index, count;
};

struct Unref {
    void operator()(NiceAgent* agent) const { g_object_unref(agent); }
    void operator()(GMainContext* context) const { g_main_context_unref(context); }
    void operator()(NiceCandidate* candidate) const { nice_candidate_free(candidate); }
    void operator()(gchar* text) const { g_free(text); }
};
template <class T>
using Handle = std::unique_ptr<T, Unref>;

std::string ToText(const EndPoint& endPoint) {
    std::string text;
    for (const std::uint8_t part : endPoint.address)
        AddPart(text, ".", std::to_string(part));
    return text;
}

NiceAddress ToAddress(const EndPoint& endPoint) {
    NiceAddress address;
    nice_address_init(&address);
    if (endPoint.port != 0) {
        nice_address_set_from_string(&address, ToText(endPoint).c_str());
        nice_address_set_port(&address, guint(endPoint.port));
    }
    return address;
}

EndPoint ToEndPoint(const NiceAddress& address) {
    if (!nice_address_is_valid(&address) || nice_address_ip_version(&address) != 4)
        return {};
    EndPoint endPoint{.port = std::int32_t(nice_address_get_port(&address))};
    const auto* bytes = reinterpret_cast<const std::uint8_t*>(&address.s.ip4.sin_addr);
    std::copy_n(bytes, endPoint.address.size(), endPoint.address.begin());
    return endPoint;
}

std::vector<Handle<NiceCandidate>> Take(GSList* list) {
    std::vector<Handle<NiceCandidate>> candidates;
    for (const GSList* entry = list; entry != nullptr; entry = entry->next)
        candidates.emplace_back(static_cast<NiceCandidate*>(entry->data));
    g_slist_free(list);
    return candidates;
}

}

struct IceLink::Agent {
    Handle<GMainContext> context{g_main_context_new()};
    // Whoever plays finds out by himself that nobody answers. The library's own check (consent freshness) would end a
    // link that was cut for a moment, seconds after all is well again.
    Handle<NiceAgent> nice{nice_agent_new(context.get(), NICE_COMPATIBILITY_RFC5245)};
    guint stream = 0;
    State state = State::Gathering;
    bool isClosing = false, isClosed = false;
    std::deque<std::string> received;

    Agent() = default;
    Agent(const Agent&) = delete;
    Agent& operator=(const Agent&) = delete;
    ~Agent() { g_signal_handlers_disconnect_by_data(nice.get(), this); }

    static void OnGathered(NiceAgent*, guint, Agent* self) { self->state = State::Gathered; }
    static void OnState(NiceAgent*, guint, guint, guint state, Agent* self) {
        if (state == NICE_COMPONENT_STATE_CONNECTED || state == NICE_COMPONENT_STATE_READY)
            self->state = State::Connected;
        else if (state == NICE_COMPONENT_STATE_FAILED)
            self->state = State::Failed;
    }
    static void OnReceived(NiceAgent*, guint, guint, guint length, gchar* bytes, gpointer self) {
        static_cast<Agent*>(self)->Receive({bytes, length});
    }

    void Send(std::string_view bytes) const {
        nice_agent_send(nice.get(), stream, COMPONENT, guint(bytes.size()), bytes.data());
    }
    void Receive(std::string_view bytes) {
        PieceHeader header{};
        if (bytes.empty() || std::uint8_t(bytes.front()) != IS_PIECE)
            return (void)received.emplace_back(bytes);
        if (bytes.size() <= sizeof header)
            return;
        std::memcpy(&header, bytes.data(), sizeof header);
        if (header.datagram != lastDatagram || pieces.size() != header.count)
            pieces.assign(header.count, {});
        lastDatagram = header.datagram;
        if (header.index < pieces.size())
            pieces[header.index] = bytes.substr(sizeof header);
        if (std::ranges::find(pieces, "") != pieces.end())
            return;
        received.push_back(std::accumulate(pieces.begin(), pieces.end(), std::string()));
        pieces.clear();
    }

    std::uint8_t sentDatagrams = 0, lastDatagram = 0;
    std::vector<std::string> pieces; // of the last datagram that came in some
};

IceLink::IceLink(const TurnSrvInfo& server, bool isControlling, Ways ways, std::string address)
    : agent(std::make_unique<Agent>()) {
    NiceAgent* const nice = agent->nice.get();
    if (address.empty())
        address = ToText(server.turnEndpoint);
    const auto port = guint(server.turnEndpoint.port);
    g_object_set(nice, "controlling-mode", gboolean(isControlling), "upnp", FALSE, "ice-tcp", FALSE, "force-relay",
                 gboolean(!ways.direct), nullptr);
    g_signal_connect(nice, "candidate-gathering-done", G_CALLBACK(Agent::OnGathered), agent.get());
    g_signal_connect(nice, "component-state-changed", G_CALLBACK(Agent::OnState), agent.get());
    if (address.starts_with("127.") || address == "::1") { // all players are on this machine, which may have no network
        NiceAddress own;
        nice_address_init(&own);
        nice_address_set_from_string(&own, address.c_str());
        nice_agent_add_local_address(nice, &own);
    }
    agent->stream = nice_agent_add_stream(nice, 1);
    if (ways.relay)
        nice_agent_set_relay_info(nice, agent->stream, COMPONENT, address.c_str(), port, server.username.Text().c_str(),
                                  server.password.value.Text().c_str(), NICE_RELAY_TYPE_TURN_UDP);
    nice_agent_attach_recv(nice, agent->stream, COMPONENT, agent->context.get(), Agent::OnReceived, agent.get());
    if (!nice_agent_gather_candidates(nice, agent->stream))
        agent->state = State::Failed;
}

/// At the end of the app nobody polls any more. The relay gets a moment, else it keeps the address for minutes.
IceLink::~IceLink() {
    Close();
    for (int i = 0; i < 100 && !IsClosed(); i++) {
        Poll();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

void IceLink::Poll() {
    while (g_main_context_iteration(agent->context.get(), FALSE)) {
    }
}

IceLink::State IceLink::GetState() const {
    return agent->state;
}

PeerInfo IceLink::LocalInfo() const {
    PeerInfo info;
    gchar *user = nullptr, *password = nullptr;
    nice_agent_get_local_credentials(agent->nice.get(), agent->stream, &user, &password);
    const Handle<gchar> userText(user), passwordText(password);
    std::copy_n(user, info.iceUflag.size(), info.iceUflag.begin());
    std::copy_n(password, info.icePwd.value.size(), info.icePwd.value.begin());
    for (const auto& candidate : Take(nice_agent_get_local_candidates(agent->nice.get(), agent->stream, COMPONENT))) {
        const EndPoint address = ToEndPoint(candidate->addr);
        if (address.port != 0)
            info.candidates.push_back({.candidateId = std::int32_t(info.candidates.size()),
                                       .priority = std::int32_t(candidate->priority),
                                       .connectionAddress = address,
                                       .candType = CandidateType(candidate->type),
                                       .relAddress = ToEndPoint(candidate->base_addr)});
    }
    return info;
}

void IceLink::Connect(const PeerInfo& other) {
    const std::string user(other.iceUflag.begin(), other.iceUflag.end());
    const std::string password(other.icePwd.value.begin(), other.icePwd.value.end());
    std::vector<Handle<NiceCandidate>> candidates;
    GSList* list = nullptr;
    for (const Candidate& told : other.candidates) {
        const auto type = told.candType == CandidateType::Srflx2 ? CandidateType::Srflx : told.candType;
        if (type < CandidateType::Host || type > CandidateType::Relay || told.connectionAddress.port <= 0 ||
            told.connectionAddress.port > UINT16_MAX)
            continue;
        candidates.emplace_back(nice_candidate_new(NiceCandidateType(type)));
        NiceCandidate& candidate = *candidates.back();
        candidate.transport = NICE_CANDIDATE_TRANSPORT_UDP;
        candidate.stream_id = agent->stream;
        candidate.component_id = COMPONENT;
        candidate.addr = ToAddress(told.connectionAddress);
        candidate.base_addr = ToAddress(told.relAddress);
        candidate.priority = guint32(told.priority);
        std::ranges::copy(std::to_string(told.candidateId), candidate.foundation);
        list = g_slist_prepend(list, &candidate);
    }
    agent->state = State::Checking;
    const bool isTaken =
        nice_agent_set_remote_credentials(agent->nice.get(), agent->stream, user.c_str(), password.c_str()) &&
        nice_agent_set_remote_candidates(agent->nice.get(), agent->stream, COMPONENT, list) > 0;
    g_slist_free(list);
    if (!isTaken)
        agent->state = State::Failed;
}

/// A large one may be lost as a whole, while pieces are only for those who know them. Whoever sends so much repeats it,
/// so both take turns.
void IceLink::Send(std::string_view datagram) {
    if (datagram.size() <= LARGEST || ++agent->sentDatagrams % 2 == 0)
        return agent->Send(datagram);
    PieceHeader header{
        .datagram = agent->sentDatagrams, .index = 0, .count = std::uint8_t((datagram.size() + LARGEST - 1) / LARGEST)};
    for (; !datagram.empty(); header.index++) {
        const std::string_view piece = datagram.substr(0, LARGEST);
        agent->Send(std::string(reinterpret_cast<const char*>(&header), sizeof header).append(piece));
        datagram.remove_prefix(piece.size());
    }
}

std::optional<std::string> IceLink::Receive() {
    if (agent->received.empty())
        return std::nullopt;
    std::string datagram = std::move(agent->received.front());
    agent->received.pop_front();
    return datagram;
}

CandidateType IceLink::ConnectedType() const {
    NiceCandidate *local = nullptr, *remote = nullptr;
    if (!nice_agent_get_selected_pair(agent->nice.get(), agent->stream, COMPONENT, &local, &remote))
        return CandidateType::Host;
    return CandidateType(std::max(local->type, remote->type));
}

void IceLink::Close() {
    if (std::exchange(agent->isClosing, true))
        return;
    g_main_context_push_thread_default(agent->context.get()); // where the end is told
    nice_agent_close_async(
        agent->nice.get(), [](GObject*, GAsyncResult*, gpointer self) { static_cast<Agent*>(self)->isClosed = true; },
        agent.get());
    g_main_context_pop_thread_default(agent->context.get());
}

bool IceLink::IsClosed() const {
    return agent->isClosed;
}
