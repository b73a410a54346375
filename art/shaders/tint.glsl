// Pictures under a colour that all who share the material have, on top of their own.
#include "painter.glsl"

#ifdef FRAGMENT
uniform vec4 _Color = vec4(1);

void main()
{
    vec4 tint = color * _Color;
    result = Greyed(texture(_MainTex, uv) * vec4(tint.rgb * tint.a, tint.a)) * PictureCover();
}
#endif
