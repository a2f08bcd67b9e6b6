#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/math/Vector.hpp"

#include <random>

class ParticleSystem;

/// Bends the ways of the particles of the system beside it: round an axis, away from a point, at random; and turns
/// them. Strengths count a second.
class ParticleField : public ToolkitComponent {
public:
    // A place or an axis that isn't attached is one of the world.
    bool vortex_enable = false;
    Vector3 vortex_position, vortex_axis{0, 1, 0};
    float vortex_magnitude = 1;
    bool vortex_attach_root_translate = true, vortex_attach_root_rotate = true;

    bool radial_enable = false;
    Vector3 radial_position;
    float radial_magnitude = 1, radial_attenuation = 0; // 0: as far at any distance
    bool radial_attach_root_translate = true;

    bool drag_enable = false;
    Vector3 drag_position;
    float drag_magnitude = 1; // less than 0 draws towards the point
    bool drag_attach_root_translate = true;

    bool noise_enable = false;
    bool noise_axisX = true, noise_axisY = true, noise_axisZ = true;
    float noise_magnitude = 1;
    bool noise_attach_root_rotate = true;

    bool moving_direction_enable = false; // they face where they fly
    bool fix_rotation_axis_enable = false;
    Vector3 fix_rotation_axis{0, 1, 0}; // about which all turn
    FIELDS(vortex_enable, vortex_position, vortex_axis, vortex_magnitude, vortex_attach_root_translate,
           vortex_attach_root_rotate, radial_enable, radial_position, radial_magnitude, radial_attenuation,
           radial_attach_root_translate, drag_enable, drag_position, drag_magnitude, drag_attach_root_translate,
           noise_enable, noise_axisX, noise_axisY, noise_axisZ, noise_magnitude, noise_attach_root_rotate,
           moving_direction_enable, fix_rotation_axis_enable, fix_rotation_axis)

    void OnEnable() override;
    void LateUpdate() override;
    void SetPause(bool pause) { isPaused = pause; }

private:
    Vector3 PlaceOf(Vector3 place, bool isAttached) const;
    Vector3 WayOf(Vector3 way, bool isAttached) const;

    Ref<ParticleSystem> system;
    std::minstd_rand random;
    bool isPaused = false;
};
