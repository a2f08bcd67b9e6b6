// A picture that comes into sight in the order of a rule picture: where that is clear first, where it is opaque last.

uniform vec4 _ScreenSize; // width, height

#pass
#blend srcAlpha oneMinusSrcAlpha
#include "FlatPicture"
#ifndef VERTEX
uniform sampler2D _RuleTex;
uniform vec4 _RuleTex_ST; // scale, offset
uniform float _Strength;

const float SOFTNESS = 0.1; // of the edge

void main() {
    float rule = texture(_RuleTex, pictureUv * _RuleTex_ST.xy + _RuleTex_ST.zw).a;
    result = texture(_MainTex, pictureUv) * tint;
    result.a *= clamp((_Strength * (1.0 + SOFTNESS) - rule) / SOFTNESS, 0.0, 1.0);
}
#endif
