/*
 * Implements for the match screen the interface through which the map code talks to its
 * surroundings. GameScreen creates the object, enters it in BoardModules during Init and takes it
 * out again when it is destroyed. Its single field is the reference back to the screen.
 */
#pragma once
#include "map/MapScreen.h"

class GameScreen;

// Hands what the board asks of the screen around it to the module that does it.
class GameMapScreen final : public MapScreen {
public:
    // Runs while GameScreen itself is still under construction, so it may store the reference but
    // must not call the screen.
    explicit GameMapScreen(GameScreen& screen) : _screen(screen) {}

    void StartBattle() override;
    void CheckIfCloseAttackTray() override;
    void CloseBattle() override;
    bool IsAttackTrayOpen() const override;
    bool IsAttacking() const override;
    bool IsAttackInSequence() const override;
    bool IsDiceOpen() const override;
    bool IsDiceInSequence() const override;
    bool IsBattleShowing() const override;
    void SetArrowMaterial(Material& curved) override;
    // Room taken up at the left, top, right and bottom, in that order.
    Margins Covered() const override;
    // True only for a rectangle wholly inside the window and clear of the seats.
    bool IsFree(const Rect& pixels) const override;
    void SetHeaderButtonsVisible(bool visible) override;
    void CloseChats() override;
    bool IsChatOpen() const override;
    bool HasAnnouncement() const override;
    bool IsTutorialOpen() const override;
    bool IsAssistantAdvising() const override;
    void OnBoardTouched() override;
    void FocusMap() override;
    void SetFooterVisible(bool visible) override;
    void SetStatsButtonEnabled(bool enabled) override;
    void DisableContinentView() override;

    void TriggerSelection(bool isMaster, std::span<Territory* const> countries) override;
    std::span<Territory* const> CountrySelection() const override;
    void TriggerArrowsFortify(bool isMaster, bool isFlat, Pairs path) override;
    void TriggerArrowsClear(bool isMaster) override;
    void TriggerLabelOnCountry(bool isMaster, Territory& country, std::string_view text, const glm::vec4& color,
                               double delay) override;

private:
    GameScreen& _screen; // which owns this
};
