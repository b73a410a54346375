/*
 * Plays sound cues and music. ChooseFile takes the next file with its volume and delay, Find
 * fetches the sound, and Sfx plays it. All cues share lastMusic, which keeps a repeated PlayMusic
 * from starting the same cue over.
 */
#include "data/DAudio.h"
#include "core/sound/Sfx.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/scene/Library.h"
#include <map>

static const DAudio* lastMusic = nullptr;

// What comes with the program stays loaded once it was heard. Matches without a window open no library of sounds.
static Sound* Find(std::string_view file, bool isResources)
{
    if (!isResources || !Library::IsOpen<Sound>()) return Library::Get<Sound>(file);
    // Never freed, so these sounds are not destroyed with the other statics at exit. A load that
    // fails is remembered as well and not tried again.
    static auto& packed = *new std::map<std::string, Asset<Sound>, std::less<>>;
    auto found = packed.find(file);
    if (found == packed.end()) found = packed.emplace(file, Resources::Load<Sound>("Audio/" + std::string(file))).first;
    return found->second ? &*found->second : nullptr;
}

SfxInstance* DAudio::Play() const
{
    double now = Clock::Real();
    // A refused call changes neither the time nor the turn.
    if (now - _lastPlayedTime < timeBetweenPlays) return nullptr;
    _lastPlayedTime = now; // whether it is heard or not
    Choice choice = ChooseFile();
    if (choice.volume <= 0) return nullptr;
    Sfx::Heard.Raise(choice.file);
    Sound* sound = Find(choice.file, isResources);
    SfxInstance* instance = sound ? Sfx::Play(*sound, choice.volume, choice.delay) : nullptr;
    // Kept as a number for Stop, with 0 when nothing was started.
    _sound = instance ? instance->Number() : 0;
    // The delay counts too: 0.5 seconds of it before a sound of 2 seconds sinks the music for 2.5.
    if (instance && isImportant) Sfx::SinkMusic(choice.delay + sound->Length());
    return instance;
}

void DAudio::Stop() const
{
    Sfx::Stop(_sound);
    _sound = 0;
}

void DAudio::PlayMusic() const
{
    if (lastMusic == this) return;
    // Noted before the volume is checked, so a silent cue also counts as the current music.
    lastMusic = this;
    Choice choice = ChooseFile();
    if (choice.volume <= 0) return;
    Sfx::Heard.Raise(choice.file);
    if (Sound* music = Find(choice.file, isResources)) Sfx::PlayMusic(*music, true, choice.volume);
}

void DAudio::StopMusic() const
{
    // Which file was started isn't recorded, so all of them are stopped.
    for (std::string_view file : files)
        if (const Sound* music = Find(file, isResources)) Sfx::StopMusic(*music);
    if (lastMusic == this) lastMusic = nullptr; // it can begin again
}

DAudio::Choice DAudio::ChooseFile() const
{
    std::size_t turn = _turn;
    // Three files go 0, 1, 2, 0. The list must not be empty, as its size is the divisor.
    _turn = (turn + 1) % files.size();
    // A file without its own volume or delay gives volume 0, which both callers take as silence.
    if (turn >= volumes.size() || turn >= delays.size()) return {};
    return {files[turn], volumes[turn] * volMobile, delays[turn]};
}

void DAudio::Init()
{
    lastMusic = nullptr;
    auto forget = [](const auto& cues) {
        for (const DAudio* cue : cues) cue->_lastPlayedTime = 0, cue->_turn = 0, cue->_sound = 0;
    };
    forget(GameData::audio());
    forget(GameData::music());
}
