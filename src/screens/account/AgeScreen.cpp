/*
 * Asks for an age group and leads on by one of two ways. A press on a card stores the group's age
 * and locks all cards; a young player then just sees the privacy link grow and is taken on after a
 * wait, while an older one must tick the consent first. Both ways end in Continue through the one
 * delayed tween, which the privacy popup pauses and Exit kills. Enter undoes what the last visit
 * left, as the cards, the link and the checkbox are used again.
 */
#include "screens/account/AgeScreen.h"
#include "core/device/Platform.h"
#include "core/objects/GameObjectUtil.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/DServerApi.h"
#include "data/GameData.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "screens/menus/BackgroundScreen.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"
#include "ui/widgets/LinkSelector.h"
#include "ui/widgets/WebLink.h"
#include <algorithm>

namespace {
constexpr int ageUntilChosen = 22;
constexpr double youngPlayersWait = 3, consentWait = 0.4, fadeTime = 0.17;
constexpr float paleAlpha = 0.5f, linkGrowth = 1.5f, linkMargin = 60;
} // namespace

void AgeScreen::Init()
{
    BaseScreen::Init();
    for (std::size_t i = 0; i < groups.size(); ++i) {
        const std::string card = "all/ages/age" + std::to_string(i + 1);
        _ageGroupButtons[i] = Get<DepressButtonScale>(card);
        _ageGroupButtons[i]->Clicked.Add(*this, [this, i] { OnAgeGroupClick(i); });
        Get<TranslationComponent>(card + "/label")->SetParam(0, std::string(groups[i].years));
    }
    _privacyButton = Get<GenericButton>("all/privacy");
    _privacyContainer = Get("all/consent");
    _privacyCheckbox = Get<Toggle>("all/consent/check");
    _privacyButton->OnClick.Add(*this, [this] { OnPrivacyClick(); });
    Button* seal = Get<Button>("all/kidSafe");
    seal->Clicked.Add(*this, [] { WebLink::OpenUrl(::Config::kidSafeUrl()); });
    seal->Self().SetActive(Platform::IsMobile() && !::Config::kidSafeUrl().empty());
    Get<LinkSelector>("all/consent/texts/text")->SetLinkPressedAction([this] { OnPrivacyClick(); }, 0);
    _privacyCheckbox->ValueChanged.Add(*this, [this](bool isOn) {
        if (!isOn) return;
        // Locked at once, so that the consent can't be taken back during the 0.4 seconds before
        // Continue.
        _privacyCheckbox->SetEnabled(false);
        StartDelayedContinue(consentWait);
    });
}

void AgeScreen::Enter()
{
    BaseScreen::Enter();
    SetBackButtonVisibility(false);
    SetNextButtonVisibility(false);
    UIManager::background()->ToggleGlow(false);
    for (const auto& card : _ageGroupButtons) {
        card->SetEnabled(true);
        ShowGroup(*card, false, false);
    }
    // Tweens of an earlier visit have to go first, or they could go on changing the link after its
    // reset below.
    Tween::KillAll(_privacyButton->Self());
    Tween::KillAll(_privacyButton->Place());
    _privacyButton->Self().SetActive(true);
    _privacyButton->Self().SetLocalScale(glm::vec3(1));
    // This makes sure of the group that ShowPrivacyCheckbox later fetches without a check. The
    // leading colons pick the canvas class, as this screen has a Group of its own.
    GameObjectUtil::GetOrAdd<::Group>(_privacyButton->Self()).SetAlpha(1);
    _privacyContainer->SetActive(false);
    _privacyCheckbox->SetEnabled(true);
    _privacyCheckbox->SetOnSilently(false);
    Zorv::SetAge(ageUntilChosen);
    hoverManager->SetFocus(_ageGroupButtons.back().Get());
}

void AgeScreen::Exit(eState stateNext, bool isCloseTray)
{
    _delayedContinue.Kill();
    BaseScreen::Exit(stateNext, isCloseTray);
}

void AgeScreen::ShowGroup(DepressButtonScale& card, bool isChosen, bool isPale)
{
    card.Self().Get<Shape>()->SetStyle(isChosen ? "home-chosen" : "home-local");
    card.Self().Find("chosen")->SetActive(isChosen);
    GameObjectUtil::GetOrAdd<::Group>(card.Self()).SetAlpha(isPale ? paleAlpha : 1);
}

// A choice holds for this visit.
void AgeScreen::OnAgeGroupClick(std::size_t chosen)
{
    Zorv::SetAge(groups[chosen].age);
    for (const auto& card : _ageGroupButtons) {
        const bool isChosen = card == _ageGroupButtons[chosen];
        card->SetEnabled(false);
        ShowGroup(*card, isChosen, !isChosen);
    }
    // Looks at the age stored above, so SetAge must come first: 13 for "13 - 15" isn't over 15 and
    // goes on below, 16 for "16 - 21" needs the checkbox.
    if (AgeRequiresConsent()) return ShowPrivacyCheckbox();
    const float room = _privacyButton->Self().OwnRectangle()->Above()->Width() - linkMargin;
    // The link grows by half at most, and less when its text is long: a parent 660 wide leaves
    // 600, so a label of 500 grows 1.2 times, while one of 300 could double and stops at 1.5.
    const float longest = room / _privacyButton->Self().GetBelow<Label>().front()->PreferredSize().x;
    Tween::Scale(_privacyButton->Self(), std::min(linkGrowth, longest), 0.25).SetEase(Ease::BackOut);
    hoverManager->SetFocus(_privacyButton.Get());
    StartDelayedContinue(youngPlayersWait);
}

// It comes while the link goes.
void AgeScreen::ShowPrivacyCheckbox()
{
    Tween::Alpha(*_privacyButton->Self().Get<::Group>(), 0, fadeTime).OnDone([this] {
        _privacyButton->Self().SetActive(false);
    });
    _privacyContainer->SetActive(true);
    ::Group& consent = *_privacyContainer->Get<::Group>();
    consent.SetAlpha(0);
    // Starts after 0.136 of the link's 0.17 seconds, so the two barely overlap.
    Tween::Alpha(consent, 1, fadeTime).SetDelay(0.8 * fadeTime);
    hoverManager->SetFocus(_privacyCheckbox.Get());
}

void AgeScreen::StartDelayedContinue(double delay)
{
    _delayedContinue.Kill();
    _delayedContinue = Delay(*this, delay, [this] { Continue(); });
}

void AgeScreen::OnPrivacyClick()
{
    _delayedContinue.Pause();
    // The rest of the wait runs once the popup is answered, whatever the answer.
    WebLink::OpenPrivacyPolicy([this](OverlayPopup::Response) { _delayedContinue.Resume(); });
}

void AgeScreen::Continue()
{
    ::Settings::SetHasSeenNewAgeGate(true);
    if (!Zorv::IsLoggedIn()) return UIManager::Goto(eState::initial);
    // Sends the age stored for the group, such as 10 for "0 - 12".
    GameData::serverApi().ProfileSetAge()->Call({}, Json::List{Zorv::Age()});
    ::Settings::SetCanPlayStrangers(true);
    UIManager::Goto(eState::home);
}
