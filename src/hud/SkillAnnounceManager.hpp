#pragma once

#include "battle/BattleAudience.hpp"
#include "battle/rules/AbilityEffect.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "hud/HudPopup.hpp"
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

    float intervalSec = 0.35f; // between two banners of a side
    Side local, enemy;
    Color buff, debuff, other;
    FIELDS(intervalSec, local, enemy, buff, debuff, other)

    void Update() override;

    /// An effect that failed is told without its name; one that did nothing isn't.
    void PoolAnnounce(Announce announce, EffectResult result, FlushTiming timing);
    void Flush(FlushTiming timing);

private:
    void ShowNext(Side& side, bool isPlayer);

    std::map<FlushTiming, std::vector<Announce>> pooled;
    float interval = 0;
};
