#pragma once
#include "engine/scene/Tween.h"
#include "screens/game/announcements/GameAnnouncementBase.h"

class GameCard;
class Image;
class Label;

// Cards that the player gets: they pop up in a row and fly one by one to where the player's cards are kept, where they
// are counted.
class GameAnnouncementCards final : public GameAnnouncementBase {
public:
    void Initialize() override;
    void Open(const GameAnnouncementCall& call) override;
    void Close() override;
    double Duration() const override { return 2.25; }
    bool IsClosedByTutorial() const override { return _hasTutorial; }

private:
    static constexpr int most = 5; // that are seen

    void ShowText(const GameAnnouncementCall& call);
    void PlaceTarget(); // on the button that opens the cards
    void Fly(GameCard& card, int index, int count, int shown);
    void CountOne();
    void Explain();

    Ref<Rectangle> _cardTarget;
    Ref<Image> _cardStackImage; // there
    Ref<Label> _cardsCountLabel, _cardsLargeCountLabel;
    std::vector<Ref<GameCard>> _cardList;
    std::vector<Tween> _tweens;
    int _count = 0; // at the target
    bool _hasTutorial = false;
};
