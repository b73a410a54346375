/*
 * Adds up noise, each layer twice as fine and half as heavy, and divides by the total weight to
 * keep the range.
 */
#include "Roughness.h"
#include "engine/drawing/Noise.h"

double GetRoughness(glm::dvec2 point, int layers, unsigned seed)
{
    double sum = 0, weight = 1, weights = 0;
    for (int i = 0; i < layers; i++, weight /= 2) {
        sum += Noise::At(point, 1 << 20, seed + i) * weight;
        weights += weight;
        point = glm::dvec2(1.6 * point.x + 1.2 * point.y, 1.6 * point.y - 1.2 * point.x) + 7.3;
    }
    return sum / weights;
}
