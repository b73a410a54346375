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
#endif
