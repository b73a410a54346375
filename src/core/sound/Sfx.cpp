/*
 * Plays short effects through a bounded pool of instances and music through a list of sources that
 * fade into each other. PlayMusic makes one clip current and fades the others to silence, after
 * which End removes them. What is heard of music is the product of two factors: the volume, moved
 * by fades and the player's setting, and the level, which SinkMusic lowers for a while for all
 * pieces at once.
 */
#include "core/sound/Sfx.h"
#include "core/settings/CachedPrefs.h"

namespace {
constexpr double fadeTime = 0.6;

// One piece of music that is heard, or still fades out.
struct Music {
    explicit Music(Sound& clip) : source(clip) { source.SetVolume(0); }
    // The tween's callback holds this object's address, so it has to end before the object does.
    ~Music() { fade.Kill(); }
    void FadeTo(float volume)
    {
        fade.Kill();
        // Starting from the present volume lets a fade that replaces another go on without a jump.
        fade = Tween::Value(source.Volume(), volume, fadeTime, [this](float now) { source.SetVolume(now); });
    }

    SoundSource source;
    float volume = 1; // that the cue asked for
    Tween fade;
};

// The pointers keep each Music at its address when the vector grows; running fades rely on that.
std::vector<std::unique_ptr<Music>>& AllMusic()
{
    static auto& all = *new std::vector<std::unique_ptr<Music>>;
    return all;
}

Ref<Sound> current;
float room = 1; // for the music, of its volume
Tween sinking, rising;

Music* Find(const Sound* clip)
{
    for (const auto& music : AllMusic())
        if (clip && music->source.GetSound() == clip) return music.get();
    return nullptr;
}

void GiveRoom(float share)
{
    room = share;
    for (const auto& music : AllMusic()) music->source.SetLevel(share);
}

void End(Music* ended)
{
    if (Sound* clip = ended->source.GetSound()) {
        // Another clip may have become current during the fade, and that one must stay.
        if (current == clip) current = nullptr;
        ended->source.Stop();
        clip->DropData();
    }
    std::erase_if(AllMusic(), [ended](const auto& music) { return music.get() == ended; });
}
} // namespace

Event<std::string_view> Sfx::Heard;

float Sfx::volumeSfx()
{
    return CachedPrefs::Get("sfxVolume", 1.0f);
}

void Sfx::SetVolumeSfx(float volume)
{
    CachedPrefs::Set("sfxVolume", volume);
}

float Sfx::volumeMusic()
{
    return CachedPrefs::Get("musicVolume", 1.0f);
}

void Sfx::SetVolumeMusic(float volume)
{
    CachedPrefs::Set("musicVolume", volume);
    Music* music = Find(current.Get());
    if (!music || !music->source.IsPlaying()) return;
    music->fade.Kill(); // it would lead to the former volume
    music->source.SetVolume(music->volume * volume);
}

SfxInstance* Sfx::Play(Sound& clip, float volume, double delay)
{
    // With mostEffects instances in use there is none to lend, so the effect is dropped and the
    // caller gets null.
    SfxInstance* instance = pool().Get();
    if (instance) instance->Play(clip, volume, delay);
    return instance;
}

void Sfx::Stop(int number)
{
    // The loop is left right after Stop, so it doesn't matter if that changes items().
    for (const auto& instance : pool().items())
        if (instance->Number() == number) return instance->Stop();
}

void Sfx::PlayMusic(Sound& clip, bool loop, float volume, bool restart)
{
    Music* music = Find(&clip);
    // A clip that is still fading out is found here and rises again from its present volume.
    if (!music) music = AllMusic().emplace_back(std::make_unique<Music>(clip)).get();
    music->volume = volume;
    music->source.SetLooping(loop);
    // Music that starts while the rest is sunk begins just as low and rises with it.
    music->source.SetLevel(room);
    if (restart) music->source.Stop();
    music->source.Play();
    current = clip;

    for (const auto& other : AllMusic()) {
        // A piece that is asked for again while it fades out must lose that fade, or its OnDone
        // would end it.
        other->fade.Kill();
        if (other.get() == music) {
            if (music->source.Volume() != volumeMusic() * volume) music->FadeTo(volumeMusic() * volume);
        } else {
            other->FadeTo(0);
            // Removal waits for the end of the fade; erasing here would invalidate the loop's
            // iterator.
            other->fade.OnDone([ended = other.get()] { End(ended); });
        }
    }
}

void Sfx::StopMusic(const Sound& clip)
{
    // The piece stays in the list and may stay current, which is why other methods ask IsPlaying
    // as well.
    if (Music* music = Find(&clip)) music->source.Stop();
}

void Sfx::SinkMusic(double seconds)
{
    constexpr float sunk = 0.4f; // by 8 dB
    constexpr double down = 0.15, up = 1;
    sinking.Kill();
    rising.Kill();
    sinking = Tween::Value(room, sunk, down, GiveRoom);
    // The rise waits at least until the sinking is over, so the two never pull at room together.
    // With 0.05 seconds it starts at 0.15 and is complete at 1.15.
    rising = Tween::Value(sunk, 1, up, GiveRoom).SetDelay(std::max(seconds, down));
}

const Sound* Sfx::CurrentMusic()
{
    return current.Get();
}

float Sfx::MusicLevel(const Sound& clip)
{
    Music* music = Find(&clip);
    // A volume of 0.5 at a level of 0.4 gives 0.2.
    return music && music->source.IsPlaying() ? music->source.Volume() * music->source.Level() : 0;
}

ObjectPool<SfxInstance>& Sfx::pool()
{
    static auto& pool = *new ObjectPool<SfxInstance>(mostEffects, CreateInstance);
    return pool;
}

void Sfx::Init()
{
    while (!pool().items().empty()) pool().items().front()->Stop();
    // Destroying the pieces kills their fades too, so no End follows for them.
    AllMusic().clear();
    current = nullptr;
    sinking.Kill();
    rising.Kill();
    // Set directly, as no music is left that GiveRoom would have to tell.
    room = 1;
}
