// Flat pictures, tinted by the colours of their corners.

uniform vec4 _ScreenSize; // width, height

#pass
#blend srcAlpha oneMinusSrcAlpha
#include "FlatPicture"
#ifndef VERTEX
void main() {
    result = texture(_MainTex, pictureUv) * tint;
}
#endif
