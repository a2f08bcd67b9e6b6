// Blurs away from a point.

uniform vec4 _ScreenSize;
uniform vec4 _blurCenter;
uniform float _blurPower;

#pass
#include "FlatPicture"
#ifndef VERTEX
#if defined(SAMPLING_HALF) || defined(SAMPLING_NOISE)
const int LOOKS = 4;
#else
const int LOOKS = 8;
#endif

void main() {
    vec2 way = (_blurCenter.xy - pictureUv) * _blurPower * 0.0016 / float(LOOKS);
    vec2 from = pictureUv;
#ifdef SAMPLING_NOISE // each pixel begins somewhere else between two looks
    from += way * fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584))));
#endif
    vec3 sum = vec3(0);
    for (int i = 0; i < LOOKS; i++)
        sum += Pixel(from + way * float(i)).rgb;
    result = vec4(sum / float(LOOKS), 1);
}
#endif
