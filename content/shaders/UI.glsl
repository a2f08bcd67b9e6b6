// Flat pictures, tinted by the colours of their corners.

uniform vec4 _ScreenSize; // width, height

#pass
#blend srcAlpha oneMinusSrcAlpha
#ifdef VERTEX
#include "FlatPicture"
#else
uniform sampler2D _MainTex;
in vec2 pictureUv;
in vec4 tint;
out vec4 result;

void main() {
    result = texture(_MainTex, pictureUv) * tint;
}
#endif
