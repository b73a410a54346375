#pragma once
#include "map/GameMapArrow.h"
#include "match/board/Map.h"
#include "match/host/MatchTroopTray.h"
#include "ui/screens/BaseModule.h"
#include <optional>

class Button;
class DTranslation;
class Graphic;
class HoverNumberScroller;
class Image;
class NumberScroller;

// Asks the player how many units to use for one move, and shows on the board what the choice would bring. There is one
// question at a time: it is registered first, then opened.
class GameUnits final : public BaseModule, public MatchTroopTray {
public:
    using DOnConfirmUnits = MatchTroopTray::ConfirmUnits;

    GameUnits() = default;
    GameUnits(const GameUnits&) = delete;
    ~GameUnits() override;

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate() override;
    void Hide() override; // for an announcement; it comes back afterwards
    void RectChanged() override;

    // One that is registered inside an answer waits until the answered one is closed.
    void Register(const DTranslation& title, int min, int max, bool isCancelAble, DOnConfirmUnits onConfirmUnits,
                  std::span<Territory* const> countries);
    void Open();
    bool isOpen() const; // also while it waits behind announcements
    bool isPostponendAfterAnnoucement = false;
    const std::vector<Territory*>& countries() const; // one, or where from and where to
    GameMapArrow::Arrows& transferArrows() { return _transferArrows; }
    NumberScroller* Slider() const { return _slider.Get(); }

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
    void ForceClose() override
    {
        if (isOpen()) ForceClose(true, false);
    }
    void Clear() override;
    void SetArguments(Player& attacker, Player& defender, int attackerLoss, int defenderLoss) override;
    void Register(int minimum, int maximum, DOnConfirmUnits confirm, Territory& from, Territory& to) override;

private:
    struct Request {
        const DTranslation* title = nullptr;
        int min = 0, max = 0;
        bool isCancelAble = true;
        DOnConfirmUnits onConfirmUnits;
        Ref<Map> board; // the countries go with it
        std::vector<Territory*> countries;
    };
    void ShowPicker();
    void ShowWheel();
    void ShowTutorial();
    void Answer(int count, bool isAutoExecute);
    void OnOKClick();
    void PreviewUnits();
    void OnDisplayUIUnits(int count);
    void ContinueByRemote();
    void SetupHoverNavigation(bool isOpenState);
    void KeepFocus(); // on TVs
    void EmphasizePieces(bool value);
    void Arrange(); // for the width of the window

    Request _request;
    std::optional<Request> _next; // came while the present one was being answered
    bool _isAnswering = false, _opensNext = false;
    double _openTime = 0;
    Arguments _arguments;
    GameMapArrow::Arrows _transferArrows;
    Ref<Rectangle> _tray;
    Ref<Button> _okButton, _cancelButton;
    Ref<Image> _backgroundFade;
    Ref<Graphic> _handle;
    Ref<NumberScroller> _slider;
    Ref<HoverNumberScroller> _handleScroller;
};
