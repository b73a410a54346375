#pragma once
#include "screens/game/GameModule.h"

class Avatar;
class HoverButton;
class Label;
class Player;
class TextField;
class TranslationComponent;

// Reports another player of an online match to the operators, and blocks them on this device.
class GameReport final : public GameModule {
public:
    enum class ReportReason {
        Collaboration = 1,
        Hacking = 2,
        Cheating = 3,
        Harassment = 4,
        OffensiveNameOrAvatar = 26,
        Stalling = 31,
        DetectedStalling = 32, // by the rules, not here
    };

    void SetCheater(Player& cheater); // first, then
    void Open();
    void Close();
    bool IsOpen() const { return _isOpen; }
    void ShowTitle() const; // again, where something else has closed it

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnOpenModule() override;
    void OnCloseModule() override;

private:
    void ShowReason();
    void Browse(int by);
    void Send();
    void Mask() const; // the offensive name, at once
    void OnGameReport(ReportReason reason, int error);
    void Reset();
    void Slide(bool isOpen);

    Ref<Rectangle> _container;
    Ref<Graphic> _dark;
    Ref<::Avatar> _avatar;
    Ref<TranslationComponent> _descriptionLabel;
    Ref<Label> _reasonLabel;
    Ref<TextField> _messageInput;
    Ref<Player> _cheater;
    int _reason = 0; // its place among those that can be chosen
    bool _isOpen = false;
};
