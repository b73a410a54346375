// A portal on the land: light that turns in a dark well, with a bright rim. The piece stands in its middle.
#include "mesh.glsl"
#pragma queue 3000
#pragma blend alpha
#pragma depth test

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform vec4 _Color = vec4(0.62, 0.95, 1, 1);
uniform vec4 _Well = vec4(0.16, 0.07, 0.42, 1);

void main()
{
    vec2 at = uv * 2 - 1;
    float away = length(at), turn = atan(at.y, at.x), soft = fwidth(away);
    float arms = 0.5 + 0.5 * cos(turn * 4 + away * 11 - _Time * 2.2);
    float well = smoothstep(0.90 + soft, 0.90 - soft, away), rim = exp(-pow((away - 0.86) * 16, 2));
    float glow = 0.5 * smoothstep(1, 0.86, away) * (1 - well);
    vec3 light = mix(_Well.rgb, _Color.rgb, clamp(rim + 0.75 * arms * arms * smoothstep(0.35, 0.8, away), 0, 1));
    result = vec4(light, 1) * 0.92 * well + vec4(_Color.rgb, 0.4) * glow * _Color.a;
}
#endif
