#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/math/Gradient.hpp"

#include <cstdint>
#include <random>
#include <vector>

/// Sparks, dust and lights that fly from where the object is. The mesh renderer beside it shows them.
class ParticleSystem : public ToolkitComponent {
public:
    enum class Shape : std::uint8_t { Plain, Streak, Disc, Soft, Ring, Star, Beam, Orb, Spark };
    struct Range {
        float min = 0, max = 0;
        FIELDS(min, max)
    };
    struct Particle {
        Vector3 position, velocity; // in the world
        float age = 0, life = 0;    // in seconds
        float size = 0;             // half its width
        // One that turns lies in space as a card would; others face the camera, or lead where they fly.
        bool isTurned = false;
        Vector3 axis;
        float rotation = 0, spin = 0; // in degrees, and those a second
    };

    std::int32_t burst = 0; // at once
    float rate = 0;         // a second
    float duration = 1;     // for which it goes on
    bool isLooping = false;
    Range life{0.3f, 0.5f}, speed{1, 2}, size{0.05f, 0.1f};
    float spread = 180; // degrees off the object's upward axis
    float radius = 0;   // of the ball in which they begin
    float gravity = 0, drag = 0, rise = 0;
    float endSize = 0; // in parts of the first
    float stretch = 0; // long shapes reach as far as they fly in so many seconds
    Range spin;        // degrees a second, each about an axis of its own
    Shape shape = Shape::Streak;
    Gradient color;         // over their life
    bool isCarried = false; // what flies moves along with the object
    FIELDS(burst, rate, duration, isLooping, life, speed, size, spread, radius, gravity, drag, rise, endSize, stretch,
           spin, shape, color, isCarried)

    void OnEnable() override { Play(); }
    void LateUpdate() override;

    void Play();
    /// Those that fly go on.
    void Stop() { isEmitting = false; }
    bool IsStopped() const { return !IsEmitting() && particles.empty(); }
    void Simulate(float seconds);

    float simulationSpeed = 1;
    float Time() const { return time; }
    std::vector<Particle>& Particles() { return particles; }

private:
    bool IsEmitting() const { return isEmitting && (isLooping || time < duration); }
    void Emit(int count);
    float Random(Range range);
    /// Where half of its length leads.
    Vector3 WayOf(const Particle& particle, float halfWidth) const;
    void Show();

    std::vector<Particle> particles;
    std::minstd_rand random;
    Vector3 lastPlace; // of the object
    float time = 0, owed = 0;
    bool isEmitting = true;
};
