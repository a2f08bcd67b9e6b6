#pragma once

#include "engine/core/Component.hpp"
#include "engine/filters/CustomGradient.hpp"
#include "engine/ui/Image.hpp"

// For who makes tables of colours

/// Shows 27 colours to the camera beside it, each in one of the pictures below.
class RenderingColorMap : public Component {
public:
    static constexpr std::size_t COUNT = 27;

    std::vector<Color> _colors = std::vector<Color>(COUNT);
    FIELDS(_colors)

    void Start() override;
    void Update() override;

private:
    std::vector<Ref<Image>> _images;
};

/// Two gradients, one over the other: by how far a surface turns away, and by how much light it gets.
class RenderingGradationMap : public Component {
public:
    CustomGradient _Fresnel, _Toon;
    FIELDS(_Fresnel, _Toon)

    /// The second one says whether it gets darker or lighter.
    static float hardLight(float lhs, float rhs) { return rhs < 0.5f ? 2 * lhs * rhs : 1 - 2 * (1 - lhs) * (1 - rhs); }
    /// From 0 to 1 both.
    Color Evaluate(float turned, float lit) const;
};
