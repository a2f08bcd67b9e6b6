#include "graphics/filters/Filters.hpp"

#include "engine/core/FrameClock.hpp"
#include "engine/drawing/Blur.hpp"
#include "engine/loading/SceneFiller.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

void AddFilterTypes(TypeTable& types) {
    types.Add<BloomFilter>("BloomFilter");
    types.Add<ColorFadeGradationFilter>("ColorFadeGradationFilter");
    types.Add<ColorFilter>("ColorFilter");
    types.Add<DiffusionFilter>("DiffusionFilter");
    types.Add<FinalGauss>("FinalGauss");
    types.Add<MotionBlurFilter>("MotionBlurFilter");
    types.Add<MRTRenderAura>("MRTRenderAura");
    types.Add<MRTRenderGlare>("MRTRenderGlare");
    types.Add<RadialFilter>("RadialFilter");
    types.Add<RenderColorFilter>("RenderColorFilter");
}

namespace {

ShaderValue ToValue(Color color) {
    return {color.r, color.g, color.b, color.a};
}

}

Material& ShaderFilter::Shaded(Renderer& renderer, const char* shader) {
    if (!material.shader)
        material.shader = renderer.GetShader(std::string("Filters/") + shader);
    return material;
}

void RadialFilter::Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) {
    Material& shaded = Shaded(renderer, "Radial");
    shaded.keywords = _quality == Quality::HALF ? std::set<std::string>{"SAMPLING_HALF"} : std::set<std::string>();
    shaded.values["_blurPower"] = {_blurPower};
    shaded.values["_blurCenter"] = {_blurCenter.x, _blurCenter.y};
    renderer.Copy(*picture, target, shaded);
}

void FinalGauss::Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) {
    Material& shaded = Shaded(renderer, "Copy");
    shaded.keywords = {"SCALED"};
    renderer.Copy(iterations > 0 ? *Blur(renderer, *picture, iterations)->Picture() : *picture, target, shaded);
}

void RenderColorFilter::Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) {
    renderer.globalValues["_ContrastColor"] = ToValue(ContrastColor);
    renderer.globalValues["_GradientColor"] = ToValue(GradientColor);
    renderer.globalValues["_BrightnessColor"] = ToValue(BrightnessColor);
    renderer.globalValues["_Saturation"] = {Saturation};
    renderer.Copy(*picture, target, Shaded(renderer, "Color"));
}

// Overlays

void ColorFilter::DrawOver(Renderer& renderer, Material& shaded, const RenderTarget& target) const {
    struct Factors {
        float source, destination, operation;
    };
    // As Blending counts them
    constexpr std::array<Factors, 7> FACTORS{
        {{5, 10, 0}, {5, 1, 0}, {2, 0, 0}, {5, 1, 1}, {5, 1, 2}, {2, 1, 0}, {4, 1, 0}}};
    const auto mode = static_cast<std::size_t>(_mode);
    const Factors& factors = FACTORS[mode < FACTORS.size() ? mode : 0];
    shaded.values["_SrcMode"] = {factors.source};
    shaded.values["_DstMode"] = {factors.destination};
    shaded.values["_BlendOp"] = {factors.operation};
    renderer.Copy(*target.Picture(), target, shaded); // which the shader doesn't read
}

void ColorFilter::Draw(Renderer& renderer, const Texture*, const RenderTarget& target) {
    Material& shaded = Shaded(renderer, "Overlay");
    shaded.values["_color"] = ToValue(_color);
    shaded.values["_fade"] = {1};
    DrawOver(renderer, shaded, target);
}

void ColorFadeGradationFilter::Draw(Renderer& renderer, const Texture*, const RenderTarget& target) {
    constexpr int STEPS = 256;
    Material& shaded = Shaded(renderer, "Overlay");
    shaded.keywords.clear();
    if (_colorMode == ColorMode::GRADATION) {
        std::vector<std::uint8_t> pixels;
        for (int i = STEPS - 1; i >= 0; i--) {
            const Color color = _gradient.Evaluate(float(i) / (STEPS - 1));
            for (const float part : {color.r, color.g, color.b, color.a})
                pixels.push_back(std::uint8_t(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)));
        }
        if (!gradientTexture)
            gradientTexture = std::make_shared<Texture>(STEPS, 1);
        gradientTexture->Change(0, 0, STEPS, 1, pixels.data());
        shaded.textures["_colorTex"].texture = gradientTexture;
        shaded.keywords = {"COLOR_TEX", _calcMode == CalcMode::CIRCLE ? "CIRCLE" : "LINEAR"};
    }
    const float angle = _rotate * std::numbers::pi_v<float> / 180;
    const float length = std::max(_dir.Length(), 1e-6f);
    const Vector2 way = _dir / length;
    shaded.values["_color"] = ToValue(_color);
    shaded.values["_center"] = {_center.x, _center.y};
    shaded.values["_dir"] = {way.x * std::cos(angle) - way.y * std::sin(angle),
                             way.x * std::sin(angle) + way.y * std::cos(angle)};
    shaded.values["_start"] = {_start};
    shaded.values["_end"] = {_end};
    shaded.values["_fade"] = {_fade};
    DrawOver(renderer, shaded, target);
}

// What shines

void BloomFilter::Spread(Renderer& renderer, const Light& light, const RenderTarget& target) {
    enum Pass : std::size_t { Shine, Blur, Flames, Lay };
    constexpr float ONE = 1, ONE_MINUS_DST_COLOR = 4; // as Blending counts them
    const Texture& picture = *target.Picture();
    const int divided = std::max(_startDiv, 1), count = std::clamp(_gaussNum, 1, int(levels.size()));
    Material& shaded = Shaded(renderer, "Glow");
    const auto copy = [&](const Texture& from, const RenderTarget& to, Pass pass, Vector2 way = {}) {
        shaded.values["_Offsets"] = {way.x / float(from.Width()), way.y / float(from.Height())};
        renderer.Copy(from, to, shaded, pass);
    };
    const auto lay = [&](const RenderTarget& from, const RenderTarget& to, float gain, float mode) {
        shaded.values["_gain"] = {gain};
        shaded.values["_SrcMode"] = {mode};
        copy(*from.Picture(), to, Lay);
    };
    const auto sized = [&](std::shared_ptr<RenderTarget>& kept, int part) -> const RenderTarget& {
        return Sized(kept, std::max(picture.Width() / part, 1), std::max(picture.Height() / part, 1));
    };
    shaded.keywords = {light.source};
    shaded.values["_threshold"] = {light.threshold};
    copy(picture, sized(shining, divided), Shine, {1, 1});
    const RenderTarget* read = shining.get();
    for (int i = 0; i < count; i++) {
        auto& [between, blurred] = levels[std::size_t(i)];
        copy(*read->Picture(), sized(between, divided << i), Blur, {0, 1});
        copy(*between->Picture(), sized(blurred, divided << i), Blur, {1, 0});
        read = blurred.get();
    }
    // The wide light joins the narrow one while both are small: each look at them costs time for every pixel.
    for (int i = count - 1; i > 0; i--)
        lay(*levels[std::size_t(i)].blurred, *levels[std::size_t(i) - 1].blurred, 1, ONE);
    const auto& [flames, blurred] = levels.front();
    if (light.isBehindBodies) {
        shaded.textures["_bodyTex"].texture = shining->Picture();
        copy(*blurred->Picture(), *flames, Flames);
    }
    lay(light.isBehindBodies ? *flames : *blurred, target, light.gain, light.isSoft ? ONE_MINUS_DST_COLOR : ONE);
}

void BloomFilter::Draw(Renderer& renderer, const Texture*, const RenderTarget& target) {
    Spread(renderer, {.source = "BRIGHT", .threshold = _threshold, .gain = _gain}, target);
}

void DiffusionFilter::Draw(Renderer& renderer, const Texture*, const RenderTarget& target) {
    Spread(renderer, {.source = "BRIGHT", .threshold = _threshold, .gain = _gain * _blendRate, .isSoft = true}, target);
}

void MRTRenderGlare::Draw(Renderer& renderer, const Texture*, const RenderTarget& target) {
    constexpr float USUAL_INTENSITY = 15; // what cameras have without an action
    _startDiv = 4;
    _gaussNum = Radius > 4 ? 2 : 1;
    Spread(renderer, {.source = "GLARE", .threshold = Threshold, .gain = Intensity / USUAL_INTENSITY}, target);
}

void MRTRenderAura::Draw(Renderer& renderer, const Texture*, const RenderTarget& target) {
    _startDiv = 4;
    _gaussNum = Radius > 4 ? 2 : 1;
    Material& shaded = Shaded(renderer, "Glow");
    shaded.values["_auraColor"] = ToValue(color);
    shaded.values["_TimeScale"] = {TimeScale};
    shaded.values["_Time"] = {float(std::fmod(Clock().Time(), 100.0))};
    Spread(renderer, {.source = "AURA", .gain = Intensity * (0.6f + Luminance), .isBehindBodies = true}, target);
}

// What was seen before

void MotionBlurFilter::Forget() {
    accumulated = {};
    step = 0;
}

void MotionBlurFilter::Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) {
    const Material copy{.shader = renderer.GetShader("Filters/Copy")};
    const std::int32_t last = std::clamp(DelayCount, 1, std::int32_t(accumulated.size())) - 1;
    if (accumulated[0] &&
        (accumulated[0]->Width() != picture->Width() || accumulated[0]->Height() != picture->Height()))
        Forget();
    for (std::shared_ptr<RenderTarget>& kept : accumulated)
        if (!kept) {
            kept = std::make_shared<RenderTarget>(picture->Width(), picture->Height(), false);
            renderer.Copy(*picture, *kept, copy);
        }
    Material& shaded = Shaded(renderer, "MotionBlur");
    BlurAmount = std::clamp(BlurAmount, 0.0f, 0.95f);
    shaded.values["_BlurAmount"] = {BlurAmount};
    step = std::min(step, last);
    const Texture* input = picture;
    for (std::int32_t i = 0; i <= step; i++) {
        renderer.Copy(*input, *accumulated[std::size_t(i)], shaded);
        input = accumulated[std::size_t(i)]->Picture().get();
    }
    renderer.Copy(*input, target, copy);
    step++;
}
