// A picture that is as opaque as its mask.

uniform vec4 _ScreenSize; // width, height

#pass
#blend srcAlpha oneMinusSrcAlpha
#ifdef VERTEX
#include "FlatPicture"
#else
uniform sampler2D _MainTex;
uniform sampler2D _MaskTex;
uniform vec4 _MaskTex_ST; // scale, offset
in vec2 pictureUv;
in vec4 tint;
out vec4 result;

void main() {
    result = texture(_MainTex, pictureUv) * tint;
    result.a *= texture(_MaskTex, pictureUv * _MaskTex_ST.xy + _MaskTex_ST.zw).a;
}
#endif
