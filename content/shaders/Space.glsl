// What meshes in space have in common. A corner follows two bones, or its object alone.

layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 color;
layout(location = 3) in uvec4 skin; // two bones, the share of the second, the width of the outline
layout(location = 4) in vec2 uv;
layout(location = 5) in float sway;

vec4 bentX, bentY, bentZ;

vec3 ToWorld(vec4 place) {
    int first = int(skin.x) * 3, second = int(skin.y) * 3;
    float share = float(skin.z) / 255.0;
    bentX = mix(_Bones[first], _Bones[second], share);
    bentY = mix(_Bones[first + 1], _Bones[second + 1], share);
    bentZ = mix(_Bones[first + 2], _Bones[second + 2], share);
    float wave = 1.0 + 0.7 * sin(_Sway.w + place.y * 4.0);
    return vec3(dot(bentX, place), dot(bentY, place), dot(bentZ, place)) + _Sway.xyz * (sway * wave);
}

vec3 Turned(vec3 way) {
    return vec3(dot(bentX.xyz, way), dot(bentY.xyz, way), dot(bentZ.xyz, way));
}

vec4 ToScreen(vec3 place) {
    vec4 whole = vec4(place, 1.0);
    return vec4(dot(_View[0], whole), dot(_View[1], whole), dot(_View[2], whole), dot(_View[3], whole));
}
