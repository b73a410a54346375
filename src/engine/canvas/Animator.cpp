/*
 * Plays one clip at a time. Each step moves the time on, sets the targets to their tracks' values
 * at that time and then calls the marks that were passed. Targets are looked up at the first Show
 * after a clip is chosen and kept in the order of its tracks. Listeners may choose another clip
 * while marks are called, so the clip is compared again afterwards.
 */
#include "engine/canvas/Animator.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/scene/Library.h"
#include "engine/scene/Object.h"
#include <algorithm>
#include <cmath>

void Animator::SetAnimation(const Animation* animation)
{
    _animation = animation;
    // The clip points into the animation that is being replaced, so it has to go along with it.
    _clip = nullptr;
    _isPlaying = false;
}

void Animator::Read(const LayoutNode& settings)
{
    std::string name;
    if (!settings.Read("animation", name)) return;
    SetAnimation(Library::Get<Animation>(name));
    if (!_animation) settings.Fail("there is no animation " + name);
}

void Animator::Created()
{
    // A clip that was chosen before this point is not replaced by the starting one.
    if (_animation && !_clip && !_animation->Start().empty()) Play(_animation->Start());
}

void Animator::Play(std::string_view clip, float share)
{
    const Animation::Clip* found = _animation ? _animation->Find(clip) : nullptr;
    if (!found) return Log::Warning("There is no clip " + std::string(clip), &Self());
    _clip = found;
    // Both lists are filled together by Show, so they are emptied together, and before SetTime
    // shows the new clip.
    _targets->clear();
    _angles->clear();
    _isPlaying = true;
    SetTime(share * _clip->length);
}

void Animator::Play()
{
    _isPlaying = _clip;
}

void Animator::Stop()
{
    _isPlaying = false;
    SetTime(0);
}

void Animator::SetTime(float time)
{
    if (!_clip) return;
    _time = time;
    Show();
}

void Animator::SetTrigger(std::string_view name)
{
    const Animation::Cue* cue = _animation ? _animation->FindCue(name) : nullptr;
    if (cue) Play(cue->plays);
}

void Animator::SetFlag(std::string_view name, bool on)
{
    auto place = std::find(_flags->begin(), _flags->end(), name);
    // A flag that is set to what it already is does nothing, so setting it in each frame doesn't
    // start its clip again.
    if (on == (place != _flags->end())) return;
    if (on)
        _flags->emplace_back(name);
    else
        _flags->erase(place);
    const Animation::Cue* cue = _animation ? _animation->FindCue(name) : nullptr;
    if (!cue) return;
    if (const std::string& clip = on ? cue->plays : cue->otherwise; !clip.empty()) Play(clip);
}

void Animator::Step()
{
    if (!_isPlaying || !_animation) return;
    const Animation::Clip* clip = _clip;
    float from = _time, length = clip->length;
    _time += float(Clock::Delta());
    bool isOver = _time >= length;
    if (isOver && clip->loops) {
        // With a length of 0.8, a step of 0.1 from 0.75 ends at 0.05: marks from 0.75 up to 0.8
        // are called, then those from 0 up to 0.05.
        _time = std::fmod(_time, length);
        Show();
        CallMarks(from, length);
        if (_clip == clip) CallMarks(0, _time);
        return;
    }
    // Playing ends before anyone is told, so that a listener's call to Play isn't undone here.
    if (isOver) _time = length, _isPlaying = false;
    Show();
    // The end of the range is left out, so it is put beyond the length to include a mark at the
    // very end.
    CallMarks(from, isOver ? length + 1 : _time);
    if (isOver) Ended.Raise();
}

// Who hears of a mark may play something else, or end all of this.
void Animator::CallMarks(float from, float to)
{
    Ref<Animator> self(this);
    const Animation::Clip* clip = _clip;
    for (const Animation::Mark& mark : clip->marks) {
        // A mark exactly where one step ends and the next begins is left to the next, and so is
        // called once.
        if (mark.at < from || mark.at >= to) continue;
        Marked.Raise(mark.name);
        if (!self || _clip != clip) return;
    }
}

void Animator::Show()
{
    if (_targets->empty())
        for (const Animation::Track& track : _clip->tracks) {
            Object* target = track.element.empty() ? &Self() : Self().Find(track.element);
            if (!target) Log::Warning("The animation misses " + track.element, &Self());
            // An element that isn't found still gets its entry, because targets, angles and tracks
            // share their indices.
            _targets->emplace_back(target);
            _angles->push_back(target ? target->LocalEuler() : glm::vec3(0));
        }
    for (std::size_t i = 0; i < _clip->tracks.size(); ++i) {
        Object* target = (*_targets)[i].Get();
        if (!target) continue;
        const Animation::Track& track = _clip->tracks[i];
        const float value = track.curve.At(_time);
        if (track.turns < 0) {
            track.motion(*target, value);
            continue;
        }
        // Tracks that turn the same object share the angles of its first entry. If one sets axis 0
        // to 30 and the next axis 2 to 90, the object ends at (30, 0, 90).
        glm::vec3& angles = (*_angles)[std::size_t(std::ranges::find(*_targets, target) - _targets->begin())];
        angles[track.turns] = value;
        target->SetLocalEuler(angles);
    }
}
