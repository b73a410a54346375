// Troop pieces: carved, painted in their player's colour, and a little worn. The alpha of a vertex is the share of its
// own colour; its texture position tells what it is made of and how much light gets into its folds.
#include "mesh.glsl"
#pragma cull back

#ifdef VERTEX
out vec3 place;
void main()
{
    place = vertexPosition;
    PassVertex(vertexPosition);
}
#endif

#ifdef FRAGMENT
in vec3 place; // on the piece
uniform vec4 _PlayerColor = vec4(0.75, 0.7, 0.6, 0.5);
uniform vec4 _OutlineColor = vec4(0, 0, 0, 1);
uniform float _FromEye = 0; // light from where it is seen, for pieces that the lamp stands behind

float Random(vec3 cell) { return fract(sin(dot(cell, vec3(12.99, 78.23, 37.72))) * 43758.55); }

float Noise(vec3 at)
{
    vec3 cell = floor(at), share = smoothstep(0, 1, at - cell);
    float sum = 0;
    for (int i = 0; i < 8; ++i) {
        vec3 corner = vec3(i & 1, i >> 1 & 1, i >> 2), weight = mix(1 - share, share, corner);
        sum += weight.x * weight.y * weight.z * Random(cell + corner);
    }
    return sum;
}

// Lacquer is deeper than a screen's pure colours. Orange has less green in it, or beside brass it would pass for yellow.
vec3 Lacquer(vec3 paint)
{
    float share = paint.g / max(paint.r, 0.01), warm = step(paint.b, 0.42 * paint.r);
    paint.g *= 1 - 0.20 * warm * smoothstep(0.52, 0.60, share) * smoothstep(0.82, 0.74, share);
    paint = pow(paint, vec3(1.15)) * 0.98 + 0.035;
    return mix(vec3(dot(paint, vec3(0.3, 0.59, 0.11))), paint, 0.92);
}

void main()
{
    bool isCloth = abs(uv.x - 1) < 0.5, isSkin = abs(uv.x - 2) < 0.5, isWood = abs(uv.x - 3) < 0.5;
    bool isMetal = abs(uv.x - 4) < 0.5, isLight = uv.x > 4.5;
    vec3 n = normalize(normal), eye = -normalize(position);
    float spots = Noise(place * 1.1);

    // Edges: what turns away within a short way. There the brush's dry colour stays, and fingers rub.
    vec3 px = dFdx(position), py = dFdy(position);
    float bent = dot(dFdx(n), px) / max(dot(px, px), 1e-6) + dot(dFdy(n), py) / max(dot(py, py), 1e-6);
    float worn = smoothstep(0.4, 1.5, bent) * (0.4 + 0.6 * smoothstep(0.25, 0.7, spots));

    vec3 base = mix(Lacquer(_PlayerColor.rgb) * color.rgb, color.rgb, color.a);
    if (isWood) {
        float grain = Noise(place * vec3(1.6, 0.16, 1.6) + spots * 0.4);
        float line = abs(fract(grain * 4) * 2 - 1) * (0.6 + 0.4 * spots);
        base *= mix(0.86 + 0.2 * line, 0.72 + 0.5 * line, color.a); // paint fills the pores
    }
    base *= 0.94 + 0.12 * spots;
    float dry = isSkin ? 0.12 : isMetal || isLight ? 0 : 0.42;
    base = mix(base, base * 0.75 + vec3(0.36, 0.33, 0.27), worn * dry);
    // A dark wash has run into the folds.
    float open = smoothstep(0.12, 0.95, uv.y);
    vec3 wash = base * mix(vec3(0.30, 0.24, 0.26), base, 0.35);
    base = mix(wash, base, open);

    float lit = Lit(position + n * 0.3);
    float facing = max(dot(n, eye), 0), rim = pow(1 - facing, 3);
    vec3 light = (LightOn(n, lit) + _FromEye * facing) * mix(0.62, 1, open);
    vec3 shade = base * light;
    if (isMetal) {
        vec3 mirrored = reflect(-eye, n);
        float sky = smoothstep(-0.15, 0.25, mirrored.y) * (0.55 + 0.45 * smoothstep(1.0, 0.3, mirrored.y));
        shade = base * (light * 0.42 + mix(vec3(0.46, 0.42, 0.38), vec3(1.1, 1.07, 1.02), sky) * open * 0.62);
        shade += (base * 0.6 + 0.4) * Gloss(n, 40) * lit * 0.9 + base * worn * 0.25;
    } else if (isLight) {
        shade = base * (0.75 + 0.5 * facing) + 0.25 * pow(facing, 4);
    } else {
        float varnish = isCloth ? 0.05 : isSkin ? 0.12 : isWood ? 0.16 : 0.26;
        float shine = Gloss(n, isCloth ? 8 : 34) * lit + rim * (n.y * 0.25 + 0.25);
        shade += shine * varnish * open * LightColor.rgb;
        if (isSkin) shade += base * vec3(0.34, 0.22, 0.18) * (1 - lit * max(dot(n, ToLight.xyz), 0));
    }
    result = vec4(mix(shade * 1.06, _OutlineColor.rgb * 0.5, pow(1 - facing, 4) * 0.35), 1);
}
#endif
