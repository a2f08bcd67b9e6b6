// The picture as it is, smooth where it is scaled.

uniform vec4 _ScreenSize;

#pass
#include "FlatPicture"
#ifndef VERTEX
void main() {
#ifdef SCALED
    result = texture(_MainTex, pictureUv);
#else
    result = Pixel(pictureUv);
#endif
}
#endif
