// What shines in the picture, at a quarter of its size; its blur in one direction; both together. The alpha of the
// picture says what glows (1) and which bodies have an aura (about a half).

uniform vec4 _ScreenSize;
uniform vec4 _Offsets; // one pixel of the picture that is read
uniform float _threshold, _gain, _blendRate, _TimeScale, _Time;
uniform vec4 _auraColor;

#pass
#ifdef VERTEX
#include "FlatPicture"
#else
uniform sampler2D _MainTex;
in vec2 pictureUv;
in vec4 tint;
out vec4 result;

vec3 Shine(vec2 uv) {
    vec4 seen = texture(_MainTex, uv);
#ifdef AURA
    return _auraColor.rgb * smoothstep(0.2, 0.4, seen.a) * (1.0 - smoothstep(0.6, 0.8, seen.a));
#elif defined(BRIGHT)
    return max(seen.rgb - _threshold, 0.0);
#else
    return max(seen.rgb - _threshold * 0.5, 0.0) * smoothstep(0.7, 0.95, seen.a);
#endif
}

void main() {
    result = vec4((Shine(pictureUv + _Offsets.xy) + Shine(pictureUv - _Offsets.xy)
                 + Shine(pictureUv + _Offsets.xy * vec2(1, -1)) + Shine(pictureUv - _Offsets.xy * vec2(1, -1))) * 0.25, 1);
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
    result = texture(_MainTex, pictureUv) * 0.227
           + (texture(_MainTex, pictureUv + _Offsets.xy * 1.385) + texture(_MainTex, pictureUv - _Offsets.xy * 1.385)) * 0.316
           + (texture(_MainTex, pictureUv + _Offsets.xy * 3.231) + texture(_MainTex, pictureUv - _Offsets.xy * 3.231)) * 0.0705;
}
#endif

#pass
#ifdef VERTEX
#include "FlatPicture"
#else
uniform sampler2D _MainTex, _glareTex0, _glareTex1, _glareTex2;
in vec2 pictureUv;
in vec4 tint;
out vec4 result;

void main() {
    vec4 seen = texture(_MainTex, pictureUv);
    vec2 uv = pictureUv;
#ifdef AURA
    // It flickers upwards, behind the body.
    float flame = sin(pictureUv.x * 70.0 + _Time * _TimeScale * 9.0) * sin(pictureUv.y * 34.0 - _Time * _TimeScale * 24.0);
    uv.y -= 0.012 + 0.008 * flame;
    uv.x += 0.004 * flame;
#endif
    vec3 glow = texture(_glareTex0, uv).rgb;
#ifdef TWO
    glow += texture(_glareTex1, uv).rgb;
#endif
#ifdef THREE
    glow += texture(_glareTex1, uv).rgb + texture(_glareTex2, uv).rgb;
#endif
#ifdef AURA
    glow *= 1.0 - smoothstep(0.2, 0.4, seen.a);
#endif
#ifdef SOFT
    vec3 soft = 1.0 - (1.0 - seen.rgb) * (1.0 - glow * _gain);
    result = vec4(mix(seen.rgb, soft, _blendRate), seen.a);
#else
    result = vec4(seen.rgb + glow * _gain, seen.a);
#endif
}
#endif
