/*
 * Keeps a list of particles in world space, lets them age, slow down, rise or fall, and draws them
 * into one mesh on each frame. Play empties the list and sends out the burst; after that
 * LateUpdate simulates one step and shows the result. Simulate adds new particles before it moves
 * them, so they take part in that same step, and drops the outlived ones before Show sees them.
 */
#include "graphics/effects/ParticleSystem.hpp"

#include "engine/core/FrameClock.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "graphics/effects/SparkMesh.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

float ParticleSystem::Random(Range range) {
    return range.min + (range.max - range.min) * float(random() % 65536) / 65536;
}

void ParticleSystem::Play() {
    // A generator still equal to a fresh one hasn't been seeded. Later plays go on with the
    // sequence, so they differ from the first.
    if (random == std::minstd_rand())
        random.seed(std::uint32_t(InstanceId()));
    particles.clear();
    time = owed = 0;
    // Without this, carried particles would jump in the first step by the way that the object came
    // since it last played.
    lastPlace = GetTransform().Position();
    isEmitting = true;
    Emit(burst);
}

void ParticleSystem::Emit(int count) {
    const Transform& transform = GetTransform();
    const Vector3 from = transform.Position();
    const Quaternion turned = transform.Rotation();
    constexpr float TURN = 2 * std::numbers::pi_v<float>;
    // The spread is the angle from the object's upward axis: 0 sends all straight up, 90 fills the
    // upper half of a sphere, 180 the whole.
    const float lowest = std::cos(spread * TURN / 360);
    const auto aim = [&](float lowestHeight) {
        // Heights drawn evenly spread directions evenly over the sphere; angles drawn evenly would
        // crowd them at the pole. The limit below keeps rounding from putting a negative number
        // under the root.
        const float height = Random({lowestHeight, 1}), angle = Random({0, TURN});
        const float aside = std::sqrt(std::max(1 - height * height, 0.0f));
        return turned.Rotate({std::cos(angle) * aside, height, std::sin(angle) * aside});
    };
    for (int i = 0; i < count; i++) {
        // The root moves places outwards, so that fewer crowd in the middle: half of them lie
        // beyond 0.71 of the radius.
        particles.push_back({.position = from + aim(-1) * (radius * std::sqrt(Random({0, 1}))),
                             .velocity = aim(lowest) * Random(speed),
                             .age = 0,
                             .life = Random(life),
                             .size = Random(size)});
        // Without spin a particle isn't marked as turned, and WayOf then stretches it along its
        // flight.
        if (spin.max == 0 && spin.min == 0)
            continue;
        Particle& turning = particles.back();
        turning.isTurned = true;
        turning.axis = aim(-1);
        turning.rotation = Random({0, 360});
        turning.spin = Random(spin);
    }
}

void ParticleSystem::Simulate(float seconds) {
    const Vector3 place = GetTransform().Position(), way = place - std::exchange(lastPlace, place);
    // Particles don't follow the object by themselves. This comes before Emit, whose new particles
    // already start at the new place and would otherwise be shifted twice.
    if (isCarried)
        for (Particle& particle : particles)
            particle.position += way;
    time += seconds;
    if (IsEmitting()) {
        // Keeps the fraction for later steps, so that low rates still emit: 30 a second in steps
        // of 0.05 owes 1.5, sends 1 and keeps 0.5, then sends 2.
        owed += rate * seconds;
        Emit(int(owed));
        owed -= std::floor(owed);
    }
    // The exponential slows particles equally however a second is cut into frames: two half steps
    // leave as much speed as a whole one.
    const float rest = std::exp(-drag * seconds);
    for (Particle& particle : particles) {
        particle.age += seconds;
        particle.rotation += particle.spin * seconds;
        particle.velocity = particle.velocity * rest + Vector3{0, (rise - gravity) * seconds, 0};
        particle.position += particle.velocity * seconds;
    }
    // What stays is younger than its life, so the life that Show divides by is above 0 and the
    // part stays below 1.
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.life; });
}

void ParticleSystem::LateUpdate() {
    Simulate(Clock().DeltaTime() * simulationSpeed);
    Show();
}

// Gives half the length of a particle as a vector. An unturned one lies along its velocity: at a
// speed of 5 with a stretch of 0.2 it reaches 0.5 each way. A turned one points where the z axis
// comes to lie after its rotation about the particle's axis, and is longer by its half width.
Vector3 ParticleSystem::WayOf(const Particle& particle, float halfWidth) const {
    if (!particle.isTurned)
        return particle.velocity * (stretch / 2);
    const Vector3 forward{0, 0, 1}, axis = particle.axis.Normalized();
    const float angle = particle.rotation * std::numbers::pi_v<float> / 180, part = std::cos(angle);
    const Vector3 turned =
        forward * part + Cross(axis, forward) * std::sin(angle) + axis * (Dot(axis, forward) * (1 - part));
    return turned * (halfWidth + particle.velocity.Length() * stretch / 2);
}

void ParticleSystem::Show() {
    auto* const renderer = GetGameObject().Get<MeshRenderer>();
    if (!renderer)
        return;
    SparkMesh mesh;
    for (const Particle& particle : particles) {
        const float part = particle.age / particle.life;
        // Goes evenly from the full size to endSize times it: with an endSize of 0, half the size
        // is left at half the life.
        const float halfWidth = particle.size * (1 + (endSize - 1) * part);
        mesh.Add(particle.position, WayOf(particle, halfWidth), halfWidth, color.Evaluate(part), std::uint8_t(shape));
    }
    renderer->SetMesh(mesh.Finish());
}
