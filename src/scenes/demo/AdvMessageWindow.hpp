#pragma once

#include "scenes/demo/RunningText.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A window in which a scene speaks. There are several kinds, each with a template.
class AdvMessageWindow : public Component {
public:
    enum class Icon { None, Next, End };

    Ref<TextExpansion> text;
    Ref<RunningText> running; // on the text
    Maybe<GameObject> nameplate;
    Maybe<TextExpansion> nameText;
    Ref<Image> more;        // a tap goes on
    Ref<GameObject> lesson; // marks what the player is taught
    std::string nextIcon, endIcon;
    FIELDS(text, running, nameplate, nameText, more, lesson, nextIcon, endIcon)

    /// Without a speaker there is no name. Who stands on the right has it there.
    void Show(const std::string& name, const std::string& said, bool isOnTheRight);
    void SetTutorial(bool isTutorial) { lesson->SetActive(isTutorial); }
    void SetShownPart(float part) { running->part = part; }
    void SetIcon(Icon icon);
};
