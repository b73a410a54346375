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
uniform vec4 _GlowColor = vec4(0);    // its own light; alpha is how strong
uniform vec4 _PlayerColor = vec4(0);  // in place of the colour, where it is set
uniform vec4 _OutlineColor = vec4(0); // of its rim

void main()
{
    vec3 n = normalize(normal);
    vec4 picture = texture(_MainTex, uv * _MainTex_ST.xy + _MainTex_ST.zw);
    vec3 own = (_PlayerColor.a > 0 ? _PlayerColor.rgb : _Color.rgb) * color.rgb;
#ifdef PICTURE_ON_COLOR
    vec3 base = own * (1 - picture.a) + picture.rgb;
#else
    vec3 base = own * picture.rgb;
#endif
    float lit = Lit(position + n * 0.3);
    float facing = max(dot(n, -normalize(position)), 0), rim = pow(1 - facing, 3);
    vec3 shade = base * LightOn(n, lit) + (Gloss(n, 60) * lit + rim * 0.15) * _Gloss * LightColor.rgb;
    shade = mix(shade, _OutlineColor.rgb, _OutlineColor.a * smoothstep(0.4, 0.25, facing));
    result = vec4(shade + _GlowColor.rgb * _GlowColor.a * (0.35 + rim), 1);
}
#endif
