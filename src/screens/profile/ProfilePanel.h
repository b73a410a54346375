#pragma once
#include "engine/scene/Tween.h"
#include "ui/elements/UIComponent.h"
#include <functional>
#include <string>
#include <string_view>
#include <vector>

// A part of a profile that shows numbers. They count up, and their bars grow, when it first comes into sight after it
// was filled. Its elements are named by what they show.
class ProfilePanel : public UIComponent {
public:
    // Of its track's whole width: little is rounded up to what can be seen, almost nothing down to nothing.
    static float BarShare(float share);
    bool HasBeenSeen() const { return _isGrown; } // since it was filled

    void Step() override;

protected:
    void ShowText(std::string_view path, std::string_view text) const;
    void ShowCount(std::string_view path, int count);
    void ShowBar(std::string_view path, float share);
    void Grow(std::string_view path, std::function<void(float grown)> show); // from 0 to 1

private:
    struct Part {
        std::string path;
        std::function<void(float grown)> show;
    };
    std::vector<Part> _parts;
    bool _isGrown = true;
    Tween _growth;
};
