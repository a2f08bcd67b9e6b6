#include "engine/ui/Text.hpp"

#include "engine/core/GameObject.hpp"

#include <cmath>

/// Until a text is given, its field's name shows where it stands.
void Text::MadeUp() {
    if (text.empty())
        text = GetGameObject().Name();
}

LayoutSize Text::WantedSize(Axis axis) const {
    constexpr Vector2 UNLIMITED{TextLayout::NO_LIMIT, TextLayout::NO_LIMIT};
    if (axis == Axis::Horizontal)
        return {0, LayoutIn(UNLIMITED, unwrapped).Size().x, 0};
    return {0, LayoutIn({GetTransform().Size().x, TextLayout::NO_LIMIT}, shown).Size().y, 0};
}

const TextLayout& Text::Layout() const {
    const Vector2 size = GetTransform().Size();
    return LayoutIn({size.x, bestFit ? size.y : TextLayout::NO_LIMIT}, shown);
}

const TextLayout& Text::LayoutIn(Vector2 room, std::optional<Cached>& cache) const {
    const auto isCurrent = [&](const Key& key) {
        return key.text == text && key.sizes == std::array{fontSize, lineSpacing, minFontSize, 0.0f} &&
               key.room == room && key.alignment == alignment &&
               key.switches == std::array{wraps, richText, isBold, isItalic, bestFit} && key.script == script;
    };
    if (!cache || !isCurrent(cache->key)) {
        const float size = bestFit ? FittingSize(room) : fontSize;
        cache.emplace(Cached{{text,
                              {fontSize, lineSpacing, minFontSize, 0},
                              room,
                              alignment,
                              {wraps, richText, isBold, isItalic, bestFit},
                              script},
                             MakeLayout(size, room.x)});
    }
    return cache->layout;
}

TextLayout Text::MakeLayout(float size, float width) const {
    const TextRun base{.text = text, .size = size, .color = {}, .isBold = isBold, .isItalic = isItalic};
    std::vector<TextRun> runs = richText ? ParseRichText(text, base) : std::vector{base};
    return TextLayout(Font::Of(script), std::move(runs), wraps ? width : TextLayout::NO_LIMIT, lineSpacing,
                      AlignmentAlong(alignment, Axis::Horizontal));
}

float Text::FittingSize(Vector2 room) const {
    const auto fits = [&](float size) {
        const Vector2 taken = MakeLayout(size, room.x).Size();
        return taken.x <= room.x && taken.y <= room.y;
    };
    float low = minFontSize, high = fontSize;
    if (fits(high))
        return high;
    while (high - low > 1) { // whole sizes are fine enough
        const float middle = std::floor((low + high) / 2);
        (fits(middle) ? low : high) = middle;
    }
    return low;
}
