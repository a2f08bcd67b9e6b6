// What stands around a battle: lit at its corners, and the farther away, the more it fades into the air. The alpha of a
// corner's colour says what light does to it, as for characters.

uniform vec4 _View[4], _Bones[3], _Sway, _Eye, _LightVector, _Haze, _forHDR, _OverrideColor;
uniform float _ElapsedTime; // in which clouds drift: their sway says how fast

#pass
#cull back
#ifdef VERTEX
#include "Space"
out vec4 tint;

void main() {
    float turn = _ElapsedTime * sway;
    vec3 drifted = vec3(position.x * cos(turn) - position.z * sin(turn), position.y, position.x * sin(turn) + position.z * cos(turn));
    vec3 place = ToWorld(vec4(drifted, 1.0));
    float light = 0.62 + 0.38 * clamp(dot(Turned(normal), _LightVector.xyz) * 0.7 + 0.5, 0.0, 1.0);
    float haze = clamp((length(place - _Eye.xyz) - 14.0) / 70.0, 0.0, 0.85);
    float shaded = step(0.6, color.a);
    vec3 seen = mix(color.rgb, mix(color.rgb * light, _Haze.rgb, haze), shaded);
    tint = vec4(seen * _forHDR.rgb * 2.0 * _OverrideColor.rgb, step(0.1, color.a) - shaded);
    gl_Position = ToScreen(place);
}
#else
in vec4 tint;
out vec4 result;

void main() {
    result = tint;
}
#endif
