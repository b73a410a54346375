#pragma once
#include "engine/base/Rect.h"
#include "engine/drawing/Material.h"
#include "engine/scene/Tween.h"
#include "screens/game/help/GameTutorialTarget.h"
#include <optional>

class Image;

// Shows what the guide of the tutorial speaks of: the match lies in the dark but for an opening around it, an arrow
// points at it, and a ring goes around the piece on its land.
class GameTutorialHighlighter {
public:
    void Init(Rectangle& overlay);                             // finds its parts there
    void Show(const GameTutorialTarget& target, bool isFirst); // the opening glides there from the former target
    void Follow();                                             // each frame: the camera moves, trays slide
    void Hide();                                               // the darkness stays, as it fades with the guide
    void Reset();

    const GameTutorialTarget& Target() const { return _target; }
    Rect Area() const;                            // of the target on the overlay, or none
    Rect ArrowArea() const;                       // none while there is no arrow
    Rect NumberArea(const Territory* land) const; // of its units, or none
    Image& Darkness() const { return *_darkness; }

private:
    using eArrowPoints = DTutorial::eArrowPoints;

    void ShowOpening(bool isFirst);
    void ShowArrow(bool isFirst);
    void PlaceOpening();
    void PlaceArrow();
    void PlaceRing();
    Rect Opening() const; // where it belongs
    eArrowPoints ArrowPoints() const;
    std::optional<glm::vec2> ArrowPlace(eArrowPoints points) const; // none when it is hidden
    std::optional<glm::vec2> PieceOn(const Territory* land) const;

    GameTutorialTarget _target;
    Rect _openingFrom;                   // where the opening was at the former step
    float _lowShare = 1, _highShare = 1; // how far its two corners have come from there
    bool _isArrowLeaving = false;
    Material _opening{"opening"};

    Ref<Rectangle> _overlay, _mask, _emptyTarget, _arrowRect, _landRing;
    Ref<Image> _arrow, _darkness;
    Tween _arrowFade, _lowTween, _highTween;
};
