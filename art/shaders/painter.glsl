// The vertex stage of everything that the Painter draws, and what it hands to the fragment stage.
#include "frame.glsl"
#pragma queue 3000
#pragma blend alpha
#pragma depth off

#ifdef VERTEX
layout(location = 0) in vec2 position;
layout(location = 2) in vec2 vertexUv;
layout(location = 3) in vec2 vertexSecond;
layout(location = 4) in vec4 vertexColor;
layout(location = 5) in vec4 vertexSecondColor;
layout(location = 6) in vec4 vertexThird;
layout(location = 7) in vec4 vertexThirdColor;
layout(location = 8) in vec4 vertexFourthColor;
out vec2 uv, second;
out vec4 color, secondColor, third, thirdColor, fourthColor;

void main()
{
    uv = vertexUv;
    second = vertexSecond;
    color = vertexColor;
    secondColor = vertexSecondColor;
    third = vertexThird;
    thirdColor = vertexThirdColor;
    fourthColor = vertexFourthColor;
    gl_Position = ToClip * vec4(position, 0, 1);
}
#endif

#ifdef FRAGMENT
in vec2 uv, second;
in vec4 color, secondColor, third, thirdColor, fourthColor;
uniform sampler2D _MainTex;
out vec4 result; // its colours multiplied by its alpha, as in every texture

// How far a point lies outside a rectangle with round corners around the origin.
float Outside(vec2 point, vec2 halfSize, float corner)
{
    vec2 beyond = abs(point) - halfSize + corner;
    return length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - corner;
}

// How much of the pixel lies inside, if its middle is so far outside.
float Cover(float outside, float pixel)
{
    return clamp(0.5 - outside / pixel, 0.0, 1.0);
}

// Of a picture whose corners are round. second: from its middle; third: half size and corner.
float PictureCover()
{
    if (third.z <= 0.0) return 1.0;
    float pixel = length(vec2(dFdx(second.x), dFdy(second.x)));
    return Cover(Outside(second, third.xy, min(third.z, min(third.x, third.y))), pixel);
}

// As grey as its graphic is.
vec4 Greyed(vec4 shown)
{
    return vec4(mix(shown.rgb, vec3(dot(shown.rgb, vec3(0.299, 0.587, 0.114))), thirdColor.r), shown.a);
}
#endif
