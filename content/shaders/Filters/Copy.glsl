// The picture as it is.

uniform vec4 _ScreenSize;

#pass
#ifdef VERTEX
#include "FlatPicture"
#else
uniform sampler2D _MainTex;
in vec2 pictureUv;
in vec4 tint;
out vec4 result;

void main() {
    result = texture(_MainTex, pictureUv);
}
#endif
