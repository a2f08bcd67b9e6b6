#include "engine/ui/Text.hpp"

#include "engine/core/GameObject.hpp"

#include <numeric>

/// Until a text is given, its field's name shows where it stands.
void Text::MadeUp() {
    const GameObject& object = GetGameObject();
    if (text.empty()) // a label shows what it is the label of
        text = object.Name() == "label" && object.Parent() ? object.Parent()->Name() : object.Name();
}

LayoutSize Text::WantedSize(Axis axis) const {
    if (axis == Axis::Horizontal)
        return {0, CurrentLayouts().unwrapped.Size().x, 0};
    return {0, LayoutIn(GetTransform().Size().x).Size().y, 0};
}

const TextLayout& Text::Layout() const {
    const Vector2 room = GetTransform().Size();
    if (!bestFit) {
        const TextLayout& whole = LayoutIn(room.x);
        if (verticalOverflow == VerticalOverflow::Overflow || whole.Size().y <= room.y + TextLayout::ROUNDING)
            return whole;
    }
    std::optional<Fitted>& fitted = CurrentLayouts().fitted;
    const auto madeFor = std::tuple(room, bestFit, minFontSize, maxFontSize, horizontalOverflow, verticalOverflow);
    if (!fitted || fitted->madeFor != madeFor) {
        fitted = {madeFor, bestFit ? MakeLayout(FittingSize(room), room.x) : LayoutIn(room.x)};
        if (verticalOverflow == VerticalOverflow::Truncate)
            fitted->layout.CutTo(room.y);
    }
    return fitted->layout;
}

Text::Layouts& Text::CurrentLayouts() const {
    const auto source = std::tie(text, fontSize, lineSpacing, alignment, richText, isBold, isItalic, script);
    if (!layouts || layouts->madeOf != source)
        layouts = {source, MakeLayout(fontSize, TextLayout::NO_LIMIT)};
    return *layouts;
}

const TextLayout& Text::LayoutIn(float width) const {
    Layouts& current = CurrentLayouts();
    const bool hasRoom = current.unwrapped.Size().x <= width + TextLayout::ROUNDING;
    if (hasRoom || horizontalOverflow == HorizontalOverflow::Overflow)
        return current.unwrapped;
    if (!current.wrapped || current.wrapped->width != width)
        current.wrapped = {width, MakeLayout(fontSize, width)};
    return current.wrapped->layout;
}

TextLayout Text::MakeLayout(float size, float width) const {
    const TextRun look{.text = richText ? "" : text, .size = size, .color = {}, .isBold = isBold, .isItalic = isItalic};
    std::vector<TextRun> runs = richText ? ParseRichText(text, look) : std::vector{look};
    const bool wraps = horizontalOverflow == HorizontalOverflow::Wrap;
    return TextLayout(Font::Of(script), std::move(runs), wraps ? width : TextLayout::NO_LIMIT, lineSpacing,
                      AlignmentAlong(alignment, Axis::Horizontal));
}

float Text::FittingSize(Vector2 room) const {
    const auto fits = [&](int size) {
        const TextLayout layout = MakeLayout(static_cast<float>(size), room.x);
        return !layout.BreaksWords() && layout.Size().x <= room.x + TextLayout::ROUNDING &&
               layout.Size().y <= room.y + TextLayout::ROUNDING;
    };
    int fitting = minFontSize, tooLarge = std::max(minFontSize, maxFontSize);
    if (fits(tooLarge))
        return static_cast<float>(tooLarge);
    while (fitting + 1 < tooLarge) {
        const int middle = std::midpoint(fitting, tooLarge);
        (fits(middle) ? fitting : tooLarge) = middle;
    }
    return static_cast<float>(fitting);
}
