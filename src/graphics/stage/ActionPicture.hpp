#pragma once

#include "assets/data/BattleCharacterData.hpp"
#include "battle/action/KeyPicture.hpp"
#include "engine/math/Vector.hpp"
#include "graphics/effects/ParticleSystemGenerator.hpp"
#include "graphics/stage/BlowPicture.hpp"
#include "graphics/stage/Hold.hpp"

class ActionView;
class Animator;
class CharacterBase;
class CharacterModelManager;
class Expression;
class ParticleSystem;
struct ProductionCharacter;

/// Shows one character of a battle, or somebody who acts in a film: its model in the time of its side, and whatever the
/// keys of its actions ask of effects and of the camera. The battle knows nothing of it.
class ActionPicture : public KeyPicture {
public:
    void Show(ActionView& view);                                   // a character of the battle
    void Show(ActionView& view, const ProductionCharacter& actor); // of a film
    void SetVisible(bool isVisible);
    ActionView* Picture() const { return picture.Get(); }
    /// Who stands opposite in the battle; null in films.
    ActionPicture* Opponent() const;

    /// A node of the body; the character itself when it has none of this name.
    GameObject& Node(const NodeName& node) const;
    /// An effect in this character's time and colour. Nothing when there is none of this name.
    GameObject* Generate(ParticleSystemGenerator::Order order, const ActionPicture* caster = nullptr);
    void End(GameObject& effect);
    /// For sparks: they fly on while a heavy hit holds the character, and no faster in a battle that goes fast.
    std::function<float()> SparkClock() const;

    bool isTargetBackground = false; // the keys of cameras count from the stage, not from the character

    void HandleKey(const Orvel::TimelineKey& key, float frame, std::uint32_t handlingFlag) override;
    void ShowEffect(const Orvel::Effect& effect) override { ShowEffect(effect, -1, 0); }
    void Flinch() override;
    /// Off its feet, until it is let go.
    void Lift(const std::string& motion);
    void LetGo() { hold.LetGo(); }
    float CameraOffsetRate() const override;
    const Transform* FindNode(const NodeName& node) const override;
    void OnEnable() override;
    void LateUpdate() override;
    void OnDisable() override;

private:
    struct Call;

    void ShowEffect(const Orvel::Effect& effect, std::int32_t customId, float framesAhead);
    bool LetLead(const Orvel::TimelineKey& key, float frame, std::uint32_t handlingFlag);
    std::string ClipOf(const Orvel::Camera& camera, bool isNext);
    const std::string& TakeClip(const Orvel::Camera& camera, bool isNext);
    bool IsOtherFalling() const;
    bool IsHurried() const;

    /// Seconds of the character's own time in this frame; none while a heavy hit holds it.
    float OwnTime();
    /// Those that pass on its side of the battle.
    float SideTime() const;
    float SparkTime() const;
    const char* Feeling() const;
    bool IsInDanger() const;
    void TurnFace();
    void Show(ActionView& view, const BattleCharacterData& written, bool isStray = false);
    bool IsAlone() const;
    bool LeadsCamera() const;
    void ShowPuff();
    void ShowHealing();

    Ref<ActionView> picture;
    Ref<CharacterBase> character; // absent in films
    Ref<CharacterModelManager> model;
    Ref<Animator> animator;
    Ref<GameObject> pelvis; // things that act have none
    Ref<Expression> expression;
    BlowPicture blows;
    Hold hold;
    Ref<ParticleSystem> mist; // at a stray's feet
    ElementLook element;
    float lastFrame = -1;                                    // of the action
    float ownTime = 0;                                       // of this frame
    std::optional<float> blow;                               // that it takes, as hard as it shakes the camera
    std::int32_t health = -1;                                // as it stood here last
    bool hasJustCome = false;                                // onto the field
    std::vector<const Orvel::TimelineKey*> cameraKeys;       // those that last, in the order in which they began
    bool isShotOver = false;                                 // another that still runs takes the camera back
    int framesToLead = 0;                                    // for which it leads the camera on after its action
    bool hidesOpponent = false;                              // as long as a key of its action lasts
    std::map<const Orvel::Camera*, std::int32_t> takenClips; // of keys that have several
    bool isShining = true;                                   // as its materials are made
};
