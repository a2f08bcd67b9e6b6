#include "graphics/stage/ShotPicture.hpp"

#include "battle/BattleManager.hpp"
#include "battle/field/Projectile.hpp"
#include "battle/team/TeamManager.hpp"
#include "figures/model/CharacterNode.hpp"
#include "graphics/character/CharacterRig.hpp"
#include "graphics/effects/BeamController.hpp"
#include "graphics/effects/ParticleSystemGenerator.hpp"
#include "graphics/stage/ActionPicture.hpp"

void ShotPicture::Show(ActionPicture& newShooter) {
    shooter = &newShooter;
    const auto& projectile = *GetGameObject().Get<Projectile>();
    const Orvel::Projectile& shot = projectile.Shot();
    const TeamManager& struck = *projectile.Hit().target->teamManager;
    if (!struck.status->currentConditionFlag.Has(ConditionFlag::Dodge)) // or it would burst on whom it misses
        explosion = shot.explosionPrefab.name;
    clash = projectile.Hit().effect.prefab.name;
    target = CharacterRig::FindNode(projectile.Hit().target->GetGameObject(), CharacterNode::b_C_Chest);
    GameObject& launcher = shooter->Node(shot.launcherNode);
    launchedAt = before = launcher.GetTransform().LocalToWorld().Point(shot.offsetPosition);
    if (!shot.prefab.name.empty())
        flying = shooter->Generate({.model = shot.prefab.name, .position = launchedAt, .stopImmediately = true});
    if (shot.beamPrefab.name.empty())
        return;
    GameObject* const made =
        shooter->Generate({.model = shot.beamPrefab.name, .position = launchedAt, .parent = &launcher});
    beam = made ? made->Get<BeamController>() : nullptr;
    if (beam)
        beam->Initialize(shot.beamScale ? shot.beamScale->curve : AnimationCurve(), projectile.LifeTime());
}

/// The battle lets shots fly over the ground, from root to root. One with curves follows them from where it was fired,
/// along the axes of the node that it names; the battle takes those of the shooter.
Vector3 ShotPicture::Place() const {
    const auto& projectile = *GetGameObject().Get<Projectile>();
    const Orvel::Projectile& shot = projectile.Shot();
    const Transform& struck = projectile.Hit().target->GetTransform();
    const Vector3 aim = target->GetTransform().Position() + besideTarget;
    const Vector3 flown = GetTransform().Position() - projectile.From();
    if (shot.movementSourceType == Orvel::Projectile::MovementSource::PositionCurve) {
        const bool hasAxes = shooter && shot.positionParentNode.name != NodeName().name;
        const Quaternion turn = hasAxes ? shooter->Node(shot.positionParentNode).GetTransform().Rotation() *
                                              shooter->GetTransform().Rotation().Inverse()
                                        : Quaternion();
        return launchedAt + turn.Rotate(flown);
    }
    if (!projectile.Enabled()) // it stays with whom it strikes
        return aim;
    const float whole = (struck.Position() - projectile.From()).Length();
    return whole > 0 ? launchedAt + (aim - launchedAt) * (flown.Length() / whole) : launchedAt;
}

void ShotPicture::LateUpdate() {
    const auto& projectile = *GetGameObject().Get<Projectile>();
    if (!target || !projectile.Hit().target)
        return;
    besideTarget = projectile.Hit().target->GetTransform().Rotation().Rotate(projectile.Shot().targetPositionOffset);
    hits = projectile.Hit().hitResult == HitResult::Hit;
    hasClashed = projectile.HasClashed();
    const Vector3 place = Place(), way = place - std::exchange(before, place);
    if (flying) {
        flying->GetTransform().SetPosition(place);
        if (way.Length() > 0)
            flying->GetTransform().SetRotation(Quaternion::Look(way));
    }
    if (beam)
        beam->Aim(place);
}

void ShotPicture::OnDestroy() {
    if (!shooter || !BattleManager::IsExist()) // all goes
        return;
    if (flying)
        shooter->End(*flying);
    if (beam) {
        constexpr float FADE = 0.4f;
        if (hits && target)
            beam->Aim(target->GetTransform().Position() + besideTarget);
        beam->Terminate(FADE,
                        Bound(shooter.Get(), [shooter = shooter, object = Ref<GameObject>(&beam->GetGameObject())] {
                            if (object)
                                shooter->End(*object);
                        }));
    }
    const Vector3 place = hits && target ? target->GetTransform().Position() + besideTarget : before;
    for (const std::string& effect : {explosion, hasClashed ? clash : ""})
        if (!effect.empty())
            shooter->Generate({.model = effect, .position = place});
}
