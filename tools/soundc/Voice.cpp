#include "Voice.h"
#include "Filters.h"
#include <algorithm>
#include <array>
#include <cmath>

namespace {
constexpr int Block = 16; // samples between two looks at what moves

float Sine(double turns)
{
    static const auto table = [] {
        std::array<float, 4097> values;
        for (int i = 0; i < 4097; i++) values[i] = float(std::sin(2 * std::numbers::pi * i / 4096));
        return values;
    }();
    const double place = (turns - std::floor(turns)) * 4096;
    const int left = int(place);
    return table[left] + (table[left + 1] - table[left]) * float(place - left);
}

// Rounds off a step of a saw or pulse wave, which would otherwise sound harsh.
float StepRounding(double phase, double step)
{
    if (phase < step) return phase /= step, float(phase + phase - phase * phase - 1);
    if (phase > 1 - step) return phase = (phase - 1) / step, float(phase * phase + phase + phase + 1);
    return 0;
}

float Saw(double phase, double step)
{
    return float(2 * phase - 1) - StepRounding(phase, step);
}

double Gain(double decibels)
{
    return std::pow(10, decibels / 20);
}

struct Formants {
    char letter;
    std::array<double, 4> hertz;
    double loud;
};
constexpr Formants vowelTable[] = {
    {'a', {730, 1090, 2440, 3400}, 1},    {'e', {530, 1840, 2480, 3500}, 1}, {'i', {290, 2250, 3010, 3700}, 1},
    {'o', {550, 840, 2410, 3300}, 1},     {'u', {310, 780, 2240, 3300}, 1},  {'@', {500, 1450, 2500, 3500}, 1},
    {'m', {250, 1050, 2200, 3200}, 0.35},
};

const Formants& FormantsOf(char letter)
{
    return *std::find_if(std::begin(vowelTable), std::end(vowelTable),
                         [letter](const Formants& one) { return one.letter == letter; });
}

// A throat: pulses of air, then the hollows of the mouth, which move from vowel to vowel.
class Throat {
public:
    explicit Throat(const Layer& layer) : _vowels(layer.vowels)
    {
        if (_vowels.empty()) _vowels = {{0, 'a'}};
    }

    void Shape(double time, double size)
    {
        auto next = std::find_if(_vowels.begin(), _vowels.end(), [time](const auto& one) { return one.time > time; });
        const auto& to = next == _vowels.end() ? _vowels.back() : *next;
        const auto& from = next == _vowels.begin() ? to : *(next - 1);
        double share = to.time > from.time ? std::clamp((time - from.time) / (to.time - from.time), 0.0, 1.0) : 0;
        share = share * share * (3 - 2 * share);
        const Formants &a = FormantsOf(from.letter), &b = FormantsOf(to.letter);
        constexpr double bandwidths[] = {80, 100, 140, 220};
        for (int i = 0; i < 4; i++)
            _hollows[i].Set((a.hertz[i] + (b.hertz[i] - a.hertz[i]) * share) / size, bandwidths[i] / std::sqrt(size));
        _loud = float(a.loud + (b.loud - a.loud) * share);
    }

    float Run(double phase, float breath, Random& random)
    {
        // The air streams while the folds are open and is cut off when they close.
        constexpr double open = 0.62;
        const double part = phase / open;
        const float flow = part < 1 ? float(part * part * (1 - part) * 6.75) : 0;
        const float pulse = (flow - _flow) * 14;
        _flow = flow;
        float sound = pulse * (1 - breath) + random.Noise() * breath * (0.12f + 0.35f * flow);
        for (Resonator& hollow : _hollows) sound = hollow.Run(sound);
        return sound * _loud;
    }

private:
    std::vector<Layer::Vowel> _vowels;
    std::array<Resonator, 4> _hollows;
    float _flow = 0, _loud = 1;
};

// Something struck: each of its modes swings on by itself.
class Body {
public:
    Body(const Layer& layer, double decay)
    {
        for (const Layer::Mode& mode : layer.modes)
            _modes.push_back({mode.ratio, float(Gain(mode.level)), std::pow(0.001, 1 / (decay * mode.decay * Rate))});
    }

    void Tune(double hertz)
    {
        for (Mode& mode : _modes) {
            const double turn = 2 * std::numbers::pi * hertz * mode.ratio / Rate;
            const bool isHeard = hertz * mode.ratio < Rate * 0.42;
            mode.cosine = float(isHeard ? mode.fall * std::cos(turn) : 0);
            mode.sine = float(isHeard ? mode.fall * std::sin(turn) : 0);
        }
    }

    float Run()
    {
        float sum = 0;
        for (Mode& mode : _modes) {
            const float x = mode.x * mode.cosine - mode.y * mode.sine;
            mode.y = mode.x * mode.sine + mode.y * mode.cosine;
            mode.x = x;
            sum += mode.y * mode.level;
        }
        return sum;
    }

private:
    struct Mode {
        double ratio;
        float level;
        double fall;
        float x = 1, y = 0, cosine = 1, sine = 0;
    };
    std::vector<Mode> _modes;
};

struct Envelope {
    double attack, hold, decay;
    bool isStruck; // a body decays by itself

    double At(double time) const
    {
        if (time < attack) return 0.5 - 0.5 * std::cos(std::numbers::pi * time / attack);
        time -= attack + hold;
        return time < 0 || isStruck ? 1 : std::pow(10, -3 * time / decay);
    }
    double Length() const { return attack + hold + decay * 1.15; }
};
} // namespace

std::vector<float> PlayNote(const Layer& layer, double semitones, double seconds, Random& random)
{
    const Line pitch = layer.pitch.Draw(random), lowpass = layer.lowpass.Draw(random),
               highpass = layer.highpass.Draw(random), band = layer.band.Draw(random),
               narrow = layer.narrow.Draw(random), shape = layer.shape.Draw(random), width = layer.width.Draw(random),
               vibrato = layer.vibrato.Draw(random), tremolo = layer.tremolo.Draw(random),
               modIndex = layer.modIndex.Draw(random), ring = layer.ring.Draw(random),
               breath = layer.breath.Draw(random), growl = layer.growl.Draw(random), size = layer.size.Draw(random),
               drive = layer.drive.Draw(random), bright = layer.bright.Draw(random),
               vibratoRate = layer.vibratoRate.Draw(random), tremoloRate = layer.tremoloRate.Draw(random);
    const double tune = layer.tune.DrawStart(random) + semitones;
    const double modRatio = layer.modRatio.DrawStart(random);
    const float level = float(Gain(layer.level.DrawStart(random)));

    const bool isBody = layer.wave == "body", isThroat = layer.wave == "throat", isNoise = layer.wave == "noise",
               isCrackle = layer.wave == "crackle", isSaw = layer.wave == "saw", isPulse = layer.wave == "pulse",
               isTriangle = layer.wave == "triangle";
    Envelope envelope{layer.attack.DrawStart(random), layer.hold.DrawStart(random), layer.decay.DrawStart(random),
                      isBody};
    if (layer.sustained) envelope.hold = std::fmax(0, seconds - envelope.attack);

    const int length = int(envelope.Length() * Rate);
    std::vector<float> samples(length);
    Throat throat(layer);
    Body body(layer, envelope.decay);
    Filter low, high, middle;
    const bool hasLow = lowpass.At(0) > 0, hasHigh = highpass.At(0) > 0, hasBand = band.At(0) > 0;
    const bool isShaped = !shape.IsConstant() || tremolo.At(0) > 0 || !tremolo.IsConstant();

    double phase = isThroat || isNoise ? 0 : 0.5 * (isSaw || isPulse), other = 0, ringPhase = 0, growlPhase = 0;
    double vibratoPhase = random.Draw(), tremoloPhase = 0.75, waver = 0, lastWaver = 0;
    float loud = 0, crackle = 0;
    for (int start = 0; start < length; start += Block) {
        const int end = std::min(start + Block, length);
        const double time = start / Rate, nextTime = end / Rate;

        // What moves.
        double octaves = pitch.At(time) + tune / 12;
        if (double depth = vibrato.At(time)) {
            vibratoPhase += vibratoRate.At(time) * Block / Rate;
            octaves += depth / 1200 * Sine(vibratoPhase);
        }
        if (isThroat) { // no throat is steady
            if (start % (Block * 160) == 0) lastWaver = waver, waver = random.Noise() * 0.014;
            octaves += lastWaver + (waver - lastWaver) * (start / Block % 160) / 160.0;
        }
        const double hertz = std::exp2(octaves), step = hertz / Rate;
        const double envelopeNow = envelope.At(nextTime);
        double aim = level * envelopeNow;
        if (isShaped) {
            aim *= std::fmax(0, shape.At(nextTime));
            tremoloPhase += tremoloRate.At(time) * Block / Rate;
            aim *= 1 - tremolo.At(time) * (0.5 + 0.5 * Sine(tremoloPhase));
        }
        if (end == length) aim = 0;
        const float rise = (float(aim) - loud) / (end - start);
        if (hasLow) low.Set(std::exp2(lowpass.At(time) + bright.At(time) * envelopeNow), narrow.At(time));
        if (hasHigh) high.Set(std::exp2(highpass.At(time)), 0.7);
        if (hasBand) middle.Set(std::exp2(band.At(time)), narrow.At(time));
        if (isBody && (start == 0 || !pitch.IsConstant() || vibrato.At(time) != 0)) body.Tune(hertz);
        if (isThroat) throat.Shape(time, size.At(time));
        const double index = modIndex.At(time) / (2 * std::numbers::pi), ringStep = ring.At(time) / Rate;
        const float breathNow = float(breath.At(time)), growlNow = float(growl.At(time));
        const float push = float(Gain(drive.At(time)));
        const double pulseWidth = width.At(time);

        for (int i = start; i < end; i++) {
            float sample;
            phase += step;
            if (phase >= 1) phase -= std::floor(phase);
            if (isNoise)
                sample = random.Noise();
            else if (isBody)
                sample = body.Run();
            else if (isThroat) {
                sample = throat.Run(phase, breathNow, random);
                if (growlNow > 0) {
                    growlPhase += step * 0.5;
                    sample *= 1 - growlNow * (0.5f + 0.5f * Sine(growlPhase)) * (0.8f + 0.2f * random.Noise());
                }
            } else if (isCrackle) {
                crackle = random.Draw() < step ? random.Noise() * 2 : crackle * 0.6f;
                sample = crackle;
            } else if (isSaw)
                sample = Saw(phase, step);
            else if (isPulse) {
                double shifted = phase + pulseWidth;
                sample = 0.5f * (Saw(phase, step) - Saw(shifted - std::floor(shifted), step));
            } else if (isTriangle)
                sample = float(4 * std::fabs(phase - 0.5) - 1);
            else {
                other += step * modRatio;
                sample = Sine(phase + (index != 0 ? index * Sine(other) : 0));
            }
            if (ringStep > 0) sample *= Sine(ringPhase += ringStep);
            if (push != 1) sample = std::tanh(sample * push);
            if (hasBand) sample = middle.Band(sample);
            if (hasLow) sample = low.Low(sample);
            if (hasHigh) sample = high.High(sample);
            loud += rise;
            samples[i] = sample * loud;
        }
    }
    return samples;
}
