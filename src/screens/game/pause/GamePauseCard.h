#pragma once
#include "ui/elements/UIComponent.h"

class Graphic;
class Label;
class Player;

// One seat on the list of a paused match: who it is and how they stand.
class GamePauseCard final : public UIComponent {
public:
    void SetData(const Player* player); // none hides it
    void SetNarrow(bool isNarrow);      // the numbers stand below the name, beside pictures of what they count

    void Created() override;

private:
    void Paint(const Player& player);

    Ref<Graphic> _namePanel, _robotBackground;
    Ref<Label> _nameLabel, _territoriesLabel, _continentsLabel, _troopsLabel, _cardsLabel;
};
