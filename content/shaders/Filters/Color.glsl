// Contrast, tint, brightness and saturation of the whole picture.

uniform vec4 _ScreenSize;
uniform vec4 _ContrastColor, _GradientColor, _BrightnessColor;
uniform float _Saturation;

#pass
#include "FlatPicture"
#ifndef VERTEX
void main() {
    vec4 seen = Pixel(pictureUv);
    vec3 color = mix(vec3(dot(seen.rgb, vec3(0.299, 0.587, 0.114))), seen.rgb, _Saturation);
    color = (color - 0.5) * (1.0 + _ContrastColor.rgb) + 0.5;
    result = vec4(color * _GradientColor.rgb + _BrightnessColor.rgb, seen.a);
}
#endif
