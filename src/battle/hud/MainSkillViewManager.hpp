#pragma once

#include "battle/hud/SkillButton.hpp"
#include "engine/core/SingletonComponent.hpp"

/// The three skills of the character on the field, each in a ring that fills with its cosmos, and the charge.
class MainSkillViewManager : public SingletonComponent<MainSkillViewManager> {
public:
    float cosmoGaugeSpeed = 0.25f; // seconds that a full ring takes
    std::array<Ref<SkillButton>, 3> chargeSkillDesc;
    Ref<CommandButton> chargeDesc;
    FIELDS(cosmoGaugeSpeed, chargeSkillDesc, chargeDesc)

    void Update() override;

private:
    void ShowCosmo(std::size_t skill, std::int32_t cosmo, float step);

    std::array<std::int32_t, 3> shownCosmo{};
};
