// For pictures that lie on the screen: where they lie, in its pixels, and what their fragments begin with.

#ifdef VERTEX
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
out vec2 pictureUv;
out vec4 tint;

void main() {
    gl_Position = vec4(position / _ScreenSize.xy * 2.0 - 1.0, 0.0, 1.0);
    pictureUv = uv;
    tint = color;
}
#else
uniform sampler2D _MainTex;
in vec2 pictureUv;
in vec4 tint;
out vec4 result;

// The pixel that lies there: half the price of a mixture of four, for who changes a picture without scaling it.
vec4 Pixel(vec2 uv) {
    ivec2 size = textureSize(_MainTex, 0);
    return texelFetch(_MainTex, clamp(ivec2(uv * vec2(size)), ivec2(0), size - 1), 0);
}
#endif
