// Arrows over the board: the picture runs along them, and they grow from their start.
#include "mesh.glsl"
#pragma queue 3000
#pragma blend alpha
#pragma depth test

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1, 1, 0, 0);
uniform float _StartTime = -1000;

void main()
{
    float grown = (_Time - _StartTime) / 0.35 * 1.1;
    vec4 tint = _Color * color;
    tint.a *= smoothstep(0.0, 0.1, grown - uv.x);
    result = texture(_MainTex, uv * _MainTex_ST.xy + _MainTex_ST.zw) * vec4(tint.rgb * tint.a, tint.a);
}
#endif
