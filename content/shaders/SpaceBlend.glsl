// Shadows, light and other thin things in space, laid over what stands behind them.

uniform vec4 _View[4], _Bones[3], _Sway, _Tint;

#pass
#blend srcAlpha _DstMode
#ifdef VERTEX
#include "Space"
out vec4 tint;

void main() {
    tint = color * _Tint;
    gl_Position = ToScreen(ToWorld(vec4(position, 1.0)));
}
#else
in vec4 tint;
out vec4 result;

void main() {
    result = tint;
}
#endif
