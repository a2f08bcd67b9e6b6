// What shines in the picture, at a quarter of its size; its blur in one direction; the flames of an aura; and the light
// that is laid over the picture. The alpha of the picture says what glows (1) and which bodies have an aura (about a
// half).

uniform vec4 _ScreenSize;
uniform vec4 _Offsets; // one pixel of the picture that is read
uniform float _threshold, _gain, _Time;
uniform vec4 _Flames; // how many fit across and upwards, and how far they reach
uniform vec4 _Drift; // to the side, upwards, and their own way up
uniform vec4 _auraColor;

#pass
#include "FlatPicture"
#ifndef VERTEX
#ifdef LEVELS
uniform sampler2D _levelTexture; // from the brightest to the darkest
#endif

vec4 Shine(vec2 uv) {
    vec4 seen = texture(_MainTex, uv);
#ifdef AURA
    float body = smoothstep(0.2, 0.4, seen.a);
    return vec4(_auraColor.rgb * body * (1.0 - smoothstep(0.6, 0.8, seen.a)), body);
#elif defined(LEVELS)
    return vec4(seen.rgb * texture(_levelTexture, vec2(1.0 - dot(seen.rgb, vec3(0.299, 0.587, 0.114)), 0.5)).rgb, 1);
#elif defined(BRIGHT)
    return vec4(max(seen.rgb - _threshold, 0.0), 1);
#else
    return vec4(max(seen.rgb - _threshold * 0.5, 0.0) * smoothstep(0.7, 0.95, seen.a), 1);
#endif
}

void main() {
    result = (Shine(pictureUv + _Offsets.xy) + Shine(pictureUv - _Offsets.xy)
            + Shine(pictureUv + _Offsets.xy * vec2(1, -1)) + Shine(pictureUv - _Offsets.xy * vec2(1, -1))) * 0.25;
}
#endif

#pass
#include "FlatPicture"
#ifndef VERTEX
#include "GaussianBlur"
#endif

#pass
#include "FlatPicture"
#ifndef VERTEX
uniform sampler2D _bodyTex;

void main() {
    // It flickers upwards, behind the body.
    vec2 way = _Time * vec2(36.0 * _Drift.x, 24.0 * _Drift.z + 36.0 * _Drift.y);
    float flame = sin(pictureUv.x * _Flames.x * 8.75 + way.x) * sin(pictureUv.y * _Flames.y * 17.0 - way.y);
    vec2 from = pictureUv - vec2(-0.004 * flame, 0.012 + 0.008 * flame) * _Flames.z * 0.125;
    result = vec4(texture(_MainTex, from).rgb * (1.0 - texture(_bodyTex, pictureUv).a), 1);
}
#endif

#pass
#blend _SrcMode one
#include "FlatPicture"
#ifndef VERTEX
void main() {
    result = vec4(texture(_MainTex, pictureUv).rgb * _gain, 0);
}
#endif
