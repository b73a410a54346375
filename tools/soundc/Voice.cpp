/*
 * Computes the samples of a single note. All settings are drawn once at the start; then the note
 * advances in short blocks, where pitch, filters and loudness are set, and sample by sample within
 * them. The layer's wave picks the source, whose sound passes ring, drive and filters before the
 * loudness is applied. One random source serves everything, so the order in which it is asked is
 * part of the sound: an added or moved draw changes all that follows.
 */
#include "Voice.h"
#include "Filters.h"
#include <algorithm>
#include <array>
#include <cmath>

namespace {
constexpr int block = 16; // samples between two looks at what moves

// Takes whole turns, not radians: 0.25 gives 1, and -0.25 is brought to 0.75 and gives -1. The
// table has one value more than its 4096 steps, so that place 4095 still has a right neighbour to
// blend with.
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
    // Works on one step on either side of the jump. Just before it the correction nears 1 and just
    // after it is -1; Saw subtracts it, so both ends meet at 0 instead of leaping from 1 to -1.
    if (phase < step) return phase /= step, float(phase + phase - phase * phase - 1);
    if (phase > 1 - step) return phase = (phase - 1) / step, float(phase * phase + phase + phase + 1);
    return 0;
}

float Saw(double phase, double step)
{
    return float(2 * phase - 1) - StepRounding(phase, step);
}

// 0 dB gives 1, 20 dB gives 10, and -6 dB about a half.
double Gain(double decibels)
{
    return std::pow(10, decibels / 20);
}

// How a mouth stands. What hisses does so at its teeth or lips, past all hollows.
struct Formants {
    char letter;
    std::array<double, 4> hertz;
    // With voice at 1 the layer's own breath counts; at 0 the pulses vanish and only air is left.
    double loud, voice = 1;
    double hiss = 0, hissHertz = 4000;
};
constexpr Formants vowelTable[] = {
    {'a', {730, 1090, 2440, 3400}, 1},
    {'e', {530, 1840, 2480, 3500}, 1},
    {'i', {290, 2250, 3010, 3700}, 1},
    {'o', {550, 840, 2410, 3300}, 1},
    {'u', {310, 780, 2240, 3300}, 1},
    {'@', {500, 1450, 2500, 3500}, 1},
    {'m', {250, 1050, 2200, 3200}, 0.35},
    {'n', {250, 1450, 2450, 3300}, 0.4},
    {'h', {600, 1350, 2500, 3500}, 0.9, 0, 0.02, 5000},
    {'s', {400, 1600, 2600, 3600}, 0.1, 0, 0.35, 6400},
    {'f', {350, 1100, 2300, 3400}, 0.1, 0, 0.12, 4200},
    {'t', {400, 1700, 2700, 3600}, 0.3, 0, 0.5, 4600},
    {'k', {350, 1900, 2500, 3500}, 0.4, 0, 0.45, 2300},
    {'p', {350, 900, 2200, 3300}, 0.5, 0, 0.25, 1000},
    {'-', {500, 1450, 2500, 3500}, 0, 0},
};

// Only letters of the table may come here: the result is used without asking whether one was
// found.
const Formants& FormantsOf(char letter)
{
    return *std::find_if(std::begin(vowelTable), std::end(vowelTable),
                         [letter](const Formants& one) { return one.letter == letter; });
}

// A throat: pulses of air, then the hollows of the mouth, which move from vowel to vowel.
class Throat {
public:
    // Keeps its own list of vowels, so that it can fill in an "a" when the layer has none, but
    // only refers to the random source, which must outlive it.
    Throat(const Layer& layer, Random& random) : _vowels(layer.vowels), _random(random)
    {
        _air.Set(4200, 0.7);
        if (_vowels.empty()) _vowels = {{0, 'a'}};
    }

    // Sets the mouth for the coming block and must run before the first Run. The vowels have to be
    // in order of time. Before the first and after the last, both sides are the same vowel, so the
    // mouth stands still.
    void Shape(double time, double size)
    {
        auto next = std::find_if(_vowels.begin(), _vowels.end(), [time](const auto& one) { return one.time > time; });
        const auto& to = next == _vowels.end() ? _vowels.back() : *next;
        const auto& from = next == _vowels.begin() ? to : *(next - 1);
        double share = to.time > from.time ? std::clamp((time - from.time) / (to.time - from.time), 0.0, 1.0) : 0;
        // Leaves and reaches each vowel gently: a quarter of the way in time is 0.16 of the way in
        // shape, the middle stays 0.5.
        share = share * share * (3 - 2 * share);
        const Formants &a = FormantsOf(from.letter), &b = FormantsOf(to.letter);
        // A bigger throat lowers all hollows: at size 1.25 the 730 Hz of an "a" become 584.
        constexpr double bandwidths[] = {80, 100, 140, 220};
        for (int i = 0; i < 4; i++)
            _hollows[i].Set((a.hertz[i] + (b.hertz[i] - a.hertz[i]) * share) / size, bandwidths[i] / std::sqrt(size));
        // A throat has one more every thousand hertz. They hardly move, but without them it speaks through a blanket.
        for (std::size_t i = 4; i < _hollows.size(); i++)
            _hollows[i].Set((double(i) * 1000 + 450) / size, 110 + 35 * double(i));
        auto between = [share](double left, double right) { return float(left + (right - left) * share); };
        _loud = between(a.loud, b.loud);
        _voice = between(a.voice, b.voice);
        _hiss = between(a.hiss, b.hiss);
        // The hiss takes its pitch from the letter that hisses more and doesn't glide, so an "s"
        // fades into a vowel at 6400 Hz instead of sweeping down.
        _teeth.Set((a.hiss > b.hiss ? a : b).hissHertz / std::sqrt(size), 1.2);
    }

    float Run(double phase, float breath)
    {
        // A phase smaller than the last one means that a new turn has begun, so the strength
        // changes once a pulse and not within it.
        if (phase < _phase) _push = 1 + 0.07f * _random.Noise(); // no two pulses are alike
        _phase = phase;
        // The air streams while the folds are open and is cut off when they close.
        constexpr double open = 0.62;
        const double part = phase / open;
        // The 6.75 brings the peak, two thirds into the open part, to exactly 1. The curve falls
        // steeply towards its end, which gives the pulse its bright edge.
        const float flow = part < 1 ? float(part * part * (1 - part) * 6.75) * _push : 0;
        const float rise = (flow - _flow) * 14, pulse = rise + 3 * (rise - _rise); // with the edge of a voice near by
        _flow = flow;
        _rise = rise;
        const float air = _random.Noise();
        // With voice at 1 breath stays as it is, at 0 it becomes 1. Breath 0.2 at voice 0.5 gives
        // 0.6.
        breath = 1 - (1 - breath) * _voice;
        float sound = pulse * (1 - breath) + air * breath * (0.12f + 0.35f * flow * _voice);
        // The hollows stand in a row, each shaping what the one before let through.
        for (Resonator& hollow : _hollows) sound = hollow.Run(sound);
        // What one hears of air above the hollows.
        return sound * _loud + _teeth.Band(air) * _hiss + _air.High(air) * 0.012f * (0.3f + flow) * _loud;
    }

private:
    std::vector<Layer::Vowel> _vowels;
    std::array<Resonator, 12> _hollows;
    Filter _teeth, _air;
    Random& _random;
    double _phase = 0;
    float _flow = 0, _rise = 0, _push = 1, _loud = 1, _voice = 1, _hiss = 0;
};

// Something struck or scraped: each of its modes swings on by itself. Every blow hits another spot.
class Body {
public:
    // A struck body starts with its modes already swinging; a scraped one starts at rest and is
    // driven by noise for the length of the scrape.
    Body(const Layer& layer, double decay, double force, double scrape, Random& random)
        : _push(int(scrape * rate)), _driven(_push)
    {
        for (const Layer::Mode& mode : layer.modes) {
            // Harder blows lift a mode by its octaves above the first: 10 dB more force gives a
            // mode of ratio 4 another 3 dB.
            const double harder = force * 0.15 * std::log2(std::fmax(mode.ratio, 1)); // wakes the high modes
            const double fall = decay * mode.decay * random.Draw(0.92, 1.08);
            // The third value is what a mode keeps from one sample to the next, so that it has
            // fallen by 60 dB after its own decay time.
            _modes.push_back({mode.ratio * random.Draw(0.999, 1.001),
                              float(Gain(mode.level + harder + random.Draw(-1, 1))), std::pow(0.001, 1 / (fall * rate)),
                              scrape > 0 ? 0.0f : 1.0f});
        }
    }

    // Must run before the first Run, as untuned modes don't turn. It changes only the turn per
    // sample, not the swing itself, so the pitch may move while the body sounds.
    void Tune(double hertz)
    {
        for (Mode& mode : _modes) {
            const double turn = 2 * std::numbers::pi * hertz * mode.ratio / rate;
            // Modes near or above half the sample rate would come back as wrong, lower tones, so
            // they are silenced. This also wipes their swing.
            const bool isHeard = hertz * mode.ratio < rate * 0.42;
            mode.cosine = float(isHeard ? mode.fall * std::cos(turn) : 0);
            mode.sine = float(isHeard ? mode.fall * std::sin(turn) : 0);
        }
    }

    float Run(Random& random)
    {
        float sum = 0, push = 0;
        if (_driven > 0) {
            const double place = double(_driven--) / _push;
            // The noise swells and fades over the scrape. Dividing by the root of its length keeps
            // a long scrape from waking the modes much more than a short one.
            push = random.Noise() * float(std::sin(std::numbers::pi * place)) * 2 / std::sqrt(float(_push));
        }
        for (Mode& mode : _modes) {
            // Each mode is a point turning on a shrinking circle. The new x waits in a variable
            // because y still needs the old one.
            const float x = mode.x * mode.cosine - mode.y * mode.sine + push;
            mode.y = mode.x * mode.sine + mode.y * mode.cosine;
            mode.x = x;
            // Listening to y, which starts at 0, lets even a struck body begin without a click.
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
    // The order matters: the second is initialized from the first.
    int _push, _driven; // samples
};

// Goes its own way, slowly: nobody holds a tone still.
class Drift {
public:
    double Next(Random& random)
    {
        // Every 430 calls the goal reached becomes the start and a new one is drawn. The first
        // start is 0, so a note begins in tune.
        if (_step++ % steps == 0) _from = _to, _to = random.Noise();
        const double share = double((_step - 1) % steps) / steps;
        return _from + (_to - _from) * share * share * (3 - 2 * share);
    }

private:
    static constexpr int steps = 430; // blocks, 0.14 s
    int _step = 0;
    double _from = 0, _to = 0;
};

struct Envelope {
    double attack, hold, decay;
    bool isStruck; // a body decays by itself

    double At(double time) const
    {
        // With no attack this line is never reached, so nothing is divided by zero.
        if (time < attack) return 0.5 - 0.5 * std::cos(std::numbers::pi * time / attack);
        time -= attack + hold;
        return time < 0 || isStruck ? 1 : std::pow(10, -3 * time / decay);
    }
    // The decay falls by 60 dB in its time; the extra 15 percent takes it to about -69 dB before
    // the end.
    double Length() const { return attack + hold + decay * 1.15; }
};
} // namespace

std::vector<float> PlayNote(const Layer& layer, double semitones, double seconds, double force, Random& random)
{
    const Line pitch = layer.pitch.Draw(random), lowpass = layer.lowpass.Draw(random),
               highpass = layer.highpass.Draw(random), band = layer.band.Draw(random),
               narrow = layer.narrow.Draw(random), shape = layer.shape.Draw(random), width = layer.width.Draw(random),
               vibrato = layer.vibrato.Draw(random), tremolo = layer.tremolo.Draw(random),
               modIndex = layer.modIndex.Draw(random), ring = layer.ring.Draw(random),
               breath = layer.breath.Draw(random), growl = layer.growl.Draw(random), size = layer.size.Draw(random),
               drive = layer.drive.Draw(random), bright = layer.bright.Draw(random),
               vibratoRate = layer.vibratoRate.Draw(random), tremoloRate = layer.tremoloRate.Draw(random);
    const double waver = layer.waver.DrawStart(random);
    const double tune = layer.tune.DrawStart(random) + semitones;
    const double modRatio = layer.modRatio.DrawStart(random);
    force += layer.force.DrawStart(random);
    const float level = float(Gain(layer.level.DrawStart(random) + force));
    // In octaves and as a factor: 14 dB more force opens the lowpass by an octave, 30 dB halve the
    // decay.
    const double brighter = force / 14, shorter = std::exp2(-force / 30);

    const bool isBody = layer.wave == "body", isThroat = layer.wave == "throat", isNoise = layer.wave == "noise",
               isCrackle = layer.wave == "crackle", isSaw = layer.wave == "saw", isPulse = layer.wave == "pulse",
               isTriangle = layer.wave == "triangle";
    // With ringing at 0.5, a note one octave below A4 decays 1.41 times as long.
    const double low = std::log2(440) - pitch.At(0) - tune / 12; // octaves below A4
    Envelope envelope{layer.attack.DrawStart(random), layer.hold.DrawStart(random),
                      layer.decay.DrawStart(random) * shorter * std::exp2(low * layer.ringing), isBody};
    // The decay begins when the given seconds are over. Layers that aren't sustained ignore the
    // seconds and sound as long as their envelope says.
    if (layer.sustained) envelope.hold = std::fmax(0, seconds - envelope.attack);

    const int length = int(envelope.Length() * rate);
    std::vector<float> samples(length);
    Throat throat(layer, random);
    Body body(layer, envelope.decay, force, layer.scrape.DrawStart(random), random);
    Filter soft, high, middle;
    Drift sharp, strong;
    // Whether a filter takes part is decided by its value at the start and holds for the whole
    // note.
    const bool hasLow = lowpass.At(0) > 0, hasHigh = highpass.At(0) > 0, hasBand = band.At(0) > 0;
    const bool isShaped = !shape.IsConstant() || tremolo.At(0) > 0 || !tremolo.IsConstant();

    double phase = isThroat || isNoise ? 0 : 0.5 * (isSaw || isPulse), other = 0, ringPhase = 0, growlPhase = 0;
    // At three quarters of a turn the tremolo takes nothing away, so each note starts at full
    // strength.
    double vibratoPhase = random.Draw(), tremoloPhase = 0.75;
    float loud = 0, crackle = 0;
    for (int start = 0; start < length; start += block) {
        const int end = std::min(start + block, length);
        // Pitch and filters use the block's start; loudness aims at its end, which the ramp below
        // reaches with the last sample.
        const double time = start / rate, nextTime = end / rate;

        // What moves.
        double octaves = pitch.At(time) + tune / 12;
        if (double depth = vibrato.At(time)) {
            vibratoPhase += vibratoRate.At(time) * block / rate;
            octaves += depth / 1200 * Sine(vibratoPhase);
        }
        // Voices always waver, by at least 17 cents, even if the layer asks for none.
        if (waver > 0 || isThroat) octaves += sharp.Next(random) * std::fmax(waver, isThroat * 17) / 1200;
        const double hertz = std::exp2(octaves), step = hertz / rate;
        const double envelopeNow = envelope.At(nextTime);
        double aim = level * envelopeNow;
        if (isShaped) {
            aim *= std::fmax(0, shape.At(nextTime));
            tremoloPhase += tremoloRate.At(time) * block / rate;
            aim *= 1 - tremolo.At(time) * (0.5 + 0.5 * Sine(tremoloPhase));
        }
        if (waver > 0) aim *= Gain(strong.Next(random) * waver / 10);
        // The last block runs down to silence, as what is left of the decay would otherwise break
        // off with a click.
        if (end == length) aim = 0;
        const float rise = (float(aim) - loud) / (end - start);
        // The filter also follows the envelope, so a note with a positive `bright` grows duller as
        // it fades.
        if (hasLow) soft.Set(std::exp2(lowpass.At(time) + brighter + bright.At(time) * envelopeNow), narrow.At(time));
        if (hasHigh) high.Set(std::exp2(highpass.At(time)), 0.7);
        if (hasBand) middle.Set(std::exp2(band.At(time)), narrow.At(time));
        // Tuning costs a sine and a cosine for each mode, so without a moving pitch line or
        // vibrato it happens once.
        if (isBody && (start == 0 || !pitch.IsConstant() || vibrato.At(time) != 0)) body.Tune(hertz);
        if (isThroat) throat.Shape(time, size.At(time));
        // From radians to turns, which Sine expects: an index of 6.28 swings the phase by one
        // whole turn.
        const double index = modIndex.At(time) / (2 * std::numbers::pi), ringStep = ring.At(time) / rate;
        const float breathNow = float(breath.At(time)), growlNow = float(growl.At(time));
        const float push = float(Gain(drive.At(time)));
        const double pulseWidth = width.At(time);

        for (int i = start; i < end; i++) {
            float sample;
            phase += step;
            // Throat finds its new pulses by this wrap, and the saw's rounding needs a phase
            // between 0 and 1.
            if (phase >= 1) phase -= std::floor(phase);
            if (isNoise)
                sample = random.Noise();
            else if (isBody)
                sample = body.Run(random);
            else if (isThroat) {
                sample = throat.Run(phase, breathNow);
                if (growlNow > 0) {
                    // At half the pitch every other period comes out weaker, which is heard as a
                    // rough tone an octave below.
                    growlPhase += step * 0.5;
                    sample *= 1 - growlNow * (0.5f + 0.5f * Sine(growlPhase)) * (0.8f + 0.2f * random.Noise());
                }
            } else if (isCrackle) {
                // The chance of a new crack grows with the pitch, which here sets how dense the
                // crackling is. Each one dies away within a few samples.
                crackle = random.Draw() < step ? random.Noise() * 2 : crackle * 0.6f;
                sample = crackle;
            } else if (isSaw) // a bow scratches while it holds the string
                sample = Saw(phase, step) + breathNow * random.Noise() * float(1 - phase);
            else if (isPulse) {
                double shifted = phase + pulseWidth;
                // Two saws a pulse width apart cancel to two levels whose mean is 0: a width of
                // 0.25 gives -0.25 for three quarters of a turn and 0.75 for the rest.
                sample = 0.5f * (Saw(phase, step) - Saw(shifted - std::floor(shifted), step));
            } else if (isTriangle)
                sample = float(4 * std::fabs(phase - 0.5) - 1);
            else {
                other += step * modRatio;
                sample = Sine(phase + (index != 0 ? index * Sine(other) : 0));
            }
            if (ringStep > 0) sample *= Sine(ringPhase += ringStep);
            // Drive comes before the filters, so that they can soften the overtones it adds. At 0
            // dB it is skipped, as tanh would still bend the wave.
            if (push != 1) sample = std::tanh(sample * push);
            if (hasBand) sample = middle.Band(sample);
            if (hasLow) sample = soft.Low(sample);
            if (hasHigh) sample = high.High(sample);
            loud += rise;
            samples[i] = sample * loud;
        }
    }
    return samples;
}
