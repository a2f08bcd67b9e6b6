#include "scenes/demo/StoryDemoTitle.hpp"

Routine StoryDemoTitle::Play(std::string text, float wait) {
    constexpr float FADE = 0.5f, AFTER = 0.2f;
    textMessage->SetText(text);
    FadeIn(FADE);
    co_yield Seconds{FADE + wait};
    ChangeColor({1, 1, 1, 0}, FADE);
    co_yield Seconds{FADE + AFTER};
}
