#pragma once

#include "figures/Look.hpp"

// What face and hair must know alike.
constexpr float POINT = 0.00096f;              // of the drawn figure
constexpr float MIDDLE = 562, RISE = 0.166f;   // of the face: on the drawing, and above the node of the head
constexpr float CROWN = 318, HAIR_WIDTH = 180; // what hair covers
constexpr float HAIR_FRONT = 176, HAIR_BACK = 194;

/// Cut above the ears and at the nape.
inline bool IsCropped(const Look& look) {
    return look.hairStyle == "short" || look.hairStyle == "spiky" || look.hairStyle == "crest";
}

/// All others wear their hair over them, and some have those of an animal instead.
inline bool ShowsEars(const Look& look) {
    return IsCropped(look) && look.extra != "ears";
}
