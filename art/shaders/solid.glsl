// Smooth solid things: pieces, dice, boxes.
#include "mesh.glsl"
#pragma cull back
#pragma keywords PICTURE_ON_COLOR

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1, 1, 0, 0);
uniform float _Gloss = 0.35;

void main()
{
    vec3 n = normalize(normal);
    vec4 picture = texture(_MainTex, uv * _MainTex_ST.xy + _MainTex_ST.zw);
#ifdef PICTURE_ON_COLOR
    vec3 base = _Color.rgb * color.rgb * (1 - picture.a) + picture.rgb;
#else
    vec3 base = _Color.rgb * color.rgb * picture.rgb;
#endif
    float lit = Lit(position + n * 0.3);
    float rim = pow(1 - max(dot(n, -normalize(position)), 0), 3);
    vec3 shade = base * LightOn(n, lit) + (Gloss(n, 60) * lit + rim * 0.15) * _Gloss * LightColor.rgb;
    result = vec4(shade, 1);
}
#endif
