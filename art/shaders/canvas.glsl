#include "painter.glsl"

#ifdef FRAGMENT
void main()
{
    vec4 tint = color * secondColor;
    result = texture(_MainTex, uv) * vec4(tint.rgb * tint.a, tint.a);
}
#endif
