/*
 * Measures how loud a stereo sound is to the ear and brings it to a wanted level. Both loudness
 * measures weight each side with the same filters and turn the summed power into LUFS, while
 * headroom, amplifying and limiting work on plain samples. Limiting belongs last, since amplifying
 * afterwards could lift peaks beyond the limit again.
 */
#include "Loudness.h"
#include "Filters.h"
#include <algorithm>
#include <deque>

namespace {
// The ear's sensitivity after ITU-R BS.1770, at 48 kHz.
std::vector<double> Heard(const std::vector<float>& samples)
{
    struct Stage {
        double b0, b1, b2, a1, a2, s1 = 0, s2 = 0;
        double Run(double in)
        {
            const double out = b0 * in + s1;
            s1 = b1 * in - a1 * out + s2;
            s2 = b2 * in - a2 * out;
            return out;
        }
    };
    // The coefficients hold for 48 kHz only. Both stages start from silence at each call.
    Stage head{1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585};
    Stage low{1, -2, 1, -1.99004745483398, 0.99007225036621};
    std::vector<double> heard(samples.size());
    for (std::size_t i = 0; i < samples.size(); i++) heard[i] = low.Run(head.Run(samples[i]));
    return heard;
}

double Loudness(double power)
{
    return -0.691 + 10 * std::log10(power + 1e-12);
}
} // namespace

double LoudestMoment(const Stereo& sound)
{
    const std::size_t moment = std::size_t(0.2 * rate);
    const auto left = Heard(sound.left), right = Heard(sound.right);
    auto power = [&](std::size_t i) { return left[i] * left[i] + right[i] * right[i]; };
    double sum = 0, most = 0;
    // The window slides: each step adds the newest power and takes off the one that has just left.
    // A shorter sound is still divided by the full window, so 0.05 s of steady noise measures 6 dB
    // below its own mean.
    for (std::size_t i = 0; i < left.size(); i++) {
        sum += power(i);
        if (i >= moment) sum -= power(i - moment);
        most = std::max(most, sum);
    }
    return Loudness(most / moment);
}

double WholeLoudness(const Stereo& sound)
{
    double sum = 0;
    for (double one : Heard(sound.left)) sum += one * one;
    for (double one : Heard(sound.right)) sum += one * one;
    return Loudness(sum / sound.Length());
}

double Headroom(const Stereo& sound, float highest)
{
    // The floor keeps silence from dividing by zero. A peak of 0.5 under 0.87 leaves 4.8 dB; a
    // peak beyond the highest value gives a negative result.
    float most = 1e-9f;
    for (const auto* side : {&sound.left, &sound.right})
        for (float sample : *side) most = std::max(most, std::fabs(sample));
    return 20 * std::log10(highest / most);
}

void Amplify(Stereo& sound, double decibels)
{
    const float gain = float(std::pow(10, decibels / 20));
    for (auto* side : {&sound.left, &sound.right})
        for (float& sample : *side) sample *= gain;
}

void Limit(Stereo& sound, float highest)
{
    const std::size_t length = sound.Length(), reach = std::size_t(0.0015 * rate), window = 2 * reach + 1;
    auto allowed = [&](std::size_t i) {
        return std::min(1.0f, highest / std::max({std::fabs(sound.left[i]), std::fabs(sound.right[i]), 1e-9f}));
    };
    // The least that is allowed within reach, then its mean over as long, which never exceeds what each moment allows.
    std::vector<float> least(length);
    // Holds places whose allowed gain rises from front to back, so the front is the least in the
    // window. The loop runs on by the reach to settle the last samples.
    std::deque<std::size_t> low;
    for (std::size_t i = 0; i < length + reach; i++) {
        if (i < length) {
            while (!low.empty() && allowed(low.back()) >= allowed(i)) low.pop_back();
            low.push_back(i);
        }
        if (i < reach) continue;
        if (low.front() + 2 * reach < i) low.pop_front();
        least[i - reach] = allowed(low.front());
    }
    // An empty sound leaves here too, before the clamp below would get an upper bound of -1.
    if (std::all_of(least.begin(), least.end(), [](float gain) { return gain == 1; })) return;
    double sum = 0;
    auto at = [&](std::ptrdiff_t i) {
        return double(least[std::clamp<std::ptrdiff_t>(i, 0, std::ptrdiff_t(length) - 1)]);
    };
    for (std::ptrdiff_t i = -std::ptrdiff_t(reach); i <= std::ptrdiff_t(reach); i++) sum += at(i);
    for (std::size_t i = 0; i < length; i++) {
        const float gain = float(sum / window);
        sum += at(std::ptrdiff_t(i + reach + 1)) - at(std::ptrdiff_t(i) - std::ptrdiff_t(reach));
        sound.left[i] *= gain;
        sound.right[i] *= gain;
    }
}
