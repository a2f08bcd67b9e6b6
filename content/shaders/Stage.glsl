// What stands around a battle. Light, shade and haze were computed as it was made; here wind moves it. The alpha of a
// corner's colour says whether it glows. Its uv says how far the wind bends it and how fast it turns around a hub, which
// lies normal.xy away in a plane turned by normal.z.

uniform vec4 _View[4], _Bones[3], _Sway, _forHDR, _OverrideColor;
uniform float _ElapsedTime;

#pass
#cull back
#ifdef VERTEX
#include "Space"
out vec4 tint;

void main() {
    float turn = _ElapsedTime * uv.y * 4.0;
    vec2 arm = normal.xy, moved = vec2(arm.x * cos(turn) - arm.y * sin(turn), arm.x * sin(turn) + arm.y * cos(turn)) - arm;
    vec3 at = position + vec3(moved.x * cos(normal.z), moved.y, moved.x * sin(normal.z));
    at.x += sin(_ElapsedTime * 1.8 + at.x * 0.7 + at.z * 0.5) * uv.x * 0.5;
    tint = vec4(color.rgb * _forHDR.rgb * 2.0 * _OverrideColor.rgb, step(0.1, color.a));
    gl_Position = ToScreen(ToWorld(vec4(at, 1.0)));
}
#else
in vec4 tint;
out vec4 result;

void main() {
    result = tint;
}
#endif
