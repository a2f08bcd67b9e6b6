#pragma once

#include "battle/action/CharacterScripts.hpp"

// Commands with which an action says when the interface shows something. Without them it shows what the rules know as
// soon as the last blow has landed. Where there is no interface they show nothing.

class ShowHudCharacterName : public CharacterScript {
public:
    FIELDS()

private:
    void Begin(const CharacterBase& chara) const override;
    void End() const override;
};

class ShowHudTechniqueName : public CharacterScript {
public:
    FIELDS()

private:
    void Begin(const CharacterBase& chara) const override;
    void End() const override;
};

/// Says that somebody has fallen, and whether the battle is over.
class ShowHudKoFinish : public CharacterScript {
public:
    bool isOpponent = false; // the action is that of who still stands
    FIELDS(isOpponent)

private:
    void Begin(const CharacterBase& chara) const override;
};
