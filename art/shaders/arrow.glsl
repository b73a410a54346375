// Arrows over the board: a tapered shaft with a head, light running along it. They grow from their start. Black vertices
// are their shadow.
#include "mesh.glsl"
#pragma queue 3000
#pragma blend alpha
#pragma depth test

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1, 1, 0, 0);
uniform float _StartTime = -1000;
uniform float _Length = 0; // of the whole ribbon, in the world; 0: the picture alone, without an arrow's shape
uniform vec4 _Clear = vec4(0); // how much of it stays free at its start, below the piece, and at its end
uniform vec4 _Body = vec4(0.96, 0.91, 0.80, 1);
uniform vec4 _Outline = vec4(0.24, 0.12, 0.04, 1);

const float Width = 24; // of the ribbon, in the world

// How deep inside the arrow this place lies; negative outside.
float Inside(float at, float span, float across)
{
    float head = min(22.0, span * 0.5), size = head / 22, left = span - at;
    float shaft = min(mix(2.2, 4.8, clamp(at / (span - head), 0, 1)) * size - across, at);
    if (left < head * 0.5) shaft = -100;
    return max(shaft, min((11 * size * left / head - across) * 0.88, head - left));
}

void main()
{
    float grown = (_Time - _StartTime) / 0.35 * 1.1;
    vec4 tint = _Color * color;
    tint.a *= smoothstep(0.0, 0.1, grown - uv.x);
    vec4 body = texture(_MainTex, uv * _MainTex_ST.xy + _MainTex_ST.zw);
    if (_Length > 0) {
        float span = _Length - _Clear.x - _Clear.y, at = uv.x * _Length - _Clear.x;
        float across = abs(uv.y - 0.5) * Width, inside = Inside(at, span, across), pixel = fwidth(across) + 1e-4;
        tint.a *= color.r > 0.5 ? clamp(inside / pixel + 0.5, 0, 1) : smoothstep(-1.5, 3.0, inside);
        tint.a *= smoothstep(0.0, 4.0, at);
        float wave = fract((uv.x * _MainTex_ST.x + _MainTex_ST.z) * 4 + across * 0.06);
        body.rgb *= mix(_Body.rgb, vec3(1, 0.98, 0.92), smoothstep(0.35, 0.7, wave) * smoothstep(1.0, 0.9, wave));
        body.rgb *= 0.86 + 0.14 * smoothstep(0.0, 3.0, inside);
        body.rgb = mix(_Outline.rgb, body.rgb, smoothstep(0.8, 0.8 + pixel, inside));
    }
    result = body * vec4(tint.rgb * tint.a, tint.a);
}
#endif
