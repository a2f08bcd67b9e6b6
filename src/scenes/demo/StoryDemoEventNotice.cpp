#include "scenes/demo/StoryDemoEventNotice.hpp"

#include "engine/Application.hpp"
#include "engine/animation/Tweens.hpp"
#include "engine/core/FrameClock.hpp"

Routine StoryDemoEventNotice::Play(std::string text, Ref<AdvSounds> sounds, std::string label) {
    constexpr float IN = 0.4f, OUT = 0.3f, LONGEST = 8; // music would never end
    newEventText->SetText(text);
    GetTransform().localScale = {0.3f, 0.3f, 1};
    FadeIn(0.15f);
    Tween grow = ScaleTo(GetTransform(), {1, 1, 1}, IN);
    grow.ease = Ease::OutBack;
    co_yield Application::Current().GetTweens().Start(grow);
    sounds->Play(AdvSounds::VOICE, label);
    co_yield Seconds{loopTime};
    ChangeColor({1, 1, 1, 0}, OUT);
    co_yield Seconds{OUT};
    for (float rest = LONGEST; rest > 0 && sounds && sounds->IsPlaying(AdvSounds::VOICE, label);
         rest -= Clock().DeltaTime())
        co_yield NextFrame;
}
