#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "hud/SkillButton.hpp"

/// The skills with which those who wait can stand in. One that isn't ready shows the turns that it still takes.
class SupportSkillViewManager : public SingletonComponent<SupportSkillViewManager> {
public:
    std::array<Ref<SkillButton>, 2> supportSkillDesc;
    FIELDS(supportSkillDesc)

    void Update() override;
};
