#pragma once

#include "engine/text/TextLayout.hpp"
#include "engine/ui/Graphic.hpp"
#include "engine/ui/TextAnchor.hpp"

#include <optional>
#include <string>

/// Text in a rectangle. Its measures are right as soon as a field is set.
class Text : public Graphic, public LayoutSource {
public:
    std::string text;
    float fontSize = 40;
    float lineSpacing = 1;
    TextAnchor alignment = TextAnchor::UpperLeft;
    bool wraps = true;
    bool richText = true;
    bool isBold = false, isItalic = false;
    bool bestFit = false; // takes the largest size up to fontSize at which the text fits
    float minFontSize = 10;
    FontScript script = FontScript::Japanese;
    FIELDS_OF(Graphic, text, fontSize, lineSpacing, alignment, wraps, richText, isBold, isItalic, bestFit, minFontSize,
              script)

    void MadeUp();
    LayoutSize WantedSize(Axis axis) const override;

    /// As it is shown in the object's present size.
    const TextLayout& Layout() const;

protected:
    void FillMesh(Mesh& mesh) const override;

private:
    /// All that a layout depends on.
    struct Key {
        std::string text;
        std::array<float, 4> sizes;
        Vector2 room;
        TextAnchor alignment;
        std::array<bool, 5> switches;
        FontScript script;

        friend bool operator==(const Key&, const Key&) = default;
    };
    struct Cached {
        Key key;
        TextLayout layout;
    };

    const TextLayout& LayoutIn(Vector2 room, std::optional<Cached>& cache) const;
    TextLayout MakeLayout(float size, float width) const;
    float FittingSize(Vector2 room) const;

    mutable std::optional<Cached> shown, unwrapped;
};
