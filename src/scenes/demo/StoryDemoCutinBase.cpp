#include "scenes/demo/StoryDemoCutinBase.hpp"

#include "engine/Application.hpp"
#include "engine/scenario/AdvRow.hpp"
#include "engine/text/Ascii.hpp"
#include "engine/text/ParseNumber.hpp"
#include "engine/text/RichText.hpp"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {

/// What of a part can be changed.
struct Property {
    Vector3 (*get)(const Transform&);
    void (*set)(Transform&, Vector3);
    Vector3 other; // what a parameter leaves out
};

const Property PLACE{[](const Transform& part) { return part.LocalPosition(); },
                     [](Transform& part, Vector3 value) { part.SetLocalPosition(value); },
                     {}};
const Property SCALE{[](const Transform& part) { return part.localScale; },
                     [](Transform& part, Vector3 value) { part.localScale = value; },
                     {1, 1, 1}};
const Property ANGLES{[](const Transform& part) {
                          const Vector3 angles = part.localRotation.Angles();
                          return Vector3{angles.x, angles.y, angles.z > 180 ? angles.z - 360 : angles.z};
                      },
                      [](Transform& part, Vector3 value) { part.localRotation = Quaternion::Euler(value); },
                      {}};
const Property SIZE{[](const Transform& part) { return Vector3(part.Size()); },
                    [](Transform& part, Vector3 value) { part.SetSize(value.Flat()); },
                    {}};

/// To the parameter, from there to the present value, or at once.
enum class Way { To, From, AtOnce };
const std::map<std::string, std::pair<const Property*, Way>> MOVEMENTS{
    {"MoveTo", {&PLACE, Way::To}},      {"MoveFrom", {&PLACE, Way::From}}, {"Position", {&PLACE, Way::AtOnce}},
    {"ScaleTo", {&SCALE, Way::To}},     {"Scale", {&SCALE, Way::AtOnce}},  {"RotateTo", {&ANGLES, Way::To}},
    {"Rotate", {&ANGLES, Way::AtOnce}}, {"SizeTo", {&SIZE, Way::To}},      {"Size", {&SIZE, Way::AtOnce}}};

}

void StoryDemoCutinBase::Awake() {
    backColor = backImage->color;
    for (const Ref<StoryDemoCutinImage>& image : cutinImages)
        image->GetGameObject().SetActive(false);
}

void StoryDemoCutinBase::SetMaskSize(Vector2 size) {
    maskTransform->SetSize(size);
    SetCellSize(size);
}

/// Its corner lies at that of the panel.
void StoryDemoCutinBase::SetCellSize(Vector2 size) {
    gridLayoutGroup->cellSize = size;
    gridLayoutGroup->GetTransform().anchoredPosition = Vector2{-0.5f * size.x, 0.5f * size.y};
    for (const Ref<StoryDemoCutinImage>& image : cutinImages) // at once, for who places pictures in them
        image->GetGameObject().GetTransform().SetSize(size);
}

void StoryDemoCutinBase::UpdateAnchors(bool isSpread) {
    std::vector<StoryDemoCutinImage*> seen;
    for (const Ref<StoryDemoCutinImage>& image : cutinImages)
        if (image->GetGameObject().Active())
            seen.push_back(image.Get());
    for (StoryDemoCutinImage* const image : seen)
        image->SetAnchorPosition(0.5f, !isSpread               ? 0.5f
                                       : image == seen.front() ? 1.0f
                                       : image == seen.back()  ? 0.0f
                                                               : 0.5f);
}

void StoryDemoCutinBase::Join2(Vector2 cellSize) {
    SetCellSize(cellSize);
    const Vector2 offset = (maskTransform->Size() - cellSize) * 0.5f;
    const Vector2 first = gridLayoutGroup->columns >= 2 ? Vector2{offset.x, 0} : Vector2{0, -offset.y};
    cutinImages.at(0)->CutinImage().GetTransform().SetLocalPosition(first);
    cutinImages.at(1)->CutinImage().GetTransform().SetLocalPosition(-first);
}

void StoryDemoCutinBase::ChangeColor(Color newEffect) {
    effect = newEffect;
    ShowColors();
}

void StoryDemoCutinBase::ShowColors() {
    const Color all = effect * color, around = all * Color{1, 1, 1, alpha};
    for (const Ref<StoryDemoCutinImage>& image : cutinImages)
        image->ChangeColor(all);
    backImage->color = backColor * around;
    frameImage->color = around;
}

StoryDemoCutinBase::Part StoryDemoCutinBase::Find(const std::string& name) const {
    if (name == "Mask")
        return {maskTransform.Get(), nullptr};
    if (name == "Bg")
        return {&backImage->GetTransform(), nullptr};
    const auto number = name.starts_with("Image") ? TryParseNumber<int>(name.substr(5)) : std::nullopt;
    if (number && *number >= 0 && std::size_t(*number) < cutinImages.size()) {
        StoryDemoCutinImage* const image = cutinImages[std::size_t(*number)].Get();
        return {&image->CutinImage().GetTransform(), image};
    }
    return {&gridLayoutGroup->GetTransform(), nullptr};
}

void StoryDemoCutinBase::PlayAnimation(const std::string& partName, const std::string& animation, float time,
                                       const std::string& param, Ease ease, TweenLoop loop) {
    GetGameObject().SetActive(animation != "Active" || ToLower(param) != "false");
    const Part part = Find(partName);
    const Tween tween{.owner = part.transform, .duration = time, .ease = ease, .loop = loop, .name = animation};
    if (animation == "Active" || Move(*part.transform, animation, param, tween) ||
        Fade(part, animation, param, tween) || Tint(part, animation, param, tween))
        return;
    const Vector3 strength = ParseVector(param);
    if (animation == "Punch")
        running.push_back(Application::Current().GetTweens().Start(PunchScale(*part.transform, strength, time)));
    else if (animation == "Shake")
        Shake(*part.transform, strength, tween);
    else
        throw std::runtime_error("no panel can play " + animation);
}

/// Less and less, and ends where it began, also when another shake takes over.
void StoryDemoCutinBase::Shake(Transform& part, Vector3 strength, Tween tween) {
    constexpr float ACROSS = 62, UP = 74; // speeds
    constexpr float UNTIMED = 0.5f;
    if (tween.duration == 0)
        tween.duration = UNTIMED;
    tween.apply = [this, &part, strength](float progress) {
        const float left = 1 - progress;
        const Vector3 now{strength.x * left * std::sin(ACROSS * progress), strength.y * left * std::sin(UP * progress),
                          0};
        part.anchoredPosition += now - std::exchange(shaken[&part], now);
    };
    Run(tween);
}

bool StoryDemoCutinBase::Move(Transform& part, const std::string& animation, const std::string& param, Tween tween) {
    const auto found = MOVEMENTS.find(animation);
    if (found == MOVEMENTS.end())
        return false;
    const auto [property, way] = found->second;
    Vector3 from = property->get(part), to = ParseVector(param, property->other);
    if (way == Way::From)
        std::swap(from, to);
    if (way == Way::AtOnce)
        tween.duration = 0;
    tween.apply = [&part, property, from, to](float progress) { property->set(part, from + (to - from) * progress); };
    Run(tween);
    return true;
}

/// Of a single picture or of all; at once only of a picture, the first one unless it is named.
bool StoryDemoCutinBase::Fade(const Part& part, const std::string& animation, const std::string& param, Tween tween) {
    const bool isIn = animation == "FadeIn", isOut = animation == "FadeOut", isAtOnce = animation == "Fade";
    if (!isIn && !isOut && !isAtOnce && animation != "FadeTo")
        return false;
    StoryDemoCutinImage* const image = isIn || isOut             ? nullptr
                                       : isAtOnce && !part.image ? cutinImages.at(0).Get()
                                                                 : part.image;
    const float from = isIn    ? 0.0f
                       : isOut ? 1.0f
                       : image ? image->Alpha()
                               : alpha,
                to = isIn    ? 1.0f
                     : isOut ? 0.0f
                             : ParseNumber<float>(param);
    if (isAtOnce)
        tween.duration = 0;
    tween.owner = image ? static_cast<Object*>(image) : this;
    tween.apply = [this, image, from, to](float progress) {
        const float now = from + (to - from) * progress;
        if (image)
            return image->ChangeAlpha(now);
        alpha = now;
        for (const Ref<StoryDemoCutinImage>& each : cutinImages)
            each->ChangeAlpha(now);
        ShowColors();
    };
    Run(tween);
    return true;
}

/// Of a single picture or of all.
bool StoryDemoCutinBase::Tint(const Part& part, const std::string& animation, const std::string& param, Tween tween) {
    if (animation != "Color" && animation != "ColorTo")
        return false;
    if (animation == "Color")
        tween.duration = 0;
    Color& tint = part.image ? part.image->masterColor : color;
    if (!part.image)
        tween.owner = this;
    tween.apply = [this, &tint, from = tint, to = ParseColor(param).value_or(tint)](float progress) {
        tint = Mix(from, to, progress);
        ShowColors();
    };
    Run(tween);
    return true;
}

/// In place of whatever does the same there.
void StoryDemoCutinBase::Run(Tween tween) {
    if (tween.duration <= 0)
        return tween.apply(1);
    Tweens& tweens = Application::Current().GetTweens();
    tweens.StopAll(*tween.owner, tween.name);
    const bool isCounted = tween.loop == TweenLoop::None;
    const TweenHandle started = tweens.Start(std::move(tween));
    if (isCounted)
        running.push_back(started);
}

bool StoryDemoCutinBase::IsAnimation() const {
    return std::ranges::any_of(running, &RunningTween::KeepWaiting);
}
