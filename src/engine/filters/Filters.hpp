#pragma once

#include "engine/drawing/Blur.hpp"
#include "engine/drawing/ImageFilter.hpp"
#include "engine/math/Gradient.hpp"

#include <array>
#include <cstdint>

// What can be laid over the picture of a camera. The motion camera switches most of them by the keys of actions.

class TypeTable;
void AddFilterTypes(TypeTable& types);

/// How an overlay mixes with the picture. Others than these mix as NORMAL does.
enum class BlendMode : std::int32_t { NORMAL, ADD, MUL, SUB, REVERSE_SUB, HIGH_LIGHT, SCREEN };

/// A filter with a shader of "shaders/Filters/".
class ShaderFilter : public ImageFilter {
protected:
    Material& Shaded(Renderer& renderer, const char* shader);

private:
    Material material;
};

/// A gradient as shaders read it, from its end to its start.
class GradientTexture {
public:
    const std::shared_ptr<Texture>& Draw(const Gradient& gradient);

private:
    std::shared_ptr<Texture> texture;
};

/// Is laid over the picture, which it doesn't read.
class OverlayFilter : public ShaderFilter {
public:
    bool IsOverlay() const override { return true; }

protected:
    static void DrawOver(Renderer& renderer, Material& shaded, BlendMode mode, const RenderTarget& target);
};

// What a camera that switches its filters tells each of them. Whether a filter is on counts only there.

struct SRadialFilterParam {
    bool isEnable = false;
    float blurPower = 40, blurCenterX = 0.5f, blurCenterY = 0.5f;
};
struct SGradientFilterParam {
    enum class CalcMode { CIRCLE, LINEAR };

    bool isEnable = false;
    Gradient gradient;
    BlendMode blendMode = BlendMode::NORMAL;
    CalcMode calcMode = CalcMode::CIRCLE;
    float start = 0, end = 1, centerX = 0.5f, centerY = 0.5f, fade = 1, rotation = 0; // the last one in degrees
};
struct SGlareFilterParam {
    bool isEnable = false;
    float intensity = 1, radius = 8, threshold = 0;
};
struct SAuraFilterParam {
    bool isEnable = false;
    float radius = 8, luminance = 0.333f, intensity = 1;
    Vector2 scale{8, 2};      // the more, the smaller the flames
    Vector2 offset{0.25f, 0}; // to which side they move, and by how much faster upwards
    float blur = 8;           // how far they reach
    float timeScale = 0.5f;
};
struct SColorFilterParam {
    bool isEnable = false;
    Color contrast{0, 0, 0, 1}, gradient, brightness{0, 0, 0, 1};
    float saturation = 1;
};
struct SMotionBlurFilterParam {
    bool isEnable = false;
    float blur = 0.2f;
    std::int32_t delay = 3; // 1 to 3 frames
};

/// Blurs away from a point.
class RadialFilter : public ShaderFilter, public SRadialFilterParam {
public:
    enum class Quality { FULL, HALF, NOISE }; // the last one hides its steps under grain

    Quality _quality = Quality::NOISE;
    FIELDS(blurPower, blurCenterX, blurCenterY, _quality)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;
};

/// Blurs the whole picture, the more often the softer.
class FinalGauss : public ShaderFilter {
public:
    std::int32_t iterations = 4;
    float grayRate = 0; // the part of the colours that is gone
    FIELDS(iterations, grayRate)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;

private:
    BlurredPicture soft;
};

/// Contrast, tint, brightness and saturation. All shaders can read the values.
class RenderColorFilter : public ShaderFilter, public SColorFilterParam {
public:
    FIELDS(contrast, gradient, brightness, saturation)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;
};

/// A colour over the whole picture.
class ColorFilter : public OverlayFilter {
public:
    BlendMode _mode = BlendMode::NORMAL;
    Color _color{1, 1, 1, 0.5f};
    FIELDS(_mode, _color)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;
};

/// Colours that run into each other, round a point or along a line.
class ColorFadeGradationFilter : public OverlayFilter, public SGradientFilterParam {
public:
    FIELDS(gradient, blendMode, calcMode, start, end, centerX, centerY, fade, rotation)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;

private:
    GradientTexture colors;
};

/// Light that spreads from something in the picture.
class SpreadingFilter : public OverlayFilter {
public:
    std::int32_t _startDiv = 2; // the first blur has the picture's size divided by this; each further one half of that
    std::int32_t _gaussNum = 3; // 1 to 3 blurs
    FIELDS(_startDiv, _gaussNum)

protected:
    struct Light {
        const char* source; // a keyword of the shader: what shines
        float threshold = 0, gain = 1;
        bool isSoft = false;         // the brighter a place is, the less light it takes
        bool isBehindBodies = false; // as flames
    };
    void Spread(Renderer& renderer, const Light& light, const RenderTarget& target);

private:
    struct Level {
        std::shared_ptr<RenderTarget> between, blurred;
    };
    std::shared_ptr<RenderTarget> shining;
    std::array<Level, 3> levels;
};

/// From all that is brighter than its threshold.
class BloomFilter : public SpreadingFilter {
public:
    float _threshold = 0.8f, _gain = 1;
    FIELDS_OF(SpreadingFilter, _threshold, _gain)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;
};

/// Blades, lights and magic shine, white clothes don't.
class MRTRenderGlare : public SpreadingFilter, public SGlareFilterParam {
public:
    FIELDS(intensity, radius, threshold)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;
};

/// A flickering light behind the characters whose material asks for it.
class MRTRenderAura : public SpreadingFilter, public SAuraFilterParam {
public:
    Color color{1, 0.82f, 0.35f, 1};
    FIELDS(radius, luminance, intensity, scale, offset, blur, timeScale, color)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;
};

/// A soft glow over all that is bright.
class DiffusionFilter : public SpreadingFilter {
public:
    Gradient _level{{{0.5f, {0, 0, 0, 1}}, {1, {1, 1, 1, 1}}}}; // how much of it glows, by how bright it is
    float _blendRate = 1;
    FIELDS_OF(SpreadingFilter, _level, _blendRate)

    DiffusionFilter() {
        _startDiv = 8; // nobody sees its edges
        _gaussNum = 1;
    }

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;

private:
    GradientTexture levelTexture;
};

/// What moves leaves a trace. It can come some frames late.
class MotionBlurFilter : public ShaderFilter, public SMotionBlurFilterParam {
public:
    FIELDS(blur, delay)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;
    void OnDisable() override { Forget(); }

private:
    void Forget();

    std::array<std::shared_ptr<RenderTarget>, 3> accumulated;
    std::int32_t step = 0, last = 0; // of them
};
