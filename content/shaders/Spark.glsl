// Small flat shapes that face the camera wherever they are, and ribbons. Places are those of the world. A corner's uv
// says which corner it is, its normal where a long shape leads, its sway half its width, and its skin what shape it has.

uniform vec4 _View[4], _Bones[3], _Sway, _Tint;
#ifdef FLOATING // around a place: these go with its object, and their skin says how fast they fall and how far they stray
uniform float _ElapsedTime;
uniform vec4 _OverrideColor;
#endif
#ifdef FLOWING // a pattern flows through the shapes
uniform float _distortionScrollSpeedU, _distortionScrollSpeedV, _distortionIntensity;
#endif
#ifdef PULSING // waves run along a beam
uniform float _Length, _OffsetZ; // how long it is, and how far they have come
#endif

#pass
#blend srcAlpha _DstMode
#ifdef VERTEX
#include "Space"
out vec4 tint;
out vec2 corner;
flat out int shape;

void main() {
    corner = uv * 2.0 - 1.0;
    tint = color * _Tint;
    shape = int(skin.x);
    vec3 middle = position, along = normal;
#ifdef FLOATING
    tint.rgb *= _OverrideColor.rgb;
    float height = mod(position.y - _ElapsedTime * float(skin.y) / 16.0, 6.0);
    middle.xz += along.xz * (height - position.y) / min(along.y, -0.001);
    middle.y = height;
    middle += sin(_ElapsedTime * vec3(0.5, 0.7, 0.4) + position.yzx * 5.0) * float(skin.z) / 255.0;
    vec4 there = vec4(middle, 1.0);
    middle = vec3(dot(_Bones[0], there), dot(_Bones[1], there), dot(_Bones[2], there));
    along = vec3(dot(_Bones[0].xyz, along), dot(_Bones[1].xyz, along), dot(_Bones[2].xyz, along));
#endif
    vec4 at = ToScreen(middle + along * corner.y);
    vec2 scale = vec2(length(_View[0].xyz), length(_View[1].xyz)), aside = corner;
    if (dot(along, along) > 0.0) {
        vec4 other = ToScreen(middle - along * corner.y);
        vec2 way = (at.xy / at.w - other.xy / other.w) / scale * sign(corner.y);
        aside = normalize(vec2(way.y, -way.x) + vec2(1e-6, 0)) * corner.x;
    }
    float size = sway;
#ifdef FLOATING
    if (skin.y + skin.z > 0u) // what drifts past the camera hides nobody's face
        size = min(size, 0.008 * at.w);
#endif
    gl_Position = at + vec4(aside * scale * size, 0, 0);
}
#else
in vec4 tint;
in vec2 corner;
flat in int shape;
out vec4 result;

void main() {
    float far = length(corner), part = 1.0;
    if (shape == 1 || shape == 8) // a long one, thin at its ends
        part = smoothstep(0.0, 0.25, (1.0 - abs(corner.y)) - abs(corner.x));
    else if (shape == 2) // round
        part = 1.0 - smoothstep(0.75, 1.0, far);
    else if (shape == 3) // soft
        part = pow(max(1.0 - far, 0.0), 1.6);
    else if (shape == 4) // a ring
        part = smoothstep(0.70, 0.84, far) * (1.0 - smoothstep(0.9, 1.0, far));
    else if (shape == 5) // a star with four points
        part = smoothstep(0.0, 0.12, 0.22 - sqrt(abs(corner.x)) * sqrt(abs(corner.y)) - 0.12 * far * far);
    float white = 0.0;
    vec3 shade = tint.rgb;
    if (shape == 8) { // a spark: a long one with a line of ink around it, white within
        float inside = (1.0 - abs(corner.y)) - abs(corner.x);
        part = smoothstep(0.0, 0.1, inside);
        shade = mix(vec3(0.17, 0.13, 0.22), shade, smoothstep(0.14, 0.24, inside));
        white = smoothstep(0.4, 0.65, inside);
    }
    else if (shape >= 6) { // a beam and an orb, white within
        float edge = shape == 6 ? abs(corner.x) : far;
#ifdef PULSING
        if (shape == 6)
            edge *= 1.2 - 0.3 * sin(((corner.y * 0.5 + 0.5) * _Length - _OffsetZ) * 4.0);
#endif
        part = 1.0 - smoothstep(0.45, 1.0, edge);
        white = 1.0 - smoothstep(0.15, 0.6, edge);
    }
#ifdef FLOWING
    vec2 at = corner + vec2(_distortionScrollSpeedU, _distortionScrollSpeedV);
    part *= clamp(1.0 + _distortionIntensity * sin(at.x * 5.0 + 2.0 * sin(at.y * 3.0)) * sin(at.y * 4.0), 0.0, 2.0);
#endif
    result = vec4(mix(shade, vec3(1), white), tint.a * part);
}
#endif
