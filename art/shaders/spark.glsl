// Sparks that rise from a glowing die and go out.
#include "mesh.glsl"
#pragma queue 3000
#pragma blend add
#pragma depth test

#ifdef VERTEX
uniform float _Rate = 0; // a second

void main()
{
    const float life = 1.2;
    float age = fract(_Time / life + vertexColor.r);
    PassVertex(vertexPosition + vertexNormal * age * (1.6 - 0.6 * age));
    color.a = clamp(_Rate * life - vertexColor.b, 0, 1) * smoothstep(0, 0.15, age) * (1 - age);
    float size = vertexColor.g * 24 * length(ToWorld[0].xyz) * (1 - 0.5 * age);
    vec2 across = vec2(length(vec3(ToClip[0].x, ToClip[1].x, ToClip[2].x)), // towards the camera, however it stands
                       length(vec3(ToClip[0].y, ToClip[1].y, ToClip[2].y)));
    gl_Position.xy += (uv * 2 - 1) * size * across;
}
#endif

#ifdef FRAGMENT
uniform vec4 _Color = vec4(1);

void main()
{
    float away = length(uv * 2 - 1), light = exp(-4 * away * away) * smoothstep(1, 0.7, away) * color.a;
    result = vec4(mix(_Color.rgb, vec3(1), light * 0.6) * light * _Color.a * 1.5, 0);
}
#endif
