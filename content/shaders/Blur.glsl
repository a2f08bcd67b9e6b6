// First the picture at a quarter of its size, with less of its colours; then its blur in one direction.

uniform vec4 _ScreenSize; // width, height
uniform vec4 _Offsets;    // one pixel of the picture that is read, in the direction of the blur
uniform float _GrayRate;

#pass
#include "FlatPicture"
#ifndef VERTEX
void main() {
    vec4 sum = texture(_MainTex, pictureUv + _Offsets.xy) + texture(_MainTex, pictureUv - _Offsets.xy)
             + texture(_MainTex, pictureUv + _Offsets.xy * vec2(1, -1)) + texture(_MainTex, pictureUv - _Offsets.xy * vec2(1, -1));
    vec3 color = sum.rgb * 0.25;
    result = vec4(mix(color, vec3(dot(color, vec3(0.299, 0.587, 0.114))), _GrayRate), 1);
}
#endif

#pass
#include "FlatPicture"
#ifndef VERTEX
#include "GaussianBlur"
#endif
