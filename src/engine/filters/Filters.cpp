#include "engine/filters/Filters.hpp"

#include "engine/core/FrameClock.hpp"
#include "engine/loading/SceneFiller.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

void AddFilterTypes(TypeTable& types) {
    types.Add<BloomFilter, ColorFadeGradationFilter, ColorFilter, DiffusionFilter, FinalGauss, MotionBlurFilter,
              MRTRenderAura, MRTRenderGlare, RadialFilter, RenderColorFilter>();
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
    shaded.keywords.clear();
    if (_quality != Quality::FULL)
        shaded.keywords.insert(_quality == Quality::HALF ? "SAMPLING_HALF" : "SAMPLING_NOISE");
    shaded.values["_blurPower"] = {blurPower};
    shaded.values["_blurCenter"] = {blurCenterX, blurCenterY};
    renderer.Copy(*picture, target, shaded);
}

void FinalGauss::Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) {
    Material& shaded = Shaded(renderer, "Copy");
    shaded.keywords = {"SCALED", "GRAYED"};
    shaded.values["_GrayRate"] = {grayRate};
    renderer.Copy(iterations > 0 ? *soft.Draw(renderer, *picture, iterations, 0).Picture() : *picture, target, shaded);
}

void RenderColorFilter::Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) {
    renderer.globalValues["_ContrastColor"] = ToValue(contrast);
    renderer.globalValues["_GradientColor"] = ToValue(gradient);
    renderer.globalValues["_BrightnessColor"] = ToValue(brightness);
    renderer.globalValues["_Saturation"] = {saturation};
    renderer.Copy(*picture, target, Shaded(renderer, "Color"));
}

const std::shared_ptr<Texture>& GradientTexture::Draw(const Gradient& gradient) {
    constexpr int STEPS = 256;
    std::vector<std::uint8_t> pixels;
    for (int i = STEPS - 1; i >= 0; i--) {
        const Color color = gradient.Evaluate(float(i) / (STEPS - 1));
        for (const float part : {color.r, color.g, color.b, color.a})
            pixels.push_back(std::uint8_t(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)));
    }
    if (!texture)
        texture = std::make_shared<Texture>(STEPS, 1);
    texture->Change(0, 0, STEPS, 1, pixels.data());
    return texture;
}

// Overlays

void OverlayFilter::DrawOver(Renderer& renderer, Material& shaded, BlendMode blendMode, const RenderTarget& target) {
    struct Factors {
        float source, destination, operation;
    };
    // As Blending counts them
    constexpr std::array<Factors, 7> FACTORS{
        {{5, 10, 0}, {5, 1, 0}, {2, 0, 0}, {5, 1, 1}, {5, 1, 2}, {2, 1, 0}, {4, 1, 0}}};
    const auto mode = static_cast<std::size_t>(blendMode);
    const Factors& factors = FACTORS[mode < FACTORS.size() ? mode : 0];
    shaded.values["_SrcMode"] = {factors.source};
    shaded.values["_DstMode"] = {factors.destination};
    shaded.values["_BlendOp"] = {factors.operation};
    constexpr float SRC_ALPHA = 5;
    const float neutral = blendMode == BlendMode::MUL ? 1 : 0;
    shaded.values["_Neutral"] = {neutral, neutral, neutral, factors.source == SRC_ALPHA ? 0.0f : 1.0f};
    renderer.Copy(*target.Picture(), target, shaded); // which the shader doesn't read
}

void ColorFilter::Draw(Renderer& renderer, const Texture*, const RenderTarget& target) {
    Material& shaded = Shaded(renderer, "Overlay");
    shaded.values["_color"] = ToValue(_color);
    shaded.values["_fade"] = {1};
    DrawOver(renderer, shaded, _mode, target);
}

void ColorFadeGradationFilter::Draw(Renderer& renderer, const Texture*, const RenderTarget& target) {
    Material& shaded = Shaded(renderer, "Overlay");
    shaded.textures["_colorTex"].texture = colors.Draw(gradient);
    shaded.keywords = {"COLOR_TEX", calcMode == CalcMode::CIRCLE ? "CIRCLE" : "LINEAR"};
    const float angle = rotation * std::numbers::pi_v<float> / 180;
    shaded.values["_center"] = {centerX, centerY};
    shaded.values["_dir"] = {std::sin(angle), std::cos(angle)}; // upwards without a turn, which goes clockwise
    shaded.values["_start"] = {start};
    shaded.values["_end"] = {end};
    shaded.values["_fade"] = {fade};
    DrawOver(renderer, shaded, blendMode, target);
}

// What shines

void SpreadingFilter::Spread(Renderer& renderer, const Light& light, const RenderTarget& target) {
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
    Spread(renderer, {.source = "BRIGHT", .threshold = _threshold, .gain = _gain, .isSoft = true}, target);
}

void DiffusionFilter::Draw(Renderer& renderer, const Texture*, const RenderTarget& target) {
    Shaded(renderer, "Glow").textures["_levelTexture"].texture = levelTexture.Draw(_level);
    Spread(renderer, {.source = "LEVELS", .gain = _blendRate, .isSoft = true}, target);
}

void MRTRenderGlare::Draw(Renderer& renderer, const Texture*, const RenderTarget& target) {
    constexpr float USUAL_INTENSITY = 15; // what cameras have without an action
    _startDiv = 4;
    _gaussNum = radius > 4 ? 2 : 1;
    Spread(renderer, {.source = "GLARE", .threshold = threshold, .gain = intensity / USUAL_INTENSITY}, target);
}

void MRTRenderAura::Draw(Renderer& renderer, const Texture*, const RenderTarget& target) {
    _startDiv = 4;
    _gaussNum = radius > 4 ? 2 : 1;
    Material& shaded = Shaded(renderer, "Glow");
    shaded.values["_auraColor"] = ToValue(color);
    shaded.values["_Flames"] = {scale.x, scale.y, blur};
    shaded.values["_Drift"] = {offset.x * timeScale, offset.y * timeScale, timeScale};
    shaded.values["_Time"] = {float(std::fmod(Clock().Time(), 100.0))};
    Spread(renderer, {.source = "AURA", .gain = intensity * (0.6f + luminance), .isBehindBodies = true}, target);
}

// What was seen before

void MotionBlurFilter::Forget() {
    accumulated = {};
    step = 0;
}

void MotionBlurFilter::Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) {
    const Material copy{.shader = renderer.GetShader("Filters/Copy")};
    // What was kept for another delay is long past. A delay that can't be had blurs nothing.
    if (accumulated[0] && (accumulated[0]->Width() != picture->Width() ||
                           accumulated[0]->Height() != picture->Height() || delay != last + 1))
        Forget();
    last = std::clamp(delay, 1, std::int32_t(accumulated.size())) - 1;
    for (std::shared_ptr<RenderTarget>& kept : accumulated)
        if (!kept) {
            kept = std::make_shared<RenderTarget>(picture->Width(), picture->Height(), false);
            renderer.Copy(*picture, *kept, copy);
        }
    Material& shaded = Shaded(renderer, "MotionBlur");
    blur = std::clamp(blur, 0.0f, 0.95f);
    shaded.values["_BlurAmount"] = {blur};
    step = std::min(step, last);
    const Texture* input = picture;
    for (std::int32_t i = 0; i <= step; i++) {
        renderer.Copy(*input, *accumulated[std::size_t(i)], shaded);
        input = accumulated[std::size_t(i)]->Picture().get();
    }
    renderer.Copy(*input, target, copy);
    step++;
}
