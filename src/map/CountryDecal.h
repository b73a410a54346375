#pragma once
#include "map/TerritoryView.h"

class BoardView;

// A landmark on a territory: it rises with the land and wears a lighter tone of its colour.
class CountryDecal final : public Component {
public:
    void Attach(const std::string& country, const BoardView& board); // where both stand now

    void LateStep() override;

private:
    glm::vec4 ColorOfLand() const;

    Ref<TerritoryView> _attachedCountry;
    glm::vec3 _offset{0};
    glm::vec4 _lastSetColor{-1};
};
