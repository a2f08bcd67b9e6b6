#pragma once

#include "graphics/stage/ActionScripts.hpp"

// What actions may also command. None of today's does.

void AddSpareActionScripts(TypeTable& types);

/// Gives a node of a new character another pose at rest.
class SetNodeInitialPose : public CharacterInitializer {
public:
    std::string targetNode;
    Vector3 localPosition;
    Quaternion localRotation;
    Vector3 localScale{1, 1, 1};
    FIELDS(targetNode, localPosition, localRotation, localScale)

    void OnInvoke(GameObject& character) const override;
};

class SwitchSecondaryModelByIndex : public ModelScript {
public:
    ::Named<CharacterModelManager::Group> group;
    std::int32_t index = 0;
    FIELDS(group, index)

private:
    void Begin(OrvelEngine&, CharacterModelManager& models) const override {
        models.SwitchSecondaryModel(group, index);
    }
    void End(OrvelEngine&, CharacterModelManager& models) const override {
        models.SwitchSecondaryModelToDefault(group);
    }
};

/// To all whose names contain this one.
class SwitchSecondaryModel : public ModelScript {
public:
    ::Named<CharacterModelManager::Group> group;
    std::string modelName;
    FIELDS(group, modelName)

private:
    void Begin(OrvelEngine&, CharacterModelManager& models) const override {
        models.SwitchSecondaryModel(group, modelName);
    }
    void End(OrvelEngine&, CharacterModelManager& models) const override {
        models.SwitchSecondaryModelToDefault(group);
    }
};

class SwitchAccesoryModelByIndex : public ModelScript {
public:
    ::Named<CharacterModelManager::Group> group;
    std::int32_t index = 0;
    FIELDS(group, index)

private:
    void Begin(OrvelEngine&, CharacterModelManager& models) const override {
        models.SwitchSecondaryModel_Accesory(group, index, true);
    }
    void End(OrvelEngine&, CharacterModelManager& models) const override {
        models.SwitchSecondaryModelToDefault_Accesory(group);
    }
};

class HideSecondaryModelByTag : public ModelScript {
public:
    ::Named<ModelTag> tag;
    FIELDS(tag)

private:
    void Begin(OrvelEngine&, CharacterModelManager& models) const override { models.SetVisibleByTag(tag, false); }
    void End(OrvelEngine&, CharacterModelManager& models) const override { models.SetVisibleByTag(tag, true); }
};

/// Hair and cloth stand still.
class StopSwayModel : public ModelScript {
public:
    ::Named<CharacterModelManager::Group> group;
    FIELDS(group)

private:
    bool BeginsWhenSkipped() const override { return true; }
    void Begin(OrvelEngine&, CharacterModelManager& models) const override { models.SetSwayAnimation(false, group); }
    void End(OrvelEngine&, CharacterModelManager& models) const override { models.SetSwayAnimation(true, group); }
};

/// The character takes another form, and keeps it. From now on the keys of that form are played.
class SwitchModelForm : public OrvelScriptBase {
public:
    std::int32_t formIndex = 0;
    FIELDS(formIndex)

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};

/// Puts the character or its opponent at a place of the world.
class AbsoluteCoordinates : public OrvelScriptBase {
public:
    bool isOpponent = false;
    Vector3 position, rotation;
    FIELDS(isOpponent, position, rotation)

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};

/// Slows both sides down, or speeds them up.
class ChangePlaybackSpeed : public OrvelScriptBase {
public:
    float speedMultiplier = 1;
    FIELDS(speedMultiplier)

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};

/// Hides all effects of the battle.
class ClearParticleEffect : public OrvelScriptBase {
public:
    enum class Handling { OnEnter, OnTail, OnTerminate };

    ::Named<Handling> type;
    FIELDS(type)

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};

/// Shows only one part of the stage, on which nobody casts a shadow, and then all others again.
class SwitchBackground : public OrvelScriptBase {
public:
    std::string fromPrefabName;
    FIELDS(fromPrefabName)

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};

/// The action may move its characters away from their places.
class DisableAdjustDistance : public OrvelScriptBase {
public:
    FIELDS()

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};

/// The shots of the opponent fly where the character stood.
class HomingCut : public OrvelScriptBase {
public:
    float cutDuration = 0; // seconds
    FIELDS(cutDuration)

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};

/// The air of the stage also where an action leads the camera.
class GenerateStageAirEffect : public OrvelScriptBase {
public:
    FIELDS()

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};

/// The action goes on through the label in which it is.
class BreakCurrentActionLabel : public OrvelScriptBase {
public:
    FIELDS()

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const override {
        if (handlingFlag & KeyHandlingFlag::Passed)
            engine.BreakCurrentLabel();
    }
};

// These do nothing.

class BlockTransitionPhase : public OrvelScriptBase {
public:
    FIELDS()
};

class ConsumeEnergyGauge : public OrvelScriptBase {
public:
    std::int32_t value = 0;
    FIELDS(value)
};

class HomingCharacter : public OrvelScriptBase {
public:
    float HomingRate = 1;
    FIELDS(HomingRate)
};

class SetPlayerCameraOffsetSide : public OrvelScriptBase {
public:
    enum class Side { Left, Right };

    ::Named<Side> side;
    FIELDS(side)
};
