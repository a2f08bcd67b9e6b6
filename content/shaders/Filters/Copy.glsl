// The picture as it is, but opaque; smooth where it is scaled.

uniform vec4 _ScreenSize;

#pass
#include "FlatPicture"
#ifndef VERTEX
void main() {
#ifdef SCALED
    result = vec4(texture(_MainTex, pictureUv).rgb, 1);
#else
    result = vec4(Pixel(pictureUv).rgb, 1);
#endif
}
#endif
