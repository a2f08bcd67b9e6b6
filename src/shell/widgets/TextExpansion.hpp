#pragma once

#include "engine/ui/Text.hpp"
#include "shell/widgets/TextExpansionOption.hpp"

/// A text in the language shown: scene files write the id of a text in its place.
class TextExpansion : public Text {
public:
    bool isUseLocalizeFontLineSpacing = true;
    bool isSqueezed = false; // one line, narrowed to the object's width; an option may give it another limit
    float squeeze = 1;       // what it is narrowed by now; a copy begins with that of its original
    FIELDS_OF(Text, isUseLocalizeFontLineSpacing, isSqueezed, squeeze)

    void Awake() override;
    void LateUpdate() override;

    /// Takes the font of the language shown, or that of the system, and shows the text anew.
    void UpdateFont(bool isForce = false);
    /// Shows the text of this id from now on.
    void UpdateLocalize(const std::string& id);
    void UpdateDefaultLocalize();

    /// In place of any id.
    void SetText(std::string value);
    void AutomaticScaleAdjustment();

    /// Logs a text that is higher than its field, for whoever designs a screen.
    void TextSizeCheck() const;

private:
    TextExpansionOption* Option() const;
    /// Of what is drawn; none when 0.
    float WidthLimit() const;
    void TurnPivotToWords();

    Vector3 defaultObjectScale{1, 1, 1};
    std::string adjustedText;
    float adjustedLimit = 0;
};
