/*
 * Plays a clip and returns itself to the pool, either when a timer runs out or when Stop is
 * called.
 */
#include "core/SfxInstance.h"
#include "core/Sfx.h"

void SfxInstance::Play(Sound& clip, float volume, double delay)
{
    static int lastNumber = 0;
    _number = ++lastNumber;
    _source.SetSound(&clip);
    _source.SetVolume(Sfx::volumeSfx() * volume);
    _source.Play(delay);
    _completion.Kill();
    // A clip of 2 seconds delayed by 1 is stopped after 3.4.
    _completion = Delay(clip.Length() * 1.2 + delay, [this] { Stop(); });
}

void SfxInstance::Stop()
{
    _completion.Kill();
    _source.Stop();
    Sfx::pool().Free(this);
}
