#pragma once

#include "engine/scenario/AdvSettings.hpp"
#include "graphics/illustration/Figure.hpp"

/// A picture in a panel, or somebody's face. What is beyond its own rectangle is cut off.
class StoryDemoCutinImage : public Component {
public:
    Ref<Image> picture;
    Ref<Figure> person;
    FIELDS(picture, person)

    Color masterColor; // its own tint

    /// In its full size, and else as the last one. Somebody looks as in a painting of him.
    void Show(const AdvGraphic& graphic);
    void ShowPerson(const AdvGraphic& graphic, const AdvExpression& face, Figure* painted);

    /// Its tint, place and size, as the graphic says.
    void Arrange(const AdvGraphic& graphic);

    void ChangeColor(Color color) { CutinImage().color = color * masterColor * Color{1, 1, 1, alpha}; }
    void ChangeAlpha(float value) {
        alpha = value;
        CutinImage().color.a = masterColor.a * alpha;
    }
    float Alpha() const { return alpha; }
    /// Its edge lies on that of the rectangle: 0 is the left and lower one.
    void SetAnchorPosition(float horizontal, float vertical);

    /// The one that is seen.
    Image& CutinImage() const { return person->GetGameObject().Active() ? *person : *picture; }

private:
    void Take(bool isPerson);

    float alpha = 1;
};
