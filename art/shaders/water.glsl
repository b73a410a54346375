// The sea around the board: dark far out, light at the coasts, where waves come in; always moving a little.
#include "mesh.glsl"

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
uniform vec4 _DeepColor = vec4(0.024, 0.150, 0.260, 1);
uniform vec4 _OpenColor = vec4(0.051, 0.243, 0.384, 1);
uniform vec4 _EdgeColor = vec4(0.02, 0.12, 0.2, 1); // beyond the board
uniform vec4 _CoastColor = vec4(0.235, 0.620, 0.737, 1);
uniform sampler2D _Sea;   // red and green: distance to the coast; blue: what is drawn on the water
uniform sampler2D _Noise; // tiles
uniform float _Moves = 1; // 0: the water stands still
uniform vec4 _Board;      // lower left corner, and size, in the world

void main()
{
    vec2 place = Eye.xz + position.xz;
    vec4 slow = texture(_Noise, place / 700 + _Time * _Moves * vec2(0.0030, 0.0016));
    vec4 quick = texture(_Noise, place / 170 - _Time * _Moves * vec2(0.0085, -0.0060) + slow.rg * 0.12);
    vec4 sea = texture(_Sea, uv);
    float near = sea.r * 32 - 4, away = near < 26 ? max(near, 0) : sea.g * 255;
    float swell = slow.r + quick.g - 1;

    vec3 water = mix(_OpenColor.rgb, _DeepColor.rgb, clamp(1 - exp(-away / 85) + 0.5 * (slow.b - 0.5), 0, 1));
    water *= 1 + 0.22 * swell;
    water = mix(water, _CoastColor.rgb, 0.75 * exp(-away / 9) + 0.16 * exp(-away / 34));

    // Rings of light come in from the sea, one after the other, and are brightest at the coast.
    float wave = (near + 2.5 * (quick.r - 0.5) + 2 * (slow.g - 0.5)) / 7.5 + _Time * _Moves * 0.11;
    float off = (fract(wave) - 0.5) * 7.5;
    float ring = exp(-off * off * 2) * smoothstep(26, 20, near) * smoothstep(1.5, 6, near) * 0.42 * exp(-near / 13);
    water = mix(water, mix(_CoastColor.rgb, vec3(1), 0.7), ring);

    water = mix(water, _CoastColor.rgb, 0.30 * sea.b);
    // The sun draws a moving net on the ground where it is shallow, and glitters on the crests far out.
    vec4 ripples = texture(_Noise, place / 90 + _Time * _Moves * vec2(0.011, 0.004) + quick.rg * 0.10);
    float net = 1 - min(abs(ripples.r + quick.b - 1) * 5, 1), crest = smoothstep(0.56, 0.80, (ripples.g + slow.a) * 0.5);
    water += _CoastColor.rgb * (net * net * 0.20 * exp(-max(near, 0) / 16) + crest * 0.10);
    // The land's shadow falls to the lower right.
    float toLand = texture(_Sea, uv + vec2(-2.2, 3.0) / _Board.zw).r * 32 - 4;
    water *= 1 - 0.62 * smoothstep(2, -2, toLand);

    vec2 inward = min(uv, 1 - uv) * _Board.zw;
    result = vec4(mix(_EdgeColor.rgb * (1 + 0.3 * swell), water, smoothstep(4, 110, min(inward.x, inward.y))), 1);
}
#endif
