#pragma once
#include "match/host/MatchMapFeedback.h"

class GameScreen;

// What the rules show on the map: they tell the board and the modules that stand over it.
class GameMapFeedback final : public MatchMapFeedback {
public:
    explicit GameMapFeedback(GameScreen& screen);
    ~GameMapFeedback() override;

    int SelectionCount() const override;
    void ClearInput() override;
    void ClearSelection() override;
    void Select(std::span<Territory* const> territories) override;
    void ShowLabel(Territory& territory, std::string_view text, const glm::vec4& color, double delay) override;
    void ShowExplosion(Territory& territory, const glm::vec4& color, bool isBig) override;
    void ShowArrowsFortify(Territory& from, Territory& to, bool isFlat) override;
    void OnUpdate() override;
    void OnRegionOverlay(bool isShown) override;
    void Show() override;
    std::string CardFigureName(int cardType) const override;

private:
    GameScreen& _screen;
};
