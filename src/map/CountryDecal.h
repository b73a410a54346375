#pragma once
#include "map/TerritoryView.h"

class BoardView;

// A landmark on a territory: it rises with the land, wears a touch of its colour and greys where nobody sees it.
class CountryDecal final : public Component {
public:
    void Attach(const std::string& country, const BoardView& board); // where it stands now

    void LateStep() override;

private:
    glm::vec4 ColorOfLand() const;

    Ref<TerritoryView> _attachedCountry;
    glm::vec4 _lastSetColor{-1};
};
