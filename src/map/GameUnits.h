#pragma once
#include "map/GameMapArrow.h"
#include "match/MatchHost.h"
#include "ui/screens/BaseModule.h"

class DTranslation;
class NumberScroller;

// Asks the player how many units to use for one move, and shows on the board what the choice would bring. There is one
// question at a time: it is registered first, then opened.
class GameUnits final : public BaseModule, public MatchTroopTray {
public:
    using DOnConfirmUnits = MatchTroopTray::ConfirmUnits;

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate() override;
    void Hide() override; // for an announcement; it comes back afterwards

    void Register(const DTranslation& title, int min, int max, bool isCancelAble, DOnConfirmUnits onConfirmUnits,
                  std::span<Territory* const> countries);
    void Open();
    bool isOpen() const; // also while it waits behind announcements
    bool isPostponendAfterAnnoucement = false;
    const std::vector<Territory*>& countries() const { return _registerCountries; }
    GameMapArrow::Arrows& transferArrows() { return _transferArrows; }
    NumberScroller* Slider() const;

    void Close(bool savingGameState);
    void CloseIfOptional();
    void ForceClose(bool isOpenendBefore, bool savingGameState); // answers by itself
    void ClickOK();
    void OnCancelClick();

    // The last battle's attacker and defender with their losses, for those who are asked after it.
    struct Arguments {
        Player *attacker = nullptr, *defender = nullptr;
        int attackerLoss = 0, defenderLoss = 0;
    };
    const Arguments& GetArguments() const { return _arguments; }

    // As the rules see it.
    bool IsOpen() const override { return isOpen(); }
    void ForceClose() override { ForceClose(true, false); }
    void Clear() override;
    void SetArguments(Player& attacker, Player& defender, int attackerLoss, int defenderLoss) override;
    void Register(int minimum, int maximum, DOnConfirmUnits confirm, Territory& from, Territory& to) override;

private:
    Arguments _arguments;
    std::vector<Territory*> _registerCountries;
    GameMapArrow::Arrows _transferArrows;
};
