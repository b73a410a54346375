// Links over water: a line of dots, and at its ends a larger one.
#include "mesh.glsl"
#pragma queue 3000
#pragma blend alpha
#pragma depth test
#pragma keywords NODE

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform vec4 _Color = vec4(1);

void main()
{
#ifdef NODE
    float away = length(uv - 0.5) * 7, soft = fwidth(away); // in board units
    float disc = smoothstep(2.9 + soft, 2.9 - soft, away), light = smoothstep(2.1 + soft, 2.1 - soft, away);
    result = vec4(_Color.rgb * light, 1) * disc;
#else
    vec2 from = (vec2(fract(uv.x), uv.y) - 0.5) * vec2(4.5, 2.4); // from the dot's middle, in board units
    float away = length(from), soft = fwidth(uv.x) * 4.5 * 0.7;
    result = _Color * smoothstep(0.9 + soft, 0.9 - soft, away) * 0.8;
#endif
}
#endif
