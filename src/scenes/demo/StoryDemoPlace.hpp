#pragma once

#include "engine/scenario/AdvGraphicObject.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// The banner with the name of the place. It goes away by itself.
class StoryDemoPlace : public AdvGraphicObject {
public:
    Ref<TextExpansion> placeText;
    FIELDS(placeText)

    void Show(const std::string& text);
    void Hide() { FadeOut(FADE); }

private:
    Routine GoAway();

    static constexpr float FADE = 0.5f, SHOWN = 3;
};
