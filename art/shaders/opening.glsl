// Darkness over the screen with an opening that ends softly, around what is spoken of.
#include "painter.glsl"

#ifdef FRAGMENT
uniform vec4 _Canvas;  // its size
uniform vec4 _Opening; // middle and half size, in canvas units from the canvas's middle
uniform float _Corner = 90;
uniform float _Soft = 74;
uniform float _Full = 1; // the alpha at which it is all there

void main()
{
    vec2 point = (uv - 0.5) * _Canvas.xy - _Opening.xy;
    float outside = Outside(point, _Opening.zw, min(_Corner, min(_Opening.z, _Opening.w)));
    float dark = smoothstep(-22.0, _Soft, outside);
    float far = smoothstep(0.0, 900.0, outside);
    float cover = dark * mix(0.70, 0.82, far);
    float noise = fract(sin(dot(gl_FragCoord.xy, vec2(12.9898, 78.233))) * 43758.5453) - 0.5;
    vec3 sea = vec3(0.012, 0.055, 0.095) + noise / 255.0;
    result = vec4(sea * cover, cover) * color.a / _Full;
}
#endif
