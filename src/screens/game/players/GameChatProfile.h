#pragma once
#include "screens/game/GameModule.h"

class DServerApi;
class HoverButton;
class Player;
class ProfileCustomization;
class ProfileDetails;
class ProfileStatistics;
class ScrollView;

// Who a player of this match is, and how they have fought so far. It is asked for anew each time; until the answer has
// come, and when there is none, the tray is empty.
class GameChatProfile final : public GameModule {
public:
    void Initialize(const Player& player); // opens it

    void Init() override;
    void OnOpenTray() override;
    void OnCloseTray() override;

private:
    void LoadProfile();
    void OnProfileLoaded(const DServerApi& item, int error);

    int64_t _userID = 0;
    bool _mayAskAgain = false;
    Ref<ScrollView> _scrollPanel;
    Ref<ProfileDetails> _detailsSection;
    Ref<ProfileCustomization> _customizationSection;
    Ref<ProfileStatistics> _statistics;
    Ref<HoverButton> _closeButton;
};
