#pragma once
#include "backend/Zorv.h"
#include "engine/scene/Tween.h"
#include "ui/screens/BaseScreen.h"
#include <array>

class DepressButtonScale;
class GenericButton;
class Toggle;

// The first question to somebody new: how old they are. Whoever is 16 or older also agrees to what is kept about them.
class AgeScreen final : public BaseScreen {
public:
    AgeScreen() : BaseScreen(eState::age, false) {}

    static bool AgeRequiresConsent() { return Zorv::Age() > 15; }

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void OnBackKeyPressed() override { QuitApp(); }

private:
    struct Group {
        int age; // that is kept for it
        std::string_view years;
    };
    static constexpr std::array<Group, 4> groups = {{{10, "0 - 12"}, {13, "13 - 15"}, {16, "16 - 21"}, {22, "22+"}}};

    void ShowGroup(DepressButtonScale& card, bool isChosen, bool isPale);
    void OnAgeGroupClick(std::size_t chosen);
    void ShowPrivacyCheckbox();
    void OnPrivacyClick();
    void StartDelayedContinue(double delay);
    void Continue();

    std::array<Ref<DepressButtonScale>, groups.size()> _ageGroupButtons;
    Ref<GenericButton> _privacyButton;
    Ref<Object> _privacyContainer;
    Ref<Toggle> _privacyCheckbox;
    Tween _delayedContinue;
};
