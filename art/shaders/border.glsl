// A line along the inside of a border: full at the border, soft inward. It can breathe slowly.
#include "mesh.glsl"
#pragma queue 3000
#pragma blend alpha
#pragma depth test

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform vec4 _Color = vec4(1);
uniform float _Breath = 0; // how much of it comes and goes

void main()
{
    float line = (1 - smoothstep(0.45, 1, uv.y)) * (1 - _Breath * (0.5 - 0.5 * cos(_Time * 2.5)));
    result = vec4(_Color.rgb, 1) * _Color.a * line;
}
#endif
