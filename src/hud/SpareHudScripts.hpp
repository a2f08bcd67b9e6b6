#pragma once

#include "battle/action/CharacterScripts.hpp"

// What actions may also command. None of today's does.

/// There is nothing that it would hide.
class HideHud : public CharacterScript {
public:
    FIELDS()

private:
    void Begin(const CharacterBase&) const override {}
};

class ShowHudActionAnnounce : public CharacterScript {
public:
    FIELDS()

private:
    void Begin(const CharacterBase& chara) const override;
};

/// For the actions of who is struck.
class ShowHudHitDamage : public CharacterScript {
public:
    FIELDS()

private:
    void Begin(const CharacterBase& chara) const override;
};

class ShowHudTeam : public CharacterScript {
public:
    FIELDS()

private:
    void Begin(const CharacterBase& chara) const override;
};
