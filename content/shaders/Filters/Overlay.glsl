// A colour, or colours that run into each other, laid over the picture.

uniform vec4 _ScreenSize;
uniform vec4 _Neutral; // the colour that changes nothing; its alpha is 1 where mixing leaves that of the colour out
uniform vec4 _color, _center, _dir; // the last two in parts of the picture
uniform float _start, _end, _fade;

#pass
#blend _SrcMode _DstMode _BlendOp
#include "FlatPicture"
#ifndef VERTEX
uniform sampler2D _colorTex;

void main() {
    vec4 color = _color;
#ifdef COLOR_TEX
    vec2 from = (pictureUv - _center.xy) * vec2(1.0, _ScreenSize.y / _ScreenSize.x);
#ifdef CIRCLE
    float way = length(from);
#else
    float way = dot(pictureUv - _center.xy, _dir.xy) + 0.5;
#endif
    float part = _end > _start ? clamp((way - _start) / (_end - _start), 0.0, 1.0) : 1.0;
    color = texture(_colorTex, vec2(1.0 - part, 0.5)); // it runs from its end to its start
#endif
    color.a *= _fade;
    result = vec4(mix(color.rgb, mix(_Neutral.rgb, color.rgb, color.a), _Neutral.a), color.a);
}
#endif
