// Land on the board, in its owner's colour: soft relief, a bright or dark coast, lit like the rest.
#include "mesh.glsl"

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform vec4 _Color = vec4(1);
uniform sampler2D _Relief; // red and green: how the ground slopes to the right and away
uniform vec4 _Board;       // lower left corner, and size, in the world
uniform sampler2D _Noise;

void main()
{
    vec2 place = Eye.xz + position.xz;
    vec4 relief = texture(_Relief, (place - _Board.xy) / _Board.zw);
    vec4 grain = texture(_Noise, place / 60);
    vec2 slope = (relief.rg - 0.5) * 2.4 + (grain.ba - 0.5) * 0.16;
    vec3 n = normalize(normal + vec3(-slope.x, 0, -slope.y) * step(0.5, normal.y));
    vec3 flatLight = LightOn(vec3(0, 1, 0), 1);
    vec3 light = LightOn(n, Lit(position + vec3(0, 0.5, 0))) / flatLight;
    vec3 ground = _Color.rgb * color.rgb * (0.95 + 0.16 * (grain.r - 0.5));
    result = vec4(ground * light, 1);
}
#endif
