#pragma once

#include "battle/hud/SkillAnnounceManager.hpp"
#include "orvel/References.hpp"

class CharacterBase;
class TypeTable;

// Commands with which an action says when the interface shows something. Without them it shows what the rules know as
// soon as the last blow has landed. Where there is no interface they show nothing.

void AddHudScripts(TypeTable& types);

class HudScript : public OrvelScriptBase {
public:
    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const final;

private:
    /// Once, also when a slow frame passes over the whole key.
    virtual void Begin(const CharacterBase& chara) const = 0;
    virtual void End() const {}
};

/// Actions name it, but there is nothing that it would hide.
class HideHud : public HudScript {
public:
    FIELDS()

private:
    void Begin(const CharacterBase&) const override {}
};

class ShowHudActionAnnounce : public HudScript {
public:
    FIELDS()

private:
    void Begin(const CharacterBase& chara) const override;
};

class ShowHudCharacterName : public HudScript {
public:
    FIELDS()

private:
    void Begin(const CharacterBase& chara) const override;
    void End() const override;
};

class ShowHudTechniqueName : public HudScript {
public:
    FIELDS()

private:
    void Begin(const CharacterBase& chara) const override;
    void End() const override;
};

/// For the actions of who is struck.
class ShowHudHitDamage : public HudScript {
public:
    FIELDS()

private:
    void Begin(const CharacterBase& chara) const override;
};

/// Says that somebody has fallen, and whether the battle is over.
class ShowHudKoFinish : public HudScript {
public:
    bool isOpponent = false; // the action is that of who still stands
    FIELDS(isOpponent)

private:
    void Begin(const CharacterBase& chara) const override;
};

/// Tells what abilities have done at these moments. After an attack the bars drop, too, and who clenches is healed.
class ShowHudSkillAnnounce : public HudScript {
public:
    std::vector<SkillAnnounceManager::FlushTiming> flushTargets;
    FIELDS(flushTargets)

private:
    void Begin(const CharacterBase& chara) const override;
};

class ShowHudTeam : public HudScript {
public:
    FIELDS()

private:
    void Begin(const CharacterBase& chara) const override;
};
