// Marks the shape of a mask in the stencil.
#include "painter.glsl"

#ifdef FRAGMENT
void main()
{
    if (texture(_MainTex, uv).a * color.a < 0.5) discard;
    result = vec4(0);
}
#endif
