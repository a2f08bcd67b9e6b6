/*
 * Changes the particles of the system on the same object in place, once a frame and at that
 * system's own simulation speed. The effects that are switched on run one after another, so a
 * later one sees places and velocities that an earlier one has changed. Some add to the velocity,
 * which the system carries on into later frames; others shift the place directly and leave no
 * momentum. The two that turn particles come last.
 */
#include "graphics/effects/ParticleField.hpp"

#include "engine/core/FrameClock.hpp"
#include "engine/core/GameObject.hpp"
#include "graphics/effects/ParticleSystem.hpp"

#include <cmath>
#include <numbers>

void ParticleField::OnEnable() {
    system = GetGameObject().Get<ParticleSystem>();
}

Vector3 ParticleField::PlaceOf(Vector3 place, bool isAttached) const {
    return isAttached ? place + GetTransform().Position() : place;
}

Vector3 ParticleField::WayOf(Vector3 way, bool isAttached) const {
    return isAttached ? GetTransform().Rotation().Rotate(way) : way;
}

void ParticleField::LateUpdate() {
    if (!system || isPaused)
        return;
    const float seconds = Clock().DeltaTime() * system->simulationSpeed;
    std::vector<ParticleSystem::Particle>& particles = system->Particles();
    if (vortex_enable) {
        const Vector3 center = PlaceOf(vortex_position, vortex_attach_root_translate);
        const Vector3 axis = WayOf(vortex_axis.Normalized(), vortex_attach_root_rotate);
        for (ParticleSystem::Particle& particle : particles) {
            // The first product points round the axis, the second straight towards it, and both
            // are as long as the distance from the axis. With the axis (0, 1, 0) and a particle at
            // (2, 0, 0) from the centre they are (0, 0, -2) and (-2, 0, 0), so the pull grows with
            // the distance.
            const Vector3 around = Cross(axis, particle.position - center), inwards = Cross(axis, around);
            particle.velocity += (around + inwards) * (vortex_magnitude * seconds);
        }
    }
    if (radial_enable) {
        const Vector3 center = PlaceOf(radial_position, radial_attach_root_translate);
        for (ParticleSystem::Particle& particle : particles) {
            const Vector3 way = particle.position - center;
            // Divided by its length the way is 1 long; the power then weakens it. At a distance of
            // 2, an attenuation of 1 halves the shift and one of 2 quarters it.
            if (const float length = way.Length(); length > 0) // the one in the middle knows no way out
                particle.position += way * (radial_magnitude * seconds / length / std::pow(length, radial_attenuation));
        }
    }
    if (drag_enable) {
        const Vector3 center = PlaceOf(drag_position, drag_attach_root_translate);
        for (ParticleSystem::Particle& particle : particles) {
            const Vector3 way = (particle.position - center).Normalized() * (drag_magnitude * seconds);
            // A steady acceleration away from the point: the place gains half of it times the time
            // squared, the velocity all of it times the time.
            particle.position += way * (0.5f * seconds);
            particle.velocity += way;
        }
    }
    if (noise_enable) {
        const Vector3 axes{float(noise_axisX), float(noise_axisY), float(noise_axisZ)};
        // The turned axes are used as reaches along the world's axes: X alone, on an object turned
        // a quarter about y, shakes along z. A negative reach does no harm, as the draws lie
        // evenly about 0, from -0.5 to just below 0.5.
        const Vector3 reach = WayOf(axes, noise_attach_root_rotate) * (noise_magnitude * seconds);
        const auto draw = [this] { return float(random() % 65536) / 65536 - 0.5f; };
        for (ParticleSystem::Particle& particle : particles) {
            const float x = draw(), y = draw(), z = draw();
            particle.position += {x * reach.x, y * reach.y, z * reach.z};
        }
    }
    if (moving_direction_enable) {
        constexpr float DEGREES = 180 / std::numbers::pi_v<float>;
        for (ParticleSystem::Particle& particle : particles) {
            const Vector3 forward{0, 0, 1}, aside = Cross(forward, particle.velocity);
            particle.isTurned = true;
            particle.axis = aside;
            // The angle between the z axis and the velocity, about the axis at right angles to
            // both. A velocity of (1, 0, 1) gives 45 degrees about (0, 1, 0).
            particle.rotation = std::atan2(aside.Length(), particle.velocity.z) * DEGREES;
        }
    }
    if (fix_rotation_axis_enable) {
        // An axis without length has no direction to turn about. The default goes into the field
        // itself, so it stays there afterwards.
        if (fix_rotation_axis.Length() == 0)
            fix_rotation_axis = {0, 1, 0};
        // Runs after the facing above and replaces only the axis; the angle stays as that or the
        // particle's spin has left it.
        for (ParticleSystem::Particle& particle : particles) {
            particle.isTurned = true;
            particle.axis = fix_rotation_axis;
        }
    }
}
