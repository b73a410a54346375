#pragma once

enum class Ease {
    Linear,
    SineIn,
    SineOut,
    SineInOut,
    QuadIn,
    QuadOut,
    QuadInOut,
    CubicIn,
    CubicOut,
    CubicInOut,
    QuartIn,
    QuartOut,
    QuartInOut,
    BackIn,
    BackOut,
    BackInOut,
    BounceIn,
    BounceOut,
    BounceInOut,
    ElasticIn,
    ElasticOut,
    ElasticInOut,
};

// How far a motion is at a share 0..1 of its time. Elastic takes an amplitude (below 1 counts as 1) and a period.
float EaseAt(Ease ease, float share, float amplitude = 1, float period = 0.3f);
