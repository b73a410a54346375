// Characters, recoloured where their mask is white: in the hue and saturation asked for, as light or dark as they were
// drawn; what shines stays pale. "color" is their tint.
#include "painter.glsl"

#ifdef FRAGMENT
uniform sampler2D _Mask;
uniform float _Hue = 0;
uniform float _Sat = 0.75;
uniform float _Val = 0.85;
uniform float _AlphaClip = 0;

vec3 FromHsv(float hue, float saturation, float value)
{
    vec3 ramp = clamp(abs(fract(hue + vec3(0, 2, 1) / 3.0) * 6.0 - 3.0) - 1.0, 0.0, 1.0);
    return value * mix(vec3(1), ramp, saturation);
}

void main()
{
    vec4 drawn = texture(_MainTex, uv);
    if (drawn.a <= _AlphaClip) discard;
    float light = max(drawn.r, max(drawn.g, drawn.b));
    vec3 tinted = FromHsv(_Hue, _Sat, _Val) * min(light * 1.15, drawn.a);
    float pale = min(drawn.r, min(drawn.g, drawn.b)) / max(light, 0.001);
    tinted = mix(tinted, vec3(light), clamp((pale - 0.4) * 1.5, 0.0, 0.9));
    vec3 seen = mix(drawn.rgb, tinted, texture(_Mask, uv).r / max(drawn.a, 0.001));
    result = Greyed(vec4(seen * color.rgb, drawn.a) * color.a) * PictureCover();
}
#endif
