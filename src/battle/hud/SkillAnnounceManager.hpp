#pragma once

#include "battle/hud/HudPopup.hpp"
#include "battle/rules/AbilityEffect.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "shell/widgets/TextExpansion.hpp"

#include <deque>
#include <map>

class SkillAnnounce : public HudPopup {
public:
    Ref<Image> icon;
    Ref<TextExpansion> text;
    FIELDS_OF(HudPopup, icon, text)
};

/// Tells in small banners what abilities have done, each on the side that it befell. The rules know of an effect before
/// it can be seen, so it waits for its moment, and then until a banner is free.
class SkillAnnounceManager : public SingletonComponent<SkillAnnounceManager> {
public:
    enum class FlushTiming {
        Anytime,
        OnProc,       // the action begins
        PostAttack,   // its last hit lands
        PlayerClench, // a character of the player's side rises again, and one of the other
        EnemyClench,
        Backup4_local = 5, // the cut-in of who helps from outside: three of the player's side, then three of the other
        Backup4_enemy = 8
    };
    struct Announce {
        std::string effectName;
        std::int32_t iconType = -1;
        std::uint32_t groupFlag = 0; // of AbilityEffectGroup
        bool affectLocal = false, affectEnemy = false;
    };
    struct Side {
        std::vector<Ref<SkillAnnounce>> banners;
        FIELDS(banners)
        std::deque<Announce> waiting;
    };

    /// While it lives, abilities are told at this moment. Battles without an interface tell nothing.
    class At {
    public:
        explicit At(FlushTiming timing);
        At(const At&) = delete;
        At& operator=(const At&) = delete;
        ~At();

    private:
        FlushTiming before;
    };

    float intervalSec = 0.35f; // between two banners of a side
    Side local, enemy;
    Color buff, debuff, other;
    FIELDS(intervalSec, local, enemy, buff, debuff, other)

    void Update() override;

    /// An effect that failed is told without its name; one that did nothing isn't.
    void PoolAnnounce(Announce announce, EffectResult result);
    void Flush(FlushTiming timing);

private:
    void ShowNext(Side& side, bool isPlayer);

    FlushTiming nextTiming = FlushTiming::Anytime;
    std::map<FlushTiming, std::vector<Announce>> pooled;
    float interval = 0;
};
