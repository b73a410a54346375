// Everything that a Brush draws: pictures, glyphs, shapes and shadows in one, so that they go out together.
#include "painter.glsl"
#pragma keywords MASK

#ifdef FRAGMENT
uniform sampler2D _Glyphs;

vec4 Clear(vec4 tint)
{
    return vec4(tint.rgb * tint.a, tint.a);
}

vec4 PictureColor()
{
    vec4 shown = texture(_MainTex, uv) * Clear(color);
    return Greyed(shown) * PictureCover();
}

// second: half size; third: corner, width of the line, width of the edge inside it, which corners are square.
vec4 ShapeColor(int square)
{
    float pixel = length(vec2(dFdx(uv.x), dFdy(uv.x)));
    int corner = uv.x < 0.0 ? (uv.y < 0.0 ? 1 : 2) : (uv.y < 0.0 ? 8 : 4);
    float radius = (square & corner) != 0 ? 0.0 : third.x;
    float outside = Outside(uv, second, radius);

    vec2 beyond = abs(uv) - second + radius;
    vec2 normal = beyond.x > 0.0 && beyond.y > 0.0 ? normalize(beyond) : beyond.x > beyond.y ? vec2(1, 0) : vec2(0, 1);
    float up = clamp(dot(normal * sign(uv), vec2(-0.3, 0.95)), 0.0, 1.0);
    float edge = third.z > 0.0 ? Cover(-outside - third.y - third.z, pixel) : 0.0;

    vec4 inside = Clear(color);
    float noise = fract(sin(dot(gl_FragCoord.xy, vec2(12.9898, 78.233))) * 43758.5453) - 0.5;
    inside.rgb += noise / 255.0 * inside.a; // gradients show no steps
    inside.rgb = mix(inside.rgb, fourthColor.rgb * inside.a, fourthColor.a * edge * (1.0 - up));
    inside.rgb = mix(inside.rgb, thirdColor.rgb * inside.a, thirdColor.a * edge * up);
    vec4 line = Clear(secondColor) * Cover(-outside - third.y, pixel) * step(0.001, third.y);
    return (line + inside * (1.0 - line.a)) * Cover(outside, pixel);
}

// second: half size; third: corner and how soft it ends.
vec4 ShadowColor()
{
    float soft = max(third.y, 0.001);
    float inside = clamp(0.5 - Outside(uv, second, third.x) / (2.0 * soft), 0.0, 1.0);
    return Clear(color) * inside * inside * (3.0 - 2.0 * inside);
}

// The distance from a glyph's edge; second: where this copy ends, and how soft.
vec4 OutlineColor()
{
    float inside = texture(_Glyphs, uv).a;
    return Clear(color) * clamp(0.5 + (inside - second.x) / second.y, 0.0, 1.0);
}

void main()
{
    int kind = int(third.w + 0.5);
    if (kind >= 8) result = ShapeColor(kind - 8);
    else if (kind == 0) result = PictureColor();
    else if (kind == 1) result = Clear(color) * texture(_MainTex, uv).a;
    else if (kind == 2) result = Clear(color) * texture(_Glyphs, uv).a;
    else if (kind == 3) result = texture(_MainTex, second) * Clear(color) * texture(_Glyphs, uv).a;
    else if (kind == 4) result = OutlineColor();
    else result = ShadowColor();
#ifdef MASK
    if (result.a < 0.5) discard;
#endif
}
#endif
