// A picture without its colours.

uniform vec4 _ScreenSize; // width, height

#pass
#blend srcAlpha oneMinusSrcAlpha
#ifdef VERTEX
#include "FlatPicture"
#else
uniform sampler2D _MainTex;
in vec2 pictureUv;
in vec4 tint;
out vec4 result;

void main() {
    result = texture(_MainTex, pictureUv) * tint;
    result.rgb = vec3(dot(result.rgb, vec3(0.299, 0.587, 0.114)));
}
#endif
