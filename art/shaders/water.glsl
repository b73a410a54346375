// The sea around the board: dark far out, light at the coasts, with rings that fade outward, always moving a little.
#include "mesh.glsl"

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform sampler2D _Sea;
uniform sampler2D _Noise;

void main()
{
    vec2 place = Eye.xz + position.xz;
    vec4 slow = texture(_Noise, place / 520 + _Time * vec2(0.004, 0.002));
    vec4 quick = texture(_Noise, place / 150 - _Time * vec2(0.006, -0.009) + slow.rg * 0.06);
    float swell = slow.r + quick.g - 1;
    result = vec4(texture(_Sea, uv + (slow.ba - 0.5) * 0.002).rgb * (1 + swell * 0.2), 1);
}
#endif
