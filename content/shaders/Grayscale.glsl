// A picture without its colours.

uniform vec4 _ScreenSize; // width, height

#pass
#blend srcAlpha oneMinusSrcAlpha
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

void main() {
    result = texture(_MainTex, pictureUv) * tint;
    result.rgb = vec3(dot(result.rgb, vec3(0.299, 0.587, 0.114)));
}
#endif
