#pragma once

#include "battle/peer/PeerSync.hpp"
#include "engine/core/Component.hpp"

/// A step that both clients take together on their way into a battle. Each says its part until its scene ends, or until
/// it takes its next step here. The last word of a client that is through may be lost: so it also counts as told when
/// that client is heard in a later step. It ends with its link: whoever comes next hears nothing until it begins anew.
class PeerStep : public Component, public PeerSync {
public:
    void Update() override;

protected:
    explicit PeerStep(PeerMessageHeader::TargetClass target);

    /// Speaks and hears messages of this type from now on.
    void Begin(std::uint8_t newType);
    template <class T>
    PeerMessage MakeOwnMessage(const T& body) const {
        return MakeMessage(body, type);
    }
    /// The other client is through with this step.
    virtual void OnOtherWentOn() = 0;

private:
    void Hear(const PeerMessage& message) final;

    std::uint8_t type = 0;
    bool isOver = true;
};

/// Both clients say when they are ready, and whether they have heard that the other one is.
class PeerHandshake : public PeerStep {
public:
    void SetReady();
    /// The other one is ready.
    bool IsFinish() const { return isFinish; }
    /// He also knows that this one is. Then he goes on as well.
    bool IsSyncEnd() const { return isFinish && isSyncEnd; }

protected:
    using PeerStep::PeerStep;

    void Begin(std::uint8_t newType);
    bool IsSync() const override { return true; }
    void OnOtherWentOn() override { isFinish = isSyncEnd = true; }
    /// Datagrams overtake each other: what was true stays true.
    void Hear(bool isOtherReady, bool hasOtherHeard);

    bool isReady = false, isFinish = false, isSyncEnd = false;
};

/// Both clients tell each other something, until each knows that it has arrived. Whoever needs both of them to know
/// waits for IsOver(); what the other one says can be shown before that.
template <class Message>
class PeerExchange : public PeerStep {
public:
    /// What the other one says has come, and was accepted.
    bool IsMatching() const { return isMatching; }
    bool IsOver() const { return isMatching && isHeard; }

protected:
    using PeerStep::PeerStep;

    void Begin(Message message, std::uint8_t newType) {
        isMatching = isHeard = false;
        own = std::move(message);
        PeerStep::Begin(newType);
    }
    /// False for what can't be. Called until something is accepted.
    virtual bool Accept(const Message& told) = 0;

    Message own;

private:
    bool IsSync() const override { return !isHeard; }
    PeerMessage CreateSyncMessage() const override { return MakeOwnMessage(own); }
    void OnOtherWentOn() override { isHeard = true; }

    /// He speaks until he has an answer, and may go on by that alone. So his first word gets none: by the next he has
    /// heard of this side, too.
    void ReceivedSyncMessage(const PeerMessage& message) override {
        const auto told = PeerWire::Read<Message>(message.body);
        if (told && told->isResponse)
            isHeard = true;
        else if (told && !isMatching)
            isMatching = Accept(*told);
        else if (told) {
            Message heard;
            heard.isResponse = true;
            SendMessage(MakeOwnMessage(heard));
        }
    }

    bool isMatching = false, isHeard = false;
};
