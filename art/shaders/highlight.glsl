// The line along the inside of a territory's border: bright at the border, soft inward, and slowly breathing.
#include "mesh.glsl"
#pragma queue 3000
#pragma blend alpha
#pragma depth test

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform vec4 _Color = vec4(1);

void main()
{
    float line = 1 - smoothstep(0.25, 1, uv.y);
    result = vec4(_Color.rgb, 1) * _Color.a * line * (0.85 + 0.15 * cos(_Time * 2.5));
}
#endif
