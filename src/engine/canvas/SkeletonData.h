#pragma once
#include "engine/base/Curve.h"
#include "engine/base/Rect.h"
#include "engine/drawing/Texture.h"
#include <string>
#include <string_view>
#include <vector>

// A jointed figure and how it moves, from a file in art/skeletons. It is one drawing (SVG) whose elements hang on
// bones; at rest it looks just like the drawing. Positions are the drawing's, as its editor shows them: y goes down.
//
//   <skeleton drawing="ana.svg" unit="0.5" clips="person">    units of the canvas; clips of another file, too
//       <bone name="body" at="100 180" parts="coat">
//           <bone name="head" at="100 90" parts="hair face"/>
//       </bone>
//       <clip name="idle" length="3">
//           <track bone="head" moves="turn">0 -2  1.5 2  3 -2</track>    x, y, scale, scale-x, scale-y
//           <track part="eyes-closed" moves="shown">0 0  2.8 1  2.9 0</track>
//       </clip>
//   </skeleton>
//
// Elements of the class "tinted" are white in its mask, for materials that recolour them.
class SkeletonData : public Referable {
public:
    struct Bone {
        std::string name;
        int above; // the bone it hangs on, or -1
        glm::vec2 joint;
    };
    struct Part { // in the order in which they are drawn
        std::string name;
        int bone;
        Rect place; // at rest, from the middle of the drawing's lower edge
        glm::vec2 uvLow, uvHigh;
        bool isHidden; // until a clip shows it
    };
    enum class Motion { X, Y, Turn, ScaleX, ScaleY, Scale, Shown };
    struct Track {
        Motion motion;
        int which; // bone, or part for Shown
        Curve curve;
    };
    struct Clip {
        std::string name;
        float length;
        std::vector<Track> tracks;
    };

    // Throws with file and line. A drawing that is given takes the place of the file's own.
    static std::unique_ptr<SkeletonData> Load(const std::string& path, const std::string& otherDrawing = {});

    const std::vector<Bone>& Bones() const { return _bones; }
    const std::vector<Part>& Parts() const { return _parts; }
    const Clip* Find(std::string_view clip) const;
    float Unit() const { return _unit; }
    const Texture& MainTexture() const { return *_picture; }
    const Texture& MaskTexture() const { return *_mask; }

private:
    struct Reader;
    std::vector<Bone> _bones;
    std::vector<Part> _parts;
    std::vector<Clip> _clips;
    float _unit = 1;
    std::unique_ptr<Texture> _picture, _mask;
};
