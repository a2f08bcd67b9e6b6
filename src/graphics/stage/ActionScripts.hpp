#pragma once

#include "assets/data/BattleCharacterData.hpp"
#include "battle/action/OrvelEngine.hpp"
#include "engine/records/EnumNames.hpp"
#include "graphics/character/CharacterModelManager.hpp"

class TypeTable;

// Commands that actions give to the models, the effects and the stage. Where nothing is shown they do nothing.

void AddActionScripts(TypeTable& types);

/// It is no friend, but a stray in his shape: made of mist, with more of it at its feet.
class GoAstray : public CharacterInitializer {
public:
    FIELDS()

    void OnInvoke(GameObject& character) const override;
};

/// Changes the model for as long as its key lasts.
class ModelScript : public OrvelScriptBase {
public:
    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const final;

private:
    /// Also when a slow frame passes over the whole key.
    virtual bool BeginsWhenSkipped() const { return false; }
    virtual void Begin(OrvelEngine& engine, CharacterModelManager& models) const = 0;
    virtual void End(OrvelEngine&, CharacterModelManager&) const {}
};

/// Another face, by its name among those of told scenes.
class ShowFace : public ModelScript {
public:
    std::string face;
    FIELDS(face)

private:
    void Begin(OrvelEngine& engine, CharacterModelManager& models) const override;
    void End(OrvelEngine& engine, CharacterModelManager& models) const override;
};

/// The hands are free.
class HideWeapon : public ModelScript {
public:
    FIELDS()

private:
    bool BeginsWhenSkipped() const override { return true; }
    void Begin(OrvelEngine&, CharacterModelManager& models) const override { SetVisible(models, false); }
    void End(OrvelEngine&, CharacterModelManager& models) const override { SetVisible(models, true); }
    static void SetVisible(CharacterModelManager& models, bool isVisible);
};

/// Hides the character or its opponent.
class HideCharacter : public ModelScript {
public:
    bool isOpponent = false;
    FIELDS(isOpponent)

private:
    bool BeginsWhenSkipped() const override { return true; }
    void Begin(OrvelEngine& engine, CharacterModelManager& models) const override { SetVisible(engine, models, false); }
    void End(OrvelEngine& engine, CharacterModelManager& models) const override { SetVisible(engine, models, true); }
    void SetVisible(const OrvelEngine& engine, CharacterModelManager& models, bool isVisible) const;
};

/// The opponent is carried off his feet, if the action hits him.
class LiftOpponent : public ModelScript {
public:
    std::string motion;
    FIELDS(motion)

private:
    void Begin(OrvelEngine& engine, CharacterModelManager& models) const override;
    void End(OrvelEngine& engine, CharacterModelManager& models) const override;
};

/// Tints the character. That lasts until it stands idle again.
class SetMaterialAmbientColor : public ModelScript {
public:
    Color ambientColor;
    FIELDS(ambientColor)

private:
    bool BeginsWhenSkipped() const override { return true; }
    void Begin(OrvelEngine&, CharacterModelManager& models) const override {
        models.SetMaterialShaderAmbientColor(ambientColor, true);
    }
};

/// Holds a node of the body in a pose.
class SetNodePose : public ModelScript {
public:
    std::string targetNode;
    Vector3 localPosition;
    Quaternion localRotation;
    Vector3 localScale{1, 1, 1};
    FIELDS(targetNode, localPosition, localRotation, localScale)

private:
    void Begin(OrvelEngine& engine, CharacterModelManager& models) const override;
    void End(OrvelEngine& engine, CharacterModelManager& models) const override;
};

/// The action's cameras stand on the stage, wherever the character is.
class CameraAttachBackground : public OrvelScriptBase {
public:
    FIELDS()

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};

/// The film is over.
class DemoRequestEnd : public OrvelScriptBase {
public:
    FIELDS()

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};
