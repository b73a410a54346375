// Troop pieces: mostly in their player's colour, darker at the edges. The alpha of a vertex is the share of its own colour.
#include "mesh.glsl"
#pragma cull back

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform vec4 _PlayerColor = vec4(0.75, 0.7, 0.6, 0.5);
uniform vec4 _OutlineColor = vec4(0, 0, 0, 1);

void main()
{
    vec3 n = normalize(normal);
    vec3 base = mix(_PlayerColor.rgb * color.rgb, color.rgb, color.a);
    float lit = Lit(position + n * 0.3);
    float rim = pow(1 - max(dot(n, -normalize(position)), 0), 2.5);
    vec3 shade = base * LightOn(n, lit) + Gloss(n, 30) * lit * 0.22 * LightColor.rgb;
    result = vec4(mix(shade, _OutlineColor.rgb, rim * 0.55), 1);
}
#endif
