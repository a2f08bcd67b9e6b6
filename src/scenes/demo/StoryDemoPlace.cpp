#include "scenes/demo/StoryDemoPlace.hpp"

void StoryDemoPlace::Show(const std::string& text) {
    placeText->SetText(text);
    FadeIn(FADE);
    StopAllCoroutines();
    StartCoroutine(GoAway());
}

Routine StoryDemoPlace::GoAway() {
    co_yield Seconds{SHOWN};
    Hide();
}
