#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/math/Vector.hpp"
#include "engine/ui/Text.hpp"

#include <string>
#include <vector>

enum class FontType { Default, System };

/// The kinds of text that screens have. Scene files carry the look; this says what it should be.
struct TextExpansionOptionData {
    enum class TextType { None, White, Black, Title, Button, Button2, Dialog, New, Tab, Gold };

    struct Param {
        TextType type = TextType::None;
        int fontSize = 18;
        TextAnchor alignment = TextAnchor::MiddleCenter;
        HorizontalOverflow horizontalOverflow = HorizontalOverflow::Wrap;
        VerticalOverflow verticalOverflow = VerticalOverflow::Truncate;
        Color textColor;
        bool isResize = false;
        int resizeMinSize = 10, resizeMaxSize = 40;
        bool isSurroundDrawOutline = false;
        Color surroundDrawOutlineColor;
        float surroundDrawOutlineDistance = 0, surroundDrawOutlineResolution = 0;
        bool isShadow = false;
        Color shadowColor;
        Vector2 shadowDistance;
        bool isGradationMesh = false;
        Color gradationTopRightColor, gradationTopLeftColor, gradationBottomRightColor, gradationBottomLeftColor;
        FIELDS(type, fontSize, alignment, horizontalOverflow, verticalOverflow, textColor, isResize, resizeMinSize,
               resizeMaxSize, isSurroundDrawOutline, surroundDrawOutlineColor, surroundDrawOutlineDistance,
               surroundDrawOutlineResolution, isShadow, shadowColor, shadowDistance, isGradationMesh,
               gradationTopRightColor, gradationTopLeftColor, gradationBottomRightColor, gradationBottomLeftColor)
    };

    std::vector<Param> optionParams;
    FIELDS(optionParams)
};

/// What a text of the client has beyond one of the toolkit.
class TextExpansionOption : public ToolkitComponent {
public:
    struct Localize {
        std::string stringId; // of the text to show
        FIELDS(stringId)

        void UpdateLocalize(const std::string& id) { stringId = id; }
    };
    struct Drawing {
        float limitDrawingAreaWidth = 0; // no limit when 0
        FIELDS(limitDrawingAreaWidth)
    };

    TextExpansionOptionData::TextType textType = TextExpansionOptionData::TextType::None;
    FontType fontType = FontType::Default;
    float lineSpacingAdjust = 0; // added to that of the language
    Localize localize;
    Drawing drawing;
    FIELDS(textType, fontType, lineSpacingAdjust, localize, drawing)

    void UpdateFontType(FontType type) { fontType = type; }
};
