#include "core/sound/SfxInstance.h"
#include "core/sound/Sfx.h"
#include <cmath>
#include <random>

namespace {
constexpr double longestTouch = 0.36; // seconds

// No two touches sound the same: pitch differs by up to 2 %, the level by 1.5 dB. What lasts longer may have a tone,
// which stays in tune with the music.
void Vary(SoundSource& source, bool isTouch)
{
    static std::minstd_rand chance; // its own: no match may depend on what is heard
    std::uniform_real_distribution<float> share(-1, 1);
    source.SetSpeed(isTouch ? 1 + 0.02f * share(chance) : 1);
    source.SetLevel(isTouch ? std::pow(10.0f, 1.5f / 20 * share(chance)) : 1);
}
} // namespace

void SfxInstance::Play(Sound& clip, float volume, double delay)
{
    static int lastNumber = 0;
    _number = ++lastNumber;
    _source.SetSound(&clip);
    _source.SetVolume(Sfx::volumeSfx() * volume);
    Vary(_source, clip.Length() < longestTouch);
    _source.Play(delay);
    _completion.Kill();
    _completion = Delay(clip.Length() * 1.2 + delay, [this] { Stop(); });
}

void SfxInstance::Stop()
{
    _completion.Kill();
    _source.Stop();
    Sfx::pool().Free(this);
}
