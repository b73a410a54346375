/*
 * Carries out on the screens what the network part asks for around an online match: fading into
 * it, showing it, leaving it and telling why players or the line are gone. Two objects do this,
 * one called by the network through NetworkScreens, the other by the UI through UIHost. Listen
 * hands both over, and neither keeps any state of its own.
 */
#include "screens/OnlineMatchScreens.h"
#include "core/values/StringUtil.h"
#include "data/DTranslation.h"
#include "engine/text/Literal.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAnnouncements.h"
#include "network/NetworkScreens.h"
#include "network/match/MatchReturn.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIHost.h"
#include "ui/screens/UIManager.h"

namespace {
using eState = BaseScreen::eState;
using eType = OverlayPopup::Type;

class Screens final : public NetworkScreens {
    bool IsBeforeMatch() const override
    {
        // Without a current screen the state is unkown, which counts as not before a match.
        const eState state = UIManager::current ? UIManager::current->State() : eState::unkown;
        return state == eState::settingsPlayers || state == eState::multiplayerAutomatch ||
               state == eState::multiplayerGames;
    }
    void FadeToMatch(std::function<void()> then) override
    {
        UIManager::current->SetBackButtonVisibility(false);
        UIManager::current->FadeToGame(std::move(then));
    }
    void ShowMatch() override
    {
        UIManager::overlay()->CloseDialogs(); // nobody is to miss the countdown behind one
        UIManager::Goto(eState::game, false, false);
    }
    void ShowGames() override
    {
        UIManager::overlay()->Popup()->Close();
        // The list of matches is taken only if UIManager has that screen, otherwise home.
        UIManager::Goto(UIManager::Get(eState::multiplayerGames) ? eState::multiplayerGames : eState::home, false,
                        true);
    }
    void TellLineBroke() override
    {
        UIManager::overlay()->Popup()->Open(eType::Error, UICopy::Row("popup_gameClosedHostHasNoInternet"));
    }
    void TellTurnedIntoAI(std::span<const std::string> names) override
    {
        // The names come first and the bots' difficulty in lower case last. Two names thus make
        // three arguments and take the plural row; one name makes two and takes the singular.
        OverlayPopup::Arguments arguments;
        for (const std::string& name : names) arguments.push_back(Literal(name));
        arguments.push_back(StringUtil::ToLower(UICopy::GetDifficulty(GameManager::botDifficulty)->copy()));
        UIManager::overlay()->Popup()->Open(
            eType::Info, UICopy::Row(names.size() == 1 ? "popup_gamePlayerTurnedAI" : "popup_gamePlayersTurnedAI"),
            arguments);
    }

    void TellReturning() override
    {
        UIManager::overlay()->Popup()->Open(eType::Info, UICopy::Row("popup_gameOnlinePersonLostReconnecting"));
    }
    void ShowMatchAgain() override
    {
        // From another screen the match screen is only entered; the tray and the announcements are
        // touched just where it is already showing.
        if (UIManager::current->State() != eState::game) return UIManager::Goto(eState::game, false, true);
        UIManager::current->OpenTray(BaseTray::eTray::gameStatus);
        MatchHost::Announcements().Reset(); // nobody would see those that waited, but chosen land would wait for them
    }
    void ShowHomeInstead() override
    {
        UIManager::overlay()->Spinner()->Close();
        UIManager::Goto(eState::home);
    }
};

class Return final : public UIHost {
    void AskForMatchState() override { MatchReturn::Reconnect(); }
};
} // namespace

void OnlineMatchScreens::Listen()
{
    // Static, because only their addresses are handed over and must stay valid after this returns.
    static Screens screens;
    static Return host;
    NetworkScreens::Set(&screens);
    UIHost::Set(&host);
}
