#pragma once

#include "assets/BgSettingData.hpp"
#include "shell/widgets/AnimationContller.hpp"

/// The picture behind the menus. A new one fades over the old one.
class BackgroundControl : public Component {
public:
    Ref<Image> MainBg;
    Ref<Image> SubBg;
    Ref<Image> AdditionalBg;  // the picture before, as long as it fades
    Maybe<GameObject> moving; // what moves on the first picture
    Maybe<AnimationContller> AnimationController;
    BgSettingData settings;
    FIELDS(MainBg, SubBg, AdditionalBg, moving, AnimationController, settings)

    void MadeUp();
    void Awake() override { ownSprite = MainBg->sprite; }
    void LateUpdate() override;
    /// The pictures have come: the one that was asked for last is shown.
    void Use(const BgSettingData& newSettings);
    /// Shows again what it began with, before the bundles of the other pictures close.
    void Reset();
    void SetBg(BackgroundType type, int subId, bool isDirect);
    void ChangeBg();

    BackgroundType CurrentType() const { return currentType; }
    int CurrentSubId() const { return currentSubId; }

private:
    void DropOldBg();
    Routine WaitForFade();

    std::string ownSprite; // the app brings it along
    BackgroundType currentType = BackgroundType::Main;
    int currentSubId = -1;
    RoutineHandle waiting;
};
