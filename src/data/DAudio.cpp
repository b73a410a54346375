#include "data/DAudio.h"
#include "data/DataHost.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"

static const DAudio* lastMusic = nullptr;

void DAudio::Play() const
{
    double now = Clock::Real();
    if (now - _lastPlayedTime < timeBetweenPlays) return;
    _lastPlayedTime = now; // whether it is heard or not
    Choice choice = ChooseFile();
    if (choice.volume > 0) _sound = DataHost::Get().PlaySound(choice.file, isResources, choice.volume, choice.delay);
}

void DAudio::Stop() const
{
    if (_sound) DataHost::Get().StopSound(_sound);
    _sound = 0;
}

void DAudio::PlayMusic() const
{
    if (lastMusic == this) return;
    lastMusic = this;
    Choice choice = ChooseFile();
    if (choice.volume > 0) DataHost::Get().PlayMusic(choice.file, isResources, choice.volume);
}

DAudio::Choice DAudio::ChooseFile() const
{
    std::size_t turn = _turn;
    _turn = (turn + 1) % files.size();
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
