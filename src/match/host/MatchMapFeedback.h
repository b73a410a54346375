#pragma once
#include <glm/glm.hpp>
#include <span>
#include <string>
#include <string_view>

class Territory;

// What happens on the map itself: selection, labels, explosions, arrows.
class MatchMapFeedback {
public:
    virtual ~MatchMapFeedback() = default;
    virtual int SelectionCount() const { return 0; }
    virtual void ClearInput() {}
    virtual void ClearSelection() {} // also on the other devices
    virtual void Select(std::span<Territory* const> territories) {}
    virtual void ShowLabel(Territory& territory, std::string_view text, const glm::vec4& color, double delay = 0) {}
    virtual void ShowExplosion(Territory& territory, const glm::vec4& color, bool isBig = false) {}
    virtual void ShowArrowsFortify(Territory& from, Territory& to, bool isFlat = false) {}
    virtual void OnUpdate() {} // continents, blockers and portals changed
    virtual void OnRegionOverlay(bool isShown) {}
    virtual void Show() {} // the chosen map
    // The key of its text, where the theme has its own.
    virtual std::string CardFigureName(int cardType) const { return {}; }
};
