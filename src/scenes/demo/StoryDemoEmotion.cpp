#include "scenes/demo/StoryDemoEmotion.hpp"

#include "engine/Application.hpp"
#include "engine/animation/Tweens.hpp"

Routine StoryDemoEmotion::Play() {
    GetTransform().localScale = {0.2f, 0.2f, 1};
    Tween grow = ScaleTo(GetTransform(), {1, 1, 1}, 0.3f);
    grow.ease = Ease::OutBack;
    co_yield Application::Current().GetTweens().Start(grow);
}
