#pragma once
#include "engine/base/Event.h"
#include "match/turns/Card.h"
#include "ui/elements/PartFinder.h"
#include <functional>
#include <string_view>

class GameScreen;
class Graphic;
class Image;
class Label;
class Player;

// A territory card: the territory's shape in its owner's colour, its name and the figure of the card's type. A medal
// marks land that would receive units of its own. A wild card has all three figures.
class GameCard final : public PartFinder {
public:
    void Init(GameScreen& screen, int index, std::function<void(int)> onClick);
    void Init(GameScreen& screen, int index, bool active);
    void SetCard(const Card& card, const Player* player); // as the player sees it, in whose hand it is
    void SetBackground(std::string_view sprite);
    void SetMarked(const glm::vec4& color); // the medal
    void SetChosen(bool isChosen);          // it shines
    int Index() const { return _index; }

    static std::string_view GetCardSprite(Card::CardType type); // the figure in the map's theme; empty for wild cards

    void Destroyed() override;

private:
    void ShowTerritory(const Territory& territory, const Player* player);
    void ShowBonus(const Player& receiver, int units);

    GameScreen* _screen = nullptr;
    int _index = 0;
    Ref<Graphic> _circle, _circleColor;
    Ref<Label> _bonusText, _territoryText;
    Ref<Image> _backgroundImage, _territoryImage, _unitImage;
    Ref<Object> _jokerGroup, _glow;
    EventToken _clicked;
};
