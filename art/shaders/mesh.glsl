// The vertex stage of meshes, what it hands to the fragment stage, and how things are lit. Positions are relative to
// the camera, so that they stay exact far from the origin; Eye + position is the place in the world.
#include "frame.glsl"

#ifdef VERTEX
layout(location = 0) in vec3 vertexPosition;
layout(location = 1) in vec3 vertexNormal;
layout(location = 2) in vec2 vertexUv;
layout(location = 4) in vec4 vertexColor;
uniform mat4 ToWorld;
out vec3 position, normal;
out vec2 uv;
out vec4 color;

void PassVertex(vec3 place)
{
    position = (ToWorld * vec4(place, 1)).xyz;
    normal = mat3(ToWorld) * vertexNormal;
    uv = vertexUv;
    color = vertexColor;
    gl_Position = ToClip * vec4(position, 1);
}
#endif

#ifdef FRAGMENT
in vec3 position, normal;
in vec2 uv;
in vec4 color;
uniform sampler2DShadow ShadowMap;
out vec4 result; // its colours multiplied by its alpha, as in every texture

// 1 in the light, less in a shadow with soft edges.
float Lit(vec3 at)
{
    if (LightColor.a == 0) return 1.0;
    vec3 place = (ToShadow * vec4(at, 1)).xyz;
    if (any(lessThan(place, vec3(0))) || any(greaterThan(place, vec3(1)))) return 1.0;
    vec2 texel = 1.5 / vec2(textureSize(ShadowMap, 0));
    float lit = 0;
    for (int y = -1; y <= 1; ++y)
        for (int x = -1; x <= 1; ++x) lit += texture(ShadowMap, vec3(place.xy + vec2(x, y) * texel, place.z + 0.003));
    return 1.0 - LightColor.a * (1.0 - lit / 9);
}

// The light that falls on a matt surface.
vec3 LightOn(vec3 n, float lit)
{
    float facing = max(dot(n, ToLight.xyz) * 0.8 + 0.2, 0); // light wraps around a little
    return mix(GroundColor.rgb, SkyColor.rgb, n.y * 0.5 + 0.5) + LightColor.rgb * facing * lit;
}

// The lamp's reflection: the higher the power, the smaller and brighter.
float Gloss(vec3 n, float power)
{
    vec3 between = normalize(ToLight.xyz - normalize(position));
    return pow(max(dot(n, between), 0), power);
}
#endif
