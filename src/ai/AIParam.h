#pragma once

// One candidate of a choice with its score. Only scores above 0 take part.
template <class T> struct AIParam {
    T value;
    float score;
};
