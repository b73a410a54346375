#pragma once
#include "engine/scene/Tween.h"
#include "screens/game/GameModule.h"
#include "screens/game/cards/GameCardSelection.h"
#include <array>

class Button;
class DepressButton;
class GameCard;
class GenericButton;
class Image3D;
class Label;
class Player;
class Ticker;

// The tray with the player's territory cards. Three of them that belong together are traded for troops.
class GameCards final : public GameModule {
public:
    void OnUpdateState(); // after every change of the match
    void ClearSelection() { _cardsMatch.Clear(); }
    const std::vector<int>& CardsMatch() const { return _cardsMatch.Places(); }

    bool MustTrade() const; // before it can be closed

    void Init() override;
    void Exit() override;
    void OnOpenTray() override;
    void OnCloseTray() override;
    void RectChanged() override;

private:
    static constexpr int mostCards = 19;

    // What the chosen cards are worth; nothing unless they are a set.
    struct Bonus {
        int cardTroops = 0, bonusTroops = 0;
    };
    Bonus GetBonus(const Player& player) const;
    void OnCheckMatch();
    void SetupBonus(const Player& player, int cardTroops);
    void ShowFixedValues(int cardTroops);
    void ShowProgressiveValues();
    void SetTradeButtonActive(bool isAvailable);
    void ShowTotal(const Player& player, const Bonus& bonus);
    void TransformCards(bool doImmediate);
    void MoveCard(GameCard& card, glm::vec2 to, float turn, float scale, bool doImmediate);
    bool AutoFillCards();
    void AutoClose(); // after a moment, when nothing is left to do here
    void Arrange();   // for the width of the window

    void OnClickCard(int place);
    void OnClickTrade();
    void OnClickClose();

    GameCardSelection _cardsMatch;
    Ref<Player> _lastPlayer; // whose hand was shown last
    float _width = 0;        // that it was arranged for
    Ref<Rectangle> _stage, _hand;
    std::array<Ref<Rectangle>, GameCardSelection::most> _matchSlots;
    std::vector<Ref<GameCard>> _cardlist;
    Ref<GenericButton> _tradeButton;
    Ref<Object> _notDeployImage, _noMatchImage;
    Ref<Ticker> _bonusTotalText;
    std::string _total;
    Ref<Image3D> _troop;
    Ref<Rectangle> _ring;
    Ref<Button> _closeButton;
    Tween _fill, _close;
};
