/*
 * Gives out sounds as 16-bit stereo samples at one common rate. Short files are decoded when the
 * sound is made, longer ones in the background at the first call of Data, which returns null until
 * they are ready, so the caller has to ask again.
 */
#include "engine/sound/Sound.h"
#include "engine/base/Unattended.h"
#include "engine/base/Worker.h"
#include <SDL.h>
#include <sndfile.h>
#include <stdexcept>

namespace {
constexpr double shortLength = 5; // seconds

struct SoundFile {
    explicit SoundFile(const std::string& path) : file(sf_open(path.c_str(), SFM_READ, &facts))
    {
        if (!file) throw std::runtime_error(sf_strerror(nullptr));
    }
    ~SoundFile() { sf_close(file); }
    // Must stand before the file: members are set up in this order, and sf_open fills in these
    // facts.
    SF_INFO facts{};
    SNDFILE* file;
};

Sound::Samples Decode(const std::string& path)
{
    if (isUnattended) return {};
    SoundFile source(path);
    Sound::Samples raw(std::size_t(source.facts.frames) * source.facts.channels);
    // Cut to the frames really read, which may be fewer than the header promised.
    raw.resize(std::size_t(sf_readf_short(source.file, raw.data(), source.facts.frames)) * source.facts.channels);

    SDL_AudioCVT change;
    if (SDL_BuildAudioCVT(&change, AUDIO_S16SYS, Uint8(source.facts.channels), source.facts.samplerate, AUDIO_S16SYS, 2,
                          Sound::rate) < 0)
        throw std::runtime_error(SDL_GetError());
    if (!change.needed) return raw;
    change.len = int(raw.size() * 2);
    // SDL converts in place and needs len_mult times the room. The pointer is taken afterwards, as
    // resizing may move the samples.
    raw.resize(raw.size() * std::size_t(change.len_mult));
    change.buf = reinterpret_cast<Uint8*>(raw.data());
    SDL_ConvertAudio(&change);
    // The length comes back in bytes, two for each sample.
    raw.resize(std::size_t(change.len_cvt) / 2);
    raw.shrink_to_fit();
    return raw;
}
} // namespace

Sound::Sound(std::string file) : _file(std::move(file))
{
    SoundFile source(_file);
    // Taken from the header, so the length is known even while the samples are not.
    _length = double(source.facts.frames) / source.facts.samplerate;
    if (_length <= shortLength) _data = std::make_shared<Samples>(Decode(_file));
}

Sound::Sound(Samples samples)
    : _length(double(samples.size() / 2) / rate), _data(std::make_shared<Samples>(std::move(samples)))
{
}

void Sound::DropData()
{
    // Samples handed over directly have no file to be read from again, so they stay.
    if (!_file.empty()) _data.reset();
}

std::shared_ptr<const Sound::Samples> Sound::Data()
{
    if (_data || _isFetching) return _data;
    _isFetching = true;
    // Takes a copy of the path and not the sound, which may be gone before the work is done.
    auto decode = [file = _file] { return std::make_shared<Samples>(Decode(file)); };
    BackgroundResult(decode, [sound = Ref<Sound>(this)](std::shared_ptr<Samples> data) {
        if (!sound) return;
        sound->_isFetching = false;
        sound->_data = data ? std::move(data) : std::make_shared<Samples>(); // a broken one is over at once
    });
    return nullptr;
}
