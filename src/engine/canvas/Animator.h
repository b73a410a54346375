#pragma once
#include "engine/base/Event.h"
#include "engine/canvas/Animation.h"
#include "engine/scene/Component.h"

// Plays the clips of an animation on its object: by name, by triggers and flags, or as a timeline whose time is set.
// It goes by unscaled time.
class Animator : public Component {
public:
    void SetAnimation(const Animation* animation); // must live as long

    void Play(std::string_view clip, float share = 0); // from this share of its time
    void Play();                                       // goes on
    void Pause() { _isPlaying = false; }
    void Stop(); // back to the clip's beginning
    bool IsPlaying() const { return _isPlaying; }
    std::string_view Clip() const { return _clip ? std::string_view(_clip->name) : std::string_view(); }
    float Length() const { return _clip ? _clip->length : 0; }
    float Time() const { return _time; }
    void SetTime(float time); // shows that moment at once; its marks don't call

    void SetTrigger(std::string_view name);       // plays its clip from the beginning
    void SetFlag(std::string_view name, bool on); // and its clip, when it changes

    Event<const std::string&> Marked; // a mark was passed
    Event<> Ended;                    // a clip that doesn't loop

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void Step() override;

private:
    void Show();
    void CallMarks(float from, float to);

    Ref<const Animation> _animation;
    const Animation::Clip* _clip = nullptr;   // of the animation
    Fresh<std::vector<Ref<Object>>> _targets; // of its tracks
    // The angles of each target, with its first track. Read back from how it stands they could be others that mean the
    // same, and turning about one axis after the other would go astray.
    Fresh<std::vector<glm::vec3>> _angles;
    Fresh<std::vector<std::string>> _flags; // which are on
    float _time = 0;
    bool _isPlaying = false;
};
