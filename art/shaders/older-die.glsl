// Dice whose faces are cells of one picture.
#include "mesh.glsl"
#pragma cull back

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1, 1, 0, 0); // scale and offset of the cell
uniform float _Intensity = 1;
uniform float _Glow = 0;

void main()
{
    vec3 n = normalize(normal);
    vec3 base = texture(_MainTex, uv * _MainTex_ST.xy + _MainTex_ST.zw).rgb;
    vec3 shade = base * LightOn(n, Lit(position + n * 0.3)) * _Intensity;
    result = vec4(shade + vec3(1, 0.8, 0.4) * (_Glow * 0.5), 1);
}
#endif
