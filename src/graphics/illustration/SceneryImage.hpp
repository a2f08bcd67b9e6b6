#pragma once

#include "engine/ui/Graphic.hpp"
#include "graphics/illustration/Making.hpp"

#include <string>

class Texture;

/// What lies behind a character: "sky", "land" or "dial". It is painted on a worker.
class SceneryImage : public Graphic {
public:
    SceneryImage() { raycastTarget = false; }

    std::string character; // its asset name
    std::string picture;
    float spin = 0; // in whole turns, about the middle
    FIELDS_OF(Graphic, character, picture, spin)

    void Update() override;
    bool IsPainted() const { return painted != nullptr; }

protected:
    void FillMesh(Mesh& mesh) const override;

private:
    struct Painted {
        Rect place; // on the screen, from its middle
        std::shared_ptr<const Texture> texture;
    };

    std::string paintedName;
    Making<Painted> making;
    std::shared_ptr<const Painted> painted;
};

/// Petals and sparks in the wind. One round of `phase` brings each back to where it was.
class Petals : public Graphic {
public:
    Petals() { raycastTarget = false; }

    std::string character;
    float phase = 0;
    int count = 26;
    FIELDS_OF(Graphic, character, phase, count)

    void Start() override;

protected:
    void FillMesh(Mesh& mesh) const override;

private:
    std::shared_ptr<const Texture> texture;
};
