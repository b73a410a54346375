// Links over water: a line of dashes, and at its ends a dot. A rim sets them off from any water.
#include "mesh.glsl"
#pragma queue 3000
#pragma blend alpha
#pragma depth test
#pragma keywords NODE

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform vec4 _Color = vec4(1), _RimColor = vec4(0.02, 0.12, 0.2, 0.7);

void main()
{
#ifdef NODE
    float away = length(uv - 0.5) * 7, soft = fwidth(away); // in board units
    float light = smoothstep(2.5 + soft, 2.5 - soft, away), disc = smoothstep(3.4 + soft, 3.4 - soft, away);
#else
    vec2 from = abs(vec2(fract(uv.x), uv.y) - 0.5) * vec2(9, 4); // from the dash's middle, in board units
    float away = length(vec2(max(from.x - 1.7, 0), from.y)), soft = fwidth(uv.y) * 4 * 0.7;
    float light = smoothstep(1 + soft, 1 - soft, away), disc = smoothstep(1.8 + soft, 1.8 - soft, away);
#endif
    float rim = disc * _RimColor.a;
    result = vec4(mix(_RimColor.rgb * rim, _Color.rgb, light), mix(rim, 1.0, light));
}
#endif
