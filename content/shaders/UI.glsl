// Flat pictures, tinted by the colours of their corners.

uniform vec4 _ScreenSize; // width, height

#pass
#blend srcAlpha oneMinusSrcAlpha
#include "FlatPicture"
#ifndef VERTEX
void main() {
    result = texture(_MainTex, pictureUv, -0.5) * tint;
}
#endif

// What was drawn by itself first: its colours are multiplied by its alpha.
#pass
#blend one oneMinusSrcAlpha
#include "FlatPicture"
#ifndef VERTEX
void main() {
    result = Pixel(pictureUv) * tint.a;
}
#endif
