// Thin clear things that lie on the board: outlines, marks, shadows.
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

void main()
{
    vec4 tint = _Color * color;
    result = texture(_MainTex, uv * _MainTex_ST.xy + _MainTex_ST.zw) * vec4(tint.rgb * tint.a, tint.a);
}
#endif
