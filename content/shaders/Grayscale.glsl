// A picture without its colours.

uniform vec4 _ScreenSize; // width, height

#pass
#blend srcAlpha oneMinusSrcAlpha
#include "FlatPicture"
#ifndef VERTEX
void main() {
    result = texture(_MainTex, pictureUv, -0.5) * tint;
    result.rgb = vec3(dot(result.rgb, vec3(0.299, 0.587, 0.114)));
}
#endif
