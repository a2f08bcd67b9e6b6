// The new picture, laid over what was seen before.

uniform vec4 _ScreenSize;
uniform float _BlurAmount;

#pass
#blend srcAlpha oneMinusSrcAlpha
#include "FlatPicture"
#ifndef VERTEX
void main() {
    result = vec4(Pixel(pictureUv).rgb, 1.0 - _BlurAmount);
}
#endif
