// A picture of the board drawn large and out of focus, darker towards the edges.
#include "painter.glsl"

#ifdef FRAGMENT
uniform float _Rows = 100; // more show more of it

// A soft look takes eight texels of a row. Four looks between two of them each see them all: how much each counts, and how
// many texels it lies beside the place.
void Weigh(vec4 weights, float part, out vec4 sums, out vec4 beside)
{
    vec4 left = mix(weights.wyyw, vec4(0.0, weights.zxz), part), right = mix(vec4(weights.zxz, 0.0), weights.wyyw, part);
    sums = left + right;
    beside = vec4(-3, -1, 1, 3) + right / sums;
}

void main()
{
    float wanted = max(log2(float(textureSize(_MainTex, 0).y) / _Rows), 0.0); // large ones have smaller copies
    // From one whole copy, texel by texel: between two of them their grids would show.
    float level = floor(wanted + 0.5), narrower = exp2(2.0 * (level - wanted));
    vec2 size = vec2(textureSize(_MainTex, int(level))), place = uv * size - 0.5;
    vec4 weights = exp(-0.24 * narrower * vec4(0, 1, 4, 9)), x, y, besideX, besideY;
    Weigh(weights, fract(place.x), x, besideX);
    Weigh(weights, fract(place.y), y, besideY);
    vec3 sum = vec3(0.0);
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column) {
            vec2 texel = floor(place) + vec2(besideX[column], besideY[row]) + 0.5;
            sum += textureLod(_MainTex, clamp(texel / size, 0.004, 0.996), level).rgb * x[column] * y[row];
        }
    vec3 shown = sum / (dot(x, vec4(1)) * dot(y, vec4(1)));
    shown = mix(shown, vec3(dot(shown, vec3(0.299, 0.587, 0.114))), 0.18);
    vec2 fromLight = (uv - vec2(0.42, 0.66)) * vec2(1.0, 0.9); // warm light from the upper left
    float light = 1.0 - smoothstep(0.05, 0.85, length(fromLight));
    shown *= mix(vec3(0.16, 0.21, 0.30), vec3(0.74, 0.69, 0.63), light);
    float noise = fract(sin(dot(gl_FragCoord.xy, vec2(12.9898, 78.233))) * 43758.5453) - 0.5;
    shown += noise / 200.0; // no steps in dark gradients
    result = vec4(shown * color.a, color.a);
}
#endif
