#include "engine/scenario/AdvGraphicObject.hpp"

#include "engine/Application.hpp"
#include "engine/animation/Tweens.hpp"
#include "engine/core/Objects.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/Image.hpp"

void AdvGraphicObject::ChangeResource(const AdvGraphic& graphic) {
    resource = graphic;
    if (auto* const image = GetGameObject().Get<Image>(); image && !graphic.id.empty())
        image->sprite = graphic.id;
}

void AdvGraphicObject::OnEffectColorsChange(Color value) {
    if (auto* const group = GetGameObject().Get<CanvasGroup>())
        group->alpha = value.a; // of many things together
    else if (auto* const graphic = GetGameObject().Get<Graphic>())
        graphic->color = value;
}

void AdvGraphicObject::Fade(float target, float seconds, float delay, Callback then) {
    Tweens& tweens = Application::Current().GetTweens();
    tweens.StopAll(*this, "fade");
    const auto apply = [this, from = presence, target](float progress) {
        presence = from + (target - from) * progress;
        ShowColors();
    };
    if (seconds > 0 || delay > 0) {
        tweens.Start({.owner = this,
                      .apply = apply,
                      .duration = seconds,
                      .delay = delay,
                      .ease = Ease::Linear,
                      .name = "fade",
                      .onComplete = std::move(then)});
        return;
    }
    apply(1);
    then();
}

void AdvGraphicObject::FadeIn(float seconds) {
    presence = 0;
    ShowColors();
    Fade(1, seconds, 0, {});
}

void AdvGraphicObject::FadeOut(float seconds, float delay) {
    isLeaving = true;
    Fade(0, seconds, delay, Bound(this, [this] { Application::Current().GetObjects().Destroy(GetGameObject()); }));
}

void AdvGraphicObject::ChangeColor(Color value, float seconds) {
    Tweens& tweens = Application::Current().GetTweens();
    tweens.StopAll(*this, "color");
    const auto apply = [this, from = color, value](float progress) {
        color = Mix(from, value, progress);
        ShowColors();
    };
    if (seconds > 0 && !(color == value))
        tweens.Start({.owner = this, .apply = apply, .duration = seconds, .ease = Ease::Linear, .name = "color"});
    else
        apply(1);
}

const std::string& AdvGraphicObject::LayerName() const {
    return GetGameObject().Parent()->Name();
}
