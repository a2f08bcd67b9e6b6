#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "hud/SkillButton.hpp"

/// The three skills of the character on the field, each in a ring that fills with its cosmos, and the charge.
/// The rings keep what they show until somebody has them follow: the player shall see his cosmos come in.
class MainSkillViewManager : public SingletonComponent<MainSkillViewManager>, public IEventListener {
public:
    float cosmoGaugeSpeed = 0.25f; // seconds until the rings have followed
    std::array<Ref<SkillButton>, 3> chargeSkillDesc;
    Ref<CommandButton> chargeDesc;
    FIELDS(cosmoGaugeSpeed, chargeSkillDesc, chargeDesc)

    void Start() override;
    void Update() override;
    void OnReceiveEvent(const EventParam& param) override;

    /// The rings follow. With the effect those that gain something swell, and are heard.
    void PlayCosmoGauge(bool isEffect);
    bool IsPlayingCosmoGauge() const;

private:
    std::array<std::int32_t, 3> shownCosmo{}, oldCosmo{};
    float followed = 1; // of the way from the old ones
};
