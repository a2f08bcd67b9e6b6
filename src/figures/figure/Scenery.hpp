#pragma once

#include "figures/Look.hpp"
#include "figures/drawing/Sketch.hpp"

/// What lies behind a character: sky and sun, hills with mills, and the great weather dial. All of it at the hour whose
/// light sets the character off best. On a picture of 1080 x 1920, and some way beyond its edges.
class Scenery {
public:
    explicit Scenery(const Look& look);

    Sketch Sky() const;
    Sketch Land() const;
    Sketch Dial() const;
    Color Light() const { return hour.sun; }

private:
    struct Hour {
        Color top, low, sun, cloud, hill;
    };
    static const Hour& BestFor(const Look& look);
    void DrawCloud(Sketch& sketch, Vector2 at, float size) const;
    void DrawMill(Sketch& sketch, Vector2 foot, float size, Color color, float turn) const;

    const Hour hour;
    const float seed;
};
