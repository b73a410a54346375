// What is left of a body when it is filled up to a level, which stays level however the body is turned, and sways.
#include "mesh.glsl"

#ifdef VERTEX
out vec3 fromMiddle;
void main()
{
    PassVertex(vertexPosition);
    fromMiddle = mat3(ToWorld) * vertexPosition;
}
#endif

#ifdef FRAGMENT
in vec3 fromMiddle;
uniform vec4 _Color = vec4(1);
uniform vec4 _TopColor = vec4(1);  // of the surface
uniform float _FillAmount = 0.5;   // 0 to 1
uniform float _Height = 1;         // of the body, in the world
uniform vec4 _Wobble = vec4(0);    // how the surface leans to the right and away

void main()
{
    float level = (_FillAmount - 0.5) * _Height + dot(fromMiddle.xz, _Wobble.xy);
    if (fromMiddle.y > level + 0.01 * _Height) discard;
    vec3 n = normalize(normal);
    bool isInside = dot(n, position) > 0; // the far wall is seen through the surface, and stands for it
    float rim = pow(1 - max(dot(n, -normalize(position)), 0), 3);
    vec3 body = _Color.rgb * color.rgb * LightOn(n, 1) + (Gloss(n, 60) + rim * 0.3) * LightColor.rgb * 0.5;
    result = vec4(isInside ? _TopColor.rgb * LightOn(vec3(0, 1, 0), 1) : body, 1);
}
#endif
