#pragma once

#include "engine/ui/LineLayoutGroup.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A text in a column that opens when it is tapped, and then explains itself below.
class ScrollContent : public Component {
public:
    Ref<GameObject> mainImageObject, infoImageObject; // the second opens; it lies in the first
    Ref<TextExpansion> mainTextObject, infTextObject;
    Ref<VerticalLayoutGroup> layoutGroup; // of the first; its padding makes the room
    FIELDS(mainImageObject, infoImageObject, mainTextObject, infTextObject, layoutGroup)
    OPERATIONS(onClick)

    /// Before the first tap: closes it.
    void Initialize();
    void Setting(const std::string& mainText, const std::string& infoText);
    void onClick();
    bool IsOpen() const { return isOpen; }

private:
    Routine Open();
    Routine Close();
    /// Room for a part of the explanation, as it comes or goes.
    void MakeRoom(float part);

    bool isOpen = false;
    float defaultHeight = 0, bottomOffset = 0;
};

/// A number in a box.
class ParameterBox : public Component {
public:
    Ref<TextExpansion> numText;
    FIELDS(numText)

    void Setting(int num) { numText->SetText(std::to_string(num)); }
};
