// A picture of the board drawn large and out of focus, darker towards the edges.
#include "painter.glsl"

#ifdef FRAGMENT
uniform float _Rows = 100; // more show more of it

void main()
{
    float wanted = max(log2(float(textureSize(_MainTex, 0).y) / _Rows), 0.0); // large ones have smaller copies
    // From one whole copy, texel by texel: between two of them their grids would show.
    float level = floor(wanted + 0.5), narrower = exp2(2.0 * (level - wanted));
    vec2 step = 1.0 / vec2(textureSize(_MainTex, int(level)));
    vec4 sum = vec4(0.0);
    float weights = 0.0;
    for (int y = -3; y <= 3; ++y)
        for (int x = -3; x <= 3; ++x) {
            float weight = exp(-0.24 * narrower * float(x * x + y * y));
            sum += textureLod(_MainTex, clamp(uv + vec2(x, y) * step, 0.004, 0.996), level) * weight;
            weights += weight;
        }
    vec3 shown = sum.rgb / weights;
    shown = mix(shown, vec3(dot(shown, vec3(0.299, 0.587, 0.114))), 0.18);
    vec2 fromLight = (uv - vec2(0.42, 0.66)) * vec2(1.0, 0.9); // warm light from the upper left
    float light = 1.0 - smoothstep(0.05, 0.85, length(fromLight));
    shown *= mix(vec3(0.16, 0.21, 0.30), vec3(0.74, 0.69, 0.63), light);
    float noise = fract(sin(dot(gl_FragCoord.xy, vec2(12.9898, 78.233))) * 43758.5453) - 0.5;
    shown += noise / 200.0; // no steps in dark gradients
    result = vec4(shown * color.a, color.a);
}
#endif
