// First the picture at a quarter of its size, with less of its colours; then its blur in one direction.

uniform vec4 _ScreenSize; // width, height
uniform vec4 _Offsets;    // one pixel of the picture that is read, in the direction of the blur
uniform float _GrayRate;

#pass
#ifdef VERTEX
#include "FlatPicture"
#else
uniform sampler2D _MainTex;
in vec2 pictureUv;
in vec4 tint;
out vec4 result;

void main() {
    vec4 sum = texture(_MainTex, pictureUv + _Offsets.xy) + texture(_MainTex, pictureUv - _Offsets.xy)
             + texture(_MainTex, pictureUv + _Offsets.xy * vec2(1, -1)) + texture(_MainTex, pictureUv - _Offsets.xy * vec2(1, -1));
    vec3 color = sum.rgb * 0.25;
    result = vec4(mix(color, vec3(dot(color, vec3(0.299, 0.587, 0.114))), _GrayRate), 1);
}
#endif

#pass
#ifdef VERTEX
#include "FlatPicture"
#else
uniform sampler2D _MainTex;
in vec2 pictureUv;
in vec4 tint;
out vec4 result;

void main() {
    // Each look between two pixels counts for both.
    result = texture(_MainTex, pictureUv) * 0.227
           + (texture(_MainTex, pictureUv + _Offsets.xy * 1.385) + texture(_MainTex, pictureUv - _Offsets.xy * 1.385)) * 0.316
           + (texture(_MainTex, pictureUv + _Offsets.xy * 3.231) + texture(_MainTex, pictureUv - _Offsets.xy * 3.231)) * 0.0705;
}
#endif
