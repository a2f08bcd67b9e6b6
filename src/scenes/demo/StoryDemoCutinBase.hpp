#pragma once

#include "engine/animation/Tweens.hpp"
#include "engine/ui/GridLayoutGroup.hpp"
#include "scenes/demo/StoryDemoCutinImage.hpp"

#include <map>

/// A framed panel over a told scene, with pictures in a grid. What moves is named: "Mask" is all of it, "Bg" lies
/// behind the pictures, "Image" holds them, and "Image1" is the second of them.
class StoryDemoCutinBase : public Component {
public:
    Ref<Transform> maskTransform;
    Ref<GridLayoutGroup> gridLayoutGroup;
    Ref<Image> backImage, frameImage;
    std::vector<Ref<StoryDemoCutinImage>> cutinImages;
    FIELDS(maskTransform, gridLayoutGroup, backImage, frameImage, cutinImages)

    void Awake() override;

    void SetColumnNum(int columns) { gridLayoutGroup->columns = columns; }
    /// Of the panel and of each picture in it.
    void SetMaskSize(Vector2 size);
    void SetCellSize(Vector2 size);
    /// The first picture at the top, the last one at the bottom; or all in the middle.
    void UpdateAnchors(bool isSpread);
    /// Pushes the first two apart, to the edges of the panel.
    void Join2(Vector2 cellSize);

    /// Tints all of it.
    void ChangeColor(Color newEffect);
    /// "MoveTo", "FadeIn" and others: docs/tales.md lists them. Throws for a name that there isn't.
    void PlayAnimation(const std::string& part, const std::string& animation, float time, const std::string& param,
                       Ease ease = Ease::Linear, TweenLoop loop = TweenLoop::None);
    /// One that goes round and round doesn't count.
    bool IsAnimation() const;

private:
    /// A picture's own part has that picture, too.
    struct Part {
        Transform* transform;
        StoryDemoCutinImage* image;
    };
    Part Find(const std::string& name) const;
    bool Move(Transform& part, const std::string& animation, const std::string& param, Tween tween);
    bool Fade(const Part& part, const std::string& animation, const std::string& param, Tween tween);
    bool Tint(const Part& part, const std::string& animation, const std::string& param, Tween tween);
    void Shake(Transform& part, Vector3 strength, Tween tween);
    void Run(Tween tween);
    void ShowColors();

    Color color, effect, backColor;
    float alpha = 1;
    std::vector<TweenHandle> running;
    std::map<const Transform*, Vector3> shaken; // how far a shake has moved each part
};
