#pragma once

#include "engine/text/TextLayout.hpp"
#include "engine/ui/Graphic.hpp"
#include "engine/ui/TextAnchor.hpp"

#include <optional>
#include <string>
#include <tuple>

/// What happens to a line that is longer than its rectangle, and to lines below it.
enum class HorizontalOverflow { Wrap, Overflow };
enum class VerticalOverflow { Truncate, Overflow };

/// Text in a rectangle. Its measures are right as soon as a field is set.
class Text : public Graphic, public LayoutSource {
public:
    std::string text;
    float fontSize = 40;
    float lineSpacing = 1;
    TextAnchor alignment = TextAnchor::UpperLeft;
    HorizontalOverflow horizontalOverflow = HorizontalOverflow::Wrap;
    VerticalOverflow verticalOverflow = VerticalOverflow::Overflow;
    bool richText = true;
    bool isBold = false, isItalic = false;
    bool bestFit = false; // shown in the largest size between the two that fits, whatever the fontSize
    int minFontSize = 10, maxFontSize = 40;
    FontScript script = FontScript::Japanese;
    FIELDS_OF(Graphic, text, fontSize, lineSpacing, alignment, horizontalOverflow, verticalOverflow, richText, isBold,
              isItalic, bestFit, minFontSize, maxFontSize, script)

    void MadeUp();

    /// The room for all of the text in its fontSize.
    LayoutSize WantedSize(Axis axis) const override;

    /// As it is shown in the object's present size.
    const TextLayout& Layout() const;

protected:
    void FillMesh(Mesh& mesh) const override;
    std::optional<Rect> OwnReach() const override;

private:
    /// The fields that every layout depends on.
    using Source = std::tuple<std::string, float, float, TextAnchor, bool, bool, bool, FontScript>;
    struct Fitted {
        std::tuple<Vector2, bool, int, int, HorizontalOverflow, VerticalOverflow> madeFor;
        TextLayout layout;
    };
    struct Wrapped {
        float width;
        TextLayout layout;
    };
    struct Layouts {
        Source madeOf;
        TextLayout unwrapped;
        std::optional<Wrapped> wrapped{};
        std::optional<Fitted> fitted{}; // when it is cut, or has a size of its own
    };

    /// Where it lies within its object, which may be smaller.
    Rect PlaceOf(const TextLayout& layout) const;
    Layouts& CurrentLayouts() const;
    const TextLayout& LayoutIn(float width) const;
    TextLayout MakeLayout(float size, float width) const;
    float FittingSize(Vector2 room) const;

    mutable std::optional<Layouts> layouts;
};
