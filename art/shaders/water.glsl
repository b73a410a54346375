// The sea around the board: dark far out, light at the coasts, with rings that fade outward, always moving a little.
#include "mesh.glsl"

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform vec4 _Color = vec4(0.051, 0.243, 0.384, 1);      // deep sea
uniform vec4 _EdgeColor = vec4(0.031, 0.137, 0.227, 1);  // far from the board's middle
uniform vec4 _ShallowColor = vec4(0.235, 0.620, 0.737, 1);
uniform sampler2D _Relief; // blue: distance to the coast
uniform vec4 _Board;       // lower left corner, and size, in the world
uniform sampler2D _Noise;

void main()
{
    vec2 place = Eye.xz + position.xz;
    vec2 on = (place - _Board.xy) / _Board.zw;
    vec4 slow = texture(_Noise, place / 520 + _Time * vec2(0.004, 0.002));
    vec4 quick = texture(_Noise, place / 150 - _Time * vec2(0.006, -0.009) + slow.rg * 0.06);
    float swell = slow.r + quick.g - 1;

    // Distances 0..80 over water; the coast's line wanders with the swell.
    float away = max(0, 0.7 - texture(_Relief, on).b) * 115 + swell * 5;
    float shallow = exp(-max(away, 0) / 15);
    float rings = 0;
    for (int i = 1; i <= 3; ++i) {
        float off = away - 7.5 * i - 1.5 * sin(_Time * 0.5 - i);
        rings += exp(-off * off * 0.9) * (0.42 - 0.11 * i);
    }
    float beyond = smoothstep(0.35, 0.95, length((on - 0.5) * vec2(1, 0.9)));
    vec3 sea = mix(_Color.rgb, _EdgeColor.rgb, beyond) * (1 + swell * 0.16);
    sea = mix(sea, _ShallowColor.rgb, shallow * 0.8);
    sea += rings * _ShallowColor.rgb * 0.8;

    vec3 n = normalize(vec3((quick.b - 0.5) * 0.35, 1, (quick.a - 0.5) * 0.35));
    sea += Gloss(n, 40) * 0.10 * LightColor.rgb;
    result = vec4(sea * mix(0.55, 1, Lit(position)), 1);
}
#endif
