#pragma once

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

/// Blurs away from a point.
class RadialFilter : public ShaderFilter {
public:
    enum class Quality { FULL, HALF };

    float _blurPower = 40;
    Vector2 _blurCenter{0.5f, 0.5f};
    Quality _quality = Quality::HALF;
    FIELDS(_blurPower, _blurCenter, _quality)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;
};

/// Blurs the whole picture, the more often the softer.
class FinalGauss : public ShaderFilter {
public:
    std::int32_t iterations = 4;
    FIELDS(iterations)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;
};

/// Contrast, tint, brightness and saturation. All shaders can read the values.
class RenderColorFilter : public ShaderFilter {
public:
    Color ContrastColor{0, 0, 0, 1}, GradientColor, BrightnessColor{0, 0, 0, 1};
    float Saturation = 1;
    FIELDS(ContrastColor, GradientColor, BrightnessColor, Saturation)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;
};

/// A colour over the whole picture.
class ColorFilter : public ShaderFilter {
public:
    BlendMode _mode = BlendMode::NORMAL;
    Color _color{1, 1, 1, 0.5f};
    FIELDS(_mode, _color)

    bool IsOverlay() const override { return true; }
    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;

protected:
    void DrawOver(Renderer& renderer, Material& shaded, const RenderTarget& target) const;
};

/// Colours that run into each other, round a point or along a line.
class ColorFadeGradationFilter : public ColorFilter {
public:
    enum class CalcMode { CIRCLE, LINEAR };
    enum class ColorMode { NORMAL, GRADATION };

    CalcMode _calcMode = CalcMode::CIRCLE;
    ColorMode _colorMode = ColorMode::NORMAL;
    Gradient _gradient;
    Vector2 _center{0.5f, 0.5f}, _dir{0, 1};
    float _start = 0, _end = 1;
    float _rotate = 0; // in degrees
    float _fade = 1;
    FIELDS_OF(ColorFilter, _calcMode, _colorMode, _gradient, _center, _dir, _start, _end, _rotate, _fade)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;

private:
    std::shared_ptr<Texture> gradientTexture;
};

/// Light that spreads from what glows, or from all that is brighter than its threshold.
class BloomFilter : public ShaderFilter {
public:
    float _threshold = 0.8f, _gain = 1;
    std::int32_t _startDiv = 2; // the first blur has the picture's size divided by this; each further one half of that
    std::int32_t _gaussNum = 3; // 1 to 3 blurs
    FIELDS(_threshold, _gain, _startDiv, _gaussNum)

    bool IsOverlay() const override { return true; }
    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;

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

/// Blades, lights and magic shine, white clothes don't.
class MRTRenderGlare : public BloomFilter {
public:
    float Intensity = 1, Radius = 8, Threshold = 0;
    FIELDS(Intensity, Radius, Threshold)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;
};

/// A flickering light behind the characters whose material asks for it.
class MRTRenderAura : public BloomFilter {
public:
    float Radius = 8, Luminance = 0.333f, Intensity = 1;
    Vector2 Scale{8, 2}, Offset{0.25f, 0};
    float Blur = 8, TimeScale = 0.5f;
    Color color{1, 0.82f, 0.35f, 1};
    FIELDS(Radius, Luminance, Intensity, Scale, Offset, Blur, TimeScale, color)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;
};

/// A soft glow over all that is bright.
class DiffusionFilter : public BloomFilter {
public:
    float _blendRate = 0.55f;
    FIELDS_OF(BloomFilter, _blendRate)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;
};

/// What moves leaves a trace. It can come some frames late.
class MotionBlurFilter : public ShaderFilter {
public:
    float BlurAmount = 0.2f;
    std::int32_t DelayCount = 3; // 1 to 3
    FIELDS(BlurAmount, DelayCount)

    void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) override;
    void OnDisable() override { Forget(); }

private:
    void Forget();

    std::array<std::shared_ptr<RenderTarget>, 3> accumulated;
    std::int32_t step = 0;
};
