#pragma once
#include "engine/base/Event.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/SkeletonData.h"
#include <deque>

class Material;

// Shows a jointed figure that stands on its rectangle's pivot, and plays its clips one after the other. It goes by
// unscaled time; a new clip takes over smoothly from the pose at hand.
class Skeleton final : public Graphic {
public:
    void SetData(const SkeletonData* data); // must live as long; all clips end
    const SkeletonData* Data() const { return _data.Get(); }
    void SetMaterial(const Material* material); // none is the usual one; the figure is its "_MainTex"

    void Play(std::string_view clip, bool loops);                    // now, instead of all others
    void Queue(std::string_view clip, bool loops, double delay = 0); // behind the last one; that ends a round first
    void Clear();                                                    // at rest, nothing plays
    std::string_view Clip() const;                                   // that plays now; or empty
    double Length(std::string_view clip) const;                      // 0 when there is none
    void SetMix(double seconds) { _mix = seconds; }                  // how long a clip takes over

    Event<const std::string&> Ended; // a clip has come to its end; one that loops, to the end of each round

    void Read(const LayoutNode& settings) override;
    void Step() override;
    void Draw(Brush& brush) override;

private:
    struct Entry {
        const SkeletonData::Clip* clip;
        bool loops;
        double delay;
    };
    struct Joint {
        glm::vec2 move{0}, scale{1};
        float turn = 0;
    };
    struct Pose {
        std::vector<Joint> joints;
        std::vector<float> shown; // of the parts, 0 or 1
    };
    void Begin(); // the first of the queue
    void Show();  // the pose of this moment
    void Rest(Pose& pose) const;

    Ref<const SkeletonData> _data;
    Ref<const Material> _material;
    Fresh<std::deque<Entry>> _queue; // the first one plays
    Fresh<Pose> _pose, _before;      // now, and when the clip took over
    Fresh<double> _time;             // of the clip; below 0 it waits
    Fresh<double> _since;            // it took over
    double _mix = 0.1;
};
