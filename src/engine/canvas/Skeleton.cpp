/*
 * Plays clips from a queue whose front entry is the current one. Step moves the time on and
 * changes to the next clip, Show turns that time into a pose of joints and visible parts, and Draw
 * turns the pose into one picture for each visible part. When a clip begins, the pose at hand is
 * kept, and Show blends from it until the mix time is over. Queue entries point into the skeleton
 * data, so changing the data empties the queue.
 */
#include "engine/canvas/Skeleton.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/canvas/Brush.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/scene/Library.h"
#include <cmath>

// Clear comes after the new data is set, because Rest sizes the pose by its bones and parts.
void Skeleton::SetData(const SkeletonData* data)
{
    _data = data;
    Clear();
}

void Skeleton::SetMaterial(const Material* material)
{
    _material = material;
    LookChanged();
}

void Skeleton::Read(const LayoutNode& settings)
{
    Graphic::Read(settings);
    std::string name, clip;
    if (settings.Read("skeleton", name)) SetData(Library::Get<SkeletonData>(name));
    if (!name.empty() && !_data) settings.Fail("there is no skeleton " + name);
    if (settings.Read("plays", clip)) Play(clip, true);
}

void Skeleton::Rest(Pose& pose) const
{
    pose.joints.assign(_data ? _data->Bones().size() : 0, {});
    pose.shown.clear();
    if (!_data) return;
    for (const SkeletonData::Part& part : _data->Parts()) pose.shown.push_back(part.isHidden ? 0 : 1);
}

void Skeleton::Clear()
{
    _queue->clear();
    Rest(_pose);
    LookChanged();
}

void Skeleton::Play(std::string_view clip, bool loops)
{
    _queue->clear();
    Queue(clip, loops);
}

// The first entry starts at once, or waits out its delay. A later one only lies in the queue until
// Step reaches it.
void Skeleton::Queue(std::string_view clip, bool loops, double delay)
{
    const SkeletonData::Clip* found = _data ? _data->Find(clip) : nullptr;
    if (!found) return Log::Warning("There is no clip " + std::string(clip), &Self());
    _queue->push_back({found, loops, delay});
    if (_queue->size() > 1) return;
    _time = 0;
    Begin();
    Show();
}

// The caller sets _time first, to zero or to what the last clip ran over; the delay is then taken
// off, so the clip waits while the time is negative.
void Skeleton::Begin()
{
    _before = *_pose;
    _time = *_time - _queue->front().delay;
    _since = 0;
}

std::string_view Skeleton::Clip() const
{
    return _queue->empty() ? std::string_view() : std::string_view(_queue->front().clip->name);
}

double Skeleton::Length(std::string_view clip) const
{
    const SkeletonData::Clip* found = _data ? _data->Find(clip) : nullptr;
    return found ? found->length : 0;
}

void Skeleton::Step()
{
    if (_queue->empty() || !_data) return;
    // A copy, as pop_front below destroys the entry while its clip is still needed for Ended.
    const Entry now = _queue->front();
    double before = *_time;
    if (before >= now.clip->length && _queue->size() == 1) return; // holds its last pose
    _time = before + Clock::Delta();
    if (*_time >= 0) _since = *_since + Clock::Delta();
    bool isOver = *_time >= now.clip->length - Clock::tolerance;
    if (isOver && _queue->size() > 1) {
        // What ran over goes to the next clip: length 2 at time 2.03 leaves 0.03, and a delay of
        // 0.5 makes that -0.47. Within the tolerance the time may still be short of the length,
        // hence the max.
        _time = std::max(*_time - now.clip->length, 0.0);
        _queue->pop_front();
        Begin();
    } else if (isOver) {
        // Without the added tolerance, a time just short of the length would stay there instead of
        // wrapping to the start. A clip that doesn't loop stops exactly at its length, where the
        // check above holds it.
        _time = now.loops ? std::fmod(*_time + Clock::tolerance, now.clip->length) : now.clip->length;
    }
    Show();
    // Raised last, so that a handler can call Play or Queue without this step going on to change
    // the new state.
    if (isOver) Ended.Raise(now.clip->name);
}

void Skeleton::Show()
{
    LookChanged();
    if (*_time < 0) return; // waits
    // Starting from rest brings back the joints and parts that this clip has no track for,
    // whatever the last clip did to them.
    Rest(_pose);
    Pose& pose = _pose;
    for (const SkeletonData::Track& track : _queue->front().clip->tracks) {
        float value = track.curve.At(float(*_time));
        if (track.motion == SkeletonData::Motion::Shown) {
            pose.shown[track.which] = value > 0.5f;
            continue;
        }
        Joint& joint = pose.joints[track.which];
        switch (track.motion) {
        case SkeletonData::Motion::X:
            joint.move.x = value;
            break;
        case SkeletonData::Motion::Y:
            joint.move.y = value;
            break;
        case SkeletonData::Motion::Turn:
            joint.turn = value;
            break;
        case SkeletonData::Motion::ScaleX:
            joint.scale.x = value;
            break;
        case SkeletonData::Motion::ScaleY:
            joint.scale.y = value;
            break;
        default:
            joint.scale = glm::vec2(value);
        }
    }
    // With a mix of 0.1 and 0.025 passed, the share is 0.25: a turn from 0 to 40 stands at 10.
    // Only joints are blended; parts appear and vanish at once.
    float share = _mix > 0 ? float(*_since / _mix) : 1;
    if (share >= 1 || _before->joints.size() != pose.joints.size()) return;
    for (std::size_t i = 0; i < pose.joints.size(); ++i) {
        const Joint& from = _before->joints[i];
        Joint& to = pose.joints[i];
        to = {glm::mix(from.move, to.move, share), glm::mix(from.scale, to.scale, share),
              glm::mix(from.turn, to.turn, share)};
    }
}

void Skeleton::Draw(Brush& brush)
{
    if (!_data || _pose->joints.empty()) return;
    // Where each bone takes the points of the drawing: across, up and origin.
    static std::vector<glm::mat3x2> places;
    // The buffer is kept between calls and shared by all skeletons, so it is emptied first and
    // Draw must not run on two threads.
    places.clear();
    for (std::size_t i = 0; i < _pose->joints.size(); ++i) {
        const SkeletonData::Bone& bone = _data->Bones()[i];
        const Joint& joint = _pose->joints[i];
        float turn = glm::radians(joint.turn), sine = std::sin(turn), cosine = std::cos(turn);
        glm::mat2 own(glm::vec2(cosine, sine) * joint.scale.x, glm::vec2(-sine, cosine) * joint.scale.y);
        // Turns and scales around the joint, not around the origin: the joint itself lands on
        // joint + move. With joint (0, 10) and a turn of 90 degrees, own * joint is (-10, 0) and
        // the origin (10, 10), which brings the joint back to (0, 10).
        glm::vec2 origin = bone.joint + joint.move - own * bone.joint;
        if (bone.above >= 0) {
            // Already there, because a bone comes after the one it hangs on in the list.
            const glm::mat3x2& above = places[bone.above];
            glm::mat2 turned(above[0], above[1]);
            own = turned * own;
            origin = turned * origin + above[2];
        }
        places.emplace_back(own[0], own[1], origin);
    }
    brush.SetMaterial(_material.Get());
    for (std::size_t i = 0; i < _data->Parts().size(); ++i) {
        const SkeletonData::Part& part = _data->Parts()[i];
        if (_pose->shown[i] == 0) continue;
        auto at = [&](float x, float y) { return places[part.bone] * glm::vec3(x, y, 1) * _data->Unit(); };
        const Rect& place = part.place;
        brush.PictureOn({at(place.low.x, place.low.y), at(place.low.x, place.high.y), at(place.high.x, place.high.y),
                         at(place.high.x, place.low.y)},
                        {&_data->MainTexture(), part.uvLow, part.uvHigh, _color * _tint});
    }
}
