#pragma once
#include "ui/screens/BaseScreen.h"

class ProfileAchievements;
class ProfileCustomization;
class ProfileDetails;
class ProfileStatistics;
class ScrollView;

// The player of this device: who one is, what one wears, and below that all statistics.
class ProfileScreen final : public BaseScreen {
public:
    ProfileScreen() : BaseScreen(eState::profile, false) {}

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;

private:
    void CheckHelp();

    Ref<ScrollView> _scrollPanel;
    Ref<Rectangle> _scrollAnchor;
    Ref<ProfileDetails> _detailsSection;
    Ref<ProfileAchievements> _achievementsSection;
    Ref<ProfileCustomization> _customizationSection;
    Ref<ProfileStatistics> _statistics;
};
