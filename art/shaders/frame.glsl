// What every shader knows of the camera or canvas that is being drawn.
layout(std140) uniform Frame {
    mat4 ToClip;
    mat4 ToShadow;
    vec4 Eye;
    vec4 ToLight;
    vec4 LightColor;
    vec4 SkyColor;
    vec4 GroundColor;
    vec4 Target; // pixels; one divided by them
    vec4 Times;
};
#define _Time Times.x      // the scene's game time
#define UnscaledTime Times.y
