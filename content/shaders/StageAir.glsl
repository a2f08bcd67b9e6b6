// Clouds and steam around a battle. A corner's uv says how fast it goes round; its normal, where steam gets until the
// next puff takes its place, and the last two of its skin how dense it is at the start and at the end of that way.

uniform vec4 _View[4], _Bones[3], _Sway, _forHDR, _OverrideColor;
uniform float _ElapsedTime;

#pass
#blend srcAlpha oneMinusSrcAlpha
#ifdef VERTEX
#include "Space"
out vec4 tint;

void main() {
    float part = fract(_ElapsedTime * 0.2), turn = _ElapsedTime * uv.x * 0.05;
    vec3 at = position + normal * part;
    at.xz = vec2(at.x * cos(turn) - at.z * sin(turn), at.x * sin(turn) + at.z * cos(turn));
    tint = vec4(color.rgb * _forHDR.rgb * 2.0 * _OverrideColor.rgb, color.a * mix(float(skin.z), float(skin.w), part) / 255.0);
    gl_Position = ToScreen(ToWorld(vec4(at, 1.0)));
}
#else
in vec4 tint;
out vec4 result;

void main() {
    result = tint;
}
#endif
