// The picture as it is, but without its alpha; smooth where it is scaled, and with less of its colours.

uniform vec4 _ScreenSize;
#ifdef GRAYED
uniform float _GrayRate;
#endif

#pass
#blend srcAlpha oneMinusSrcAlpha
#include "FlatPicture"
#ifndef VERTEX
void main() {
#ifdef SCALED
    vec3 color = texture(_MainTex, pictureUv).rgb;
#else
    vec3 color = Pixel(pictureUv).rgb;
#endif
#ifdef GRAYED
    color = mix(color, vec3(dot(color, vec3(0.299, 0.587, 0.114))), _GrayRate);
#endif
    result = vec4(color, tint.a);
}
#endif
