// The new picture, laid over what was seen before.

uniform vec4 _ScreenSize;
uniform float _BlurAmount;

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
    result = vec4(texture(_MainTex, pictureUv).rgb, 1.0 - _BlurAmount);
}
#endif
