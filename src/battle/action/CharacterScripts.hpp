#pragma once

#include "battle/BattleAudience.hpp"
#include "orvel/References.hpp"

#include <vector>

class CharacterBase;

/// A command in an action of a battle's character.
class CharacterScript : public OrvelScriptBase {
public:
    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const final;

private:
    /// Once, also when a slow frame passes over the whole key.
    virtual void Begin(const CharacterBase& chara) const = 0;
    virtual void End() const {}
};

/// Tells what abilities have done at these moments. After an attack the bars drop, too. Whoever clenches is healed.
class ShowHudSkillAnnounce : public CharacterScript {
public:
    std::vector<FlushTiming> flushTargets;
    FIELDS(flushTargets)

private:
    void Begin(const CharacterBase& chara) const override;
};
