// Dice: what is metal shines in its own colour, and a glow comes from within their edges.
#include "mesh.glsl"
#pragma cull back

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform float _Gloss = 0.55;
uniform float _Metal = 0;
uniform vec4 _GlowColor = vec4(0);
uniform float _Lost = 0; // the dark of a die that was beaten

void main()
{
    vec3 n = normalize(normal);
    vec3 base = texture(_MainTex, uv).rgb;
    float lit = Lit(position + n * 0.3);
    float rim = pow(1 - max(dot(n, -normalize(position)), 0), 3);
    vec3 shine = mix(LightColor.rgb, base * 2.2, _Metal);
    float mirrored = smoothstep(-0.2, 0.9, reflect(normalize(position), n).y) * _Metal;
    vec3 shade = base * LightOn(n, lit) * (1 - 0.35 * _Metal) + shine * (mirrored * 0.35);
    shade += shine * (Gloss(n, 46) * lit * 0.8 + rim * 0.16) * _Gloss;
    shade += _GlowColor.rgb * _GlowColor.a * (0.22 + rim * 1.6);
    shade = mix(shade, vec3(dot(shade, vec3(0.3, 0.59, 0.11))) * vec3(0.34, 0.36, 0.42) + shade * 0.12, _Lost);
    result = vec4(shade, 1);
}
#endif
