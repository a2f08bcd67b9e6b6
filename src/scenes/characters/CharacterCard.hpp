#pragma once

#include "graphics/illustration/CharDetailsAnimation.hpp"

class CharacterDetailedHolder;

/// A character in person: its living illustration, which fills this object, and its voice.
class CharacterCard : public Component {
public:
    FIELDS()

    void LateUpdate() override; // the window may get another shape
    /// In place of whoever is there. The holder keeps what it has of others.
    Routine Show(std::int32_t characterId, Ref<CharacterDetailedHolder> cards);
    /// While the player looks at somebody else: no gauge keeps his taps away.
    Routine ShowQuietly(std::int32_t characterId, Ref<CharacterDetailedHolder> cards);
    /// Nobody is there any more.
    void Clear();
    /// Until then it is silent.
    Routine LoadVoice();
    /// Moves on and on, or enters once and rests.
    void SetLoop(bool isLoop);
    /// Another call begins anew.
    void Speak();
    void StopVoice();

    const Ref<CharDetailsAnimation>& Illustration() const { return illustration; }

private:
    Ref<CharDetailsAnimation> illustration;
    std::string voiceCueSheet;
    int voiceIndex = -1;
};
