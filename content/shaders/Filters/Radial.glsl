// Blurs away from a point.

uniform vec4 _ScreenSize;
uniform vec4 _blurCenter;
uniform float _blurPower;

#pass
#include "FlatPicture"
#ifndef VERTEX
#ifdef SAMPLING_HALF
const int LOOKS = 4;
#else
const int LOOKS = 8;
#endif

void main() {
    vec2 way = (_blurCenter.xy - pictureUv) * _blurPower * 0.0016 / float(LOOKS);
    vec3 sum = vec3(0);
    for (int i = 0; i < LOOKS; i++)
        sum += Pixel(pictureUv + way * float(i)).rgb;
    result = vec4(sum / float(LOOKS), 1);
}
#endif
