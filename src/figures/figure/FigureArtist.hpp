#pragma once

#include "figures/Weapon.hpp"
#include "figures/figure/FigureSketch.hpp"

/// Draws one character, piece by piece.
class FigureArtist {
public:
    explicit FigureArtist(const Look& look)
        : look(look), weapon(Weapon::Named(look.weapon)), build(look), hair(look.hair), skin(SkinTone(look.skin)) {}

    void DrawHead(std::vector<FigurePiece>& pieces, bool isFlat = false);
    void DrawHair(std::vector<FigurePiece>& pieces);
    void DrawBody(std::vector<FigurePiece>& pieces);
    /// What lies before the head.
    void DrawFront(std::vector<FigurePiece>& pieces);

private:
    static constexpr float MIDDLE = FigureBuild::MIDDLE, EYE = FigureBuild::EYE;

    struct Hand {
        float side; // -1 left, 1 right on the picture
        Vector2 elbow, wrist, fist;
    };

    static Tone SkinTone(Color color);
    static Vector2 At(float x, float y) { return {MIDDLE + x, y}; }
    /// From the right half, which runs down from the middle to the middle.
    static Path Both(const std::vector<Knot>& right);
    static Path Knots(std::vector<Knot> knots, bool isOpen = false);

    Sketch DrawEar(float side) const;
    Sketch DrawFace(bool isFlat) const;
    Sketch DrawIris(float side) const;
    Sketch DrawLash(float side) const;
    Sketch DrawBrow(float side) const;
    Sketch DrawMouth() const;
    Sketch DrawTeeth() const;
    Sketch DrawBeard() const;
    Path Opening(float side) const;

    Sketch DrawBackHair() const;
    Path FringeOutline() const;
    Sketch DrawFringe() const;
    Sketch DrawSideHair(float side) const;
    Path Lock(Vector2 root, Vector2 pullRoot, Vector2 pullTip, Vector2 tip, float halfWidth) const;
    Color HairLight() const;
    Color Strand() const;

    Sketch DrawCape() const;
    Sketch DrawLegs() const;
    Sketch DrawTrunk() const;
    Sketch DrawCollar() const;
    Sketch DrawFreeArm(float side, bool isDown) const;
    void DrawSleeve(Sketch& arm, float side, Vector2 elbow, Vector2 wrist) const;
    void DrawCuff(Sketch& arm, Vector2 elbow, Vector2 wrist) const;
    void DrawFist(Sketch& arm, const Hand& hand, Vector2 along) const;
    Sketch DrawNearArm() const;
    Sketch DrawExtra() const;
    void DrawSkirt(Sketch& sketch, float from, float to, float low, Color color, bool hasBorder) const;
    void DrawPauldron(Sketch& sketch, float side) const;
    float Waist() const { return 98 * look.Girth(); }
    float Shoulder() const { return 160 * (0.55f + 0.45f * look.wide); }

    const Look& look;
    const Weapon& weapon;
    const FigureBuild build;
    const Tone hair, skin;
};
