// Foam where the water meets the land: here and there a line that comes and goes.
#include "mesh.glsl"
#pragma queue 3000
#pragma blend alpha
#pragma depth test

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform vec4 _Color = vec4(0.80, 0.94, 0.97, 0.45);
uniform sampler2D _Noise; // tiles
uniform vec4 _Board;      // lower left corner, and size, in the world
uniform float _Moves = 1; // 0: the water stands still

void main()
{
    vec2 place = Eye.xz + position.xz;
    vec4 where = texture(_Noise, place / 260), bubbles = texture(_Noise, place / 42 + vec2(0, _Time * _Moves * 0.01));
    float away = (1 - uv.y) * 14; // from the coast, in board units
    float reach = 2.2 + 1.2 * sin(_Time * _Moves * 0.8 + where.r * 30) + 2 * (bubbles.r - 0.5), off = away - reach;
    float foam = exp(-off * off * (off > 0 ? 5 : 0.8)) * smoothstep(0.35, 0.6, where.g + 0.3 * (bubbles.g - 0.5));
    vec2 inward = min(place - _Board.xy, _Board.xy + _Board.zw - place); // land fades there too
    result = vec4(_Color.rgb, 1) * _Color.a * foam * smoothstep(4, 110, min(inward.x, inward.y));
}
#endif
