// A picture that is as opaque as its mask.

uniform vec4 _ScreenSize; // width, height

#pass
#blend srcAlpha oneMinusSrcAlpha
#include "FlatPicture"
#ifndef VERTEX
uniform sampler2D _MaskTex;
uniform vec4 _MaskTex_ST; // scale, offset

void main() {
    result = texture(_MainTex, pictureUv) * tint;
    result.a *= texture(_MaskTex, pictureUv * _MaskTex_ST.xy + _MaskTex_ST.zw).a;
}
#endif
