// Characters: one shade with a soft edge, a rim of light, and an ink line around them. The alpha of a corner's colour says
// what light does to it: 1 shades it, less lets it glow, 0 leaves it as it is. The alpha that is drawn is the
// glow; a half tells that the body has an aura, as it has while its mask isn't black. Cloth and metal can also shine.
// _Daylight is the light of the place, on all that doesn't glow. What happens to somebody lies over it as _StatusColor.
// A line of black is the ink of what it surrounds.

uniform vec4 _View[4], _Bones[96], _Sway, _Eye, _LightVector, _AmbColor, _Daylight, _AuraMask, _Glare;
uniform vec4 _StatusColor, _SpecularColor, _RimColor, _GlareColor, _OutlineColor;
uniform float _Coeff, _Reflection_Coeff, _OutlineWidth;

/// Also the ink does, or flames would show between the parts of a body.
float HasAura() {
    return step(0.5, max(_AuraMask.r, max(_AuraMask.g, _AuraMask.b)));
}

#pass
#cull back
#ifdef VERTEX
#include "Space"
out vec3 place, facing;
out vec4 tint;
out vec2 pictureUv;

void main() {
    place = ToWorld(vec4(position, 1.0));
    facing = Turned(normal);
    tint = color;
    pictureUv = uv;
    gl_Position = ToScreen(place);
}
#else
uniform sampler2D _MainTex;
in vec3 place, facing;
in vec4 tint;
in vec2 pictureUv;
out vec4 result;

void main() {
#ifdef PICTURE
    vec4 painted = texture(_MainTex, pictureUv);
    vec3 base = painted.rgb;
    float own = 1.0 - painted.a; // it shines by itself
#else
    vec3 base = tint.rgb;
    const float own = 0.0;
#endif
    vec3 outwards = normalize(facing), back = normalize(_Eye.xyz - place);
    float shaded = step(0.6, tint.a), glow = step(0.1, tint.a) - shaded;
    shaded *= 1.0 - own;
    glow = max(glow, own);
    float lit = mix(1.0, smoothstep(-0.22, -0.10, dot(outwards, _LightVector.xyz)), shaded);
#ifndef PICTURE
    // White cloth isn't light: it keeps its folds, in a second, softer shade
    float white = smoothstep(0.78, 0.95, dot(base, vec3(0.3, 0.5, 0.2))) * shaded;
    float turned = 1.0 - smoothstep(0.2, 0.95, dot(outwards, _LightVector.xyz));
    base *= mix(vec3(1.0), mix(vec3(0.91), vec3(0.71, 0.73, 0.85), turned), white);
#endif
#ifdef PICTURE
    vec3 shade = base * vec3(0.88, 0.80, 0.87);
#else
    vec3 shade = base * mix(vec3(0.62, 0.54, 0.74), vec3(1.0), base * 0.25);
#endif
    float rim = smoothstep(0.62, 0.75, 1.0 - dot(outwards, back)) * (0.15 + 0.85 * lit) * shaded;
#ifdef PICTURE
    // Eyes and brows are still to be told from dark skin at night
    float spared = max(glow, 1.0 - smoothstep(0.3, 0.55, dot(base, vec3(0.3, 0.5, 0.2))));
#else
    float spared = glow;
#endif
    vec3 seen = (mix(shade, base, lit) + rim * _RimColor.rgb * 1.1) * mix(_Daylight.rgb, vec3(1.0), spared);
#ifdef CLOTH
    // As its glare is: black puts it out, and when brighter than usual, all of it glows.
    float glare = max(_GlareColor.r, max(_GlareColor.g, _GlareColor.b));
    glow = clamp(glow + step(0.3, glare) - step(glare, 0.1), 0.0, 1.0) * _Glare.a;
    float shine = pow(max(dot(outwards, normalize(_LightVector.xyz + back)), 0.0), _Coeff * 4.0) * _Reflection_Coeff;
    seen += _SpecularColor.rgb * shine * shaded * (1.0 - 0.8 * white);
#endif
    result = vec4(seen * _AmbColor.rgb + _StatusColor.rgb, max(glow, HasAura() * 0.5));
}
#endif

#pass
#cull front
#ifdef VERTEX
#include "Space"
out vec4 tint;

void main() {
    vec3 place = ToWorld(vec4(position, 1.0));
    // As wide on the screen far away as near by, up to a point
    float width = min(0.0012 * dot(_View[3], vec4(place, 1.0)) + 0.0018, 0.014);
    place += normalize(Turned(normal)) * width * (_OutlineWidth * 1000.0) * float(skin.w) / 255.0;
    vec3 ink = mix(color.rgb * 0.25, vec3(0.169, 0.129, 0.220), 0.7);
    tint = vec4(max(ink, _OutlineColor.rgb), HasAura() * 0.5);
    gl_Position = ToScreen(place);
}
#else
in vec4 tint;
out vec4 result;

void main() {
    result = tint;
}
#endif
