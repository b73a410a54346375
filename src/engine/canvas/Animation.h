#pragma once
#include "engine/base/Curve.h"
#include "engine/base/Ref.h"
#include <string>
#include <string_view>
#include <vector>

class Object;

// Clips in which an element and what stands below it move, from a file in art/animations; an Animator plays them:
//
//   <animation starts="rotate">
//       <clip name="rotate" length="0.8" loops="true">
//           <track element="icon/gem" moves="scale-x">0 1  0.4 -1  0.8 1</track>    times and values
//           <mark at="0.6" name="GlintPlayed"/>
//       </clip>
//       <trigger name="restart" plays="glint"/>
//       <flag name="isOpen" plays="open" else="closed"/>
//   </animation>
//
// A track moves x, y (canvas elements from their anchors), z, turn, turn-x, turn-y, scale, scale-x, scale-y, alpha,
// filled or active; without an element it is the Animator's own.
class Animation : public Referable {
public:
    using Motion = void (*)(Object& object, float value);
    struct Track {
        std::string element;
        Motion motion;
        Curve curve;
        int turns = -1; // the axis about which it turns; it has no motion then
    };
    struct Mark {
        float at;
        std::string name;
    };
    struct Clip {
        std::string name;
        float length = 0;
        bool loops = false;
        std::vector<Track> tracks;
        std::vector<Mark> marks;
    };
    struct Cue { // a trigger or a flag
        std::string name, plays, otherwise;
    };

    static Animation Load(const std::string& path); // throws with file and line

    const Clip* Find(std::string_view clip) const;
    const Cue* FindCue(std::string_view name) const;
    const std::string& Start() const { return _start; } // the clip that plays by itself; or empty

private:
    std::vector<Clip> _clips;
    std::vector<Cue> _cues;
    std::string _start;
};
