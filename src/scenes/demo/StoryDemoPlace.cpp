#include "scenes/demo/StoryDemoPlace.hpp"

void StoryDemoPlace::Show(const std::string& text) {
    placeText->SetText(text);
    FadeIn(FADE);
    const auto goAway = [](Ref<StoryDemoPlace> place) -> Routine {
        co_yield Seconds{SHOWN};
        place->Hide();
    };
    StopAllCoroutines();
    StartCoroutine(goAway(this));
}
