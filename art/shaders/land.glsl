// Land on the board, in its owner's colour: soft relief, a bright or dark coast, lit like the rest. A pattern can lie on
// it. In a transition it has one colour inside an ellipsoid and another outside.
#include "mesh.glsl"
#pragma keywords TRANSITION

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform vec4 _Color = vec4(1);
uniform sampler2D _Relief; // its light, half as bright; alpha 1 to 0.5: how far it has a colour of its own
uniform vec4 _Board;       // lower left corner, and size, in the world
uniform vec4 _EdgeColor = vec4(0.02, 0.12, 0.2, 1); // beyond the board
uniform sampler2D _Noise;

uniform vec4 _DecalColor = vec4(0);
uniform sampler2D _DecalTex; // its alpha counts; one of it on 100 units
uniform vec4 _DecalTex_ST = vec4(1, 1, 0, 0);

uniform vec4 _BaseColor = vec4(1); // outside
uniform vec4 _SphereCenter = vec4(0);
uniform vec4 _SphereSize = vec4(0);

// The tables' colours of land that rests are dark, and those of land that can be chosen are as full as can be. In the
// light of the board the first are bright too, and the others glow.
vec3 Bright(vec3 ground)
{
    float full = max(max(ground.r, ground.g), max(ground.b, 0.01)), dark = 1 - min(full, 1);
    float bright = 1 - dark * dark;
    ground *= bright / full;
    ground = mix(vec3(dot(ground, vec3(0.3, 0.59, 0.11))), ground, 1 + 0.4 * dark);
    return max(ground, vec3(0.30, 0.27, 0.22) * bright * (1 - dark));
}

vec3 OwnColor(vec3 place)
{
#ifdef TRANSITION
    float grain = texture(_Noise, place.xz / 60).r; // its edge is as rough as the ground
    vec3 away = (place - _SphereCenter.xyz) / max(_SphereSize.xyz * 0.5, vec3(0.001));
    return mix(Bright(_BaseColor.rgb), Bright(_Color.rgb), smoothstep(1.03, 0.97, length(away) + (grain - 0.5) * 0.25));
#else
    return Bright(_Color.rgb);
#endif
}

void main()
{
    vec3 place = Eye.xyz + position;
    vec4 relief = texture(_Relief, uv);
    vec3 light = relief.rgb / relief.a * vec3(1.05, 1, 0.93); // of a warm afternoon
    float decal = texture(_DecalTex, place.xz / 100 * _DecalTex_ST.xy + _DecalTex_ST.zw).a * _DecalColor.a;
    vec3 ground = mix(OwnColor(place) * color.rgb, _DecalColor.rgb, decal) * 2;
    vec3 land = mix(ground, vec3(1), 2 - 2 * relief.a) * light;
    land += vec3(1, 0.93, 0.78) * max(light.g - 0.53, 0) * 0.6; // slopes towards the sun lose some of their colour
    vec2 inward = min(place.xz - _Board.xy, _Board.xy + _Board.zw - place.xz);
    result = vec4(mix(_EdgeColor.rgb, land, smoothstep(4, 110, min(inward.x, inward.y))), 1);
}
#endif
