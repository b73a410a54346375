/*
 * Finds a match against strangers and starts it when enough players are there. From the lobby it
 * tries to join a random room, and OnJoinFailed hosts one if that fails. OnJoinSucceeded enters
 * the session, and OnPlayersChanged then redraws the faces and lets the host test for the start.
 * Step repeats this test and makes a host who stays alone leave, which begins the search again.
 */
#include "screens/lobby/MultiplayerAutomatchScreen.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "engine/base/Clock.h"
#include "engine/scene/Tween.h"
#include "map/MapDisplay.h"
#include "match/MatchHost.h"
#include "match/MatchSettings.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAchievements.h"
#include "match/players/Player.h"
#include "match/players/PlayerSelectInfo.h"
#include "network/match/MatchStart.h"
#include "network/room/NetworkEvents.h"
#include "network/room/NetworkManager.h"
#include "network/room/PhotonPlayerExtentions.h"
#include "network/room/RoomWatch.h"
#include "screens/lobby/AutoConnect.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/looks/Avatar.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <fmt/format.h>

using eHostType = NetworkManager::eHostType;

void MultiplayerAutomatchScreen::Init()
{
    BaseScreen::Init();
    for (int i = 0; i < places; ++i) _faces[i] = Get<Avatar>(fmt::format("all/Place {}/face", i + 1));
    // The handlers stay bound while the screen is not shown, so they check for that before they
    // act.
    const auto whenShown = [this](void (MultiplayerAutomatchScreen::*call)()) {
        return [this, call] {
            if (IsActive()) (this->*call)();
        };
    };
    const auto onPlayers = [this](const RelayMember&) {
        if (IsActive()) OnPlayersChanged();
    };
    NetworkEvents::OnRandomJoinFailed.Add(*this, whenShown(&MultiplayerAutomatchScreen::OnJoinFailed));
    NetworkEvents::OnRoomJoined.Add(*this, whenShown(&MultiplayerAutomatchScreen::OnJoinSucceeded));
    NetworkEvents::OnPlayerEntered.Add(*this, onPlayers);
    NetworkEvents::OnPlayerLeft.Add(*this, onPlayers);
    NetworkEvents::OnPlayerPropertiesChanged.Add(*this, onPlayers);
}

void MultiplayerAutomatchScreen::Enter()
{
    BaseScreen::Enter();
    UIManager::overlay()->Title()->Open(true, UICopy::Row("Ui_automatch_title"));
    SetBackButtonVisibility(true);
    SetNextButtonVisibility(false);
    hoverManager->SetFocus(static_cast<Selectable*>(UIManager::overlay()->BtnBack()));
    _timeSinceStarting = _timeNextCheck = 0;
    _isStartedGameAlready = false;
    _isJoined = true; // so that the first frame tells that it isn't
    ShowPlayers();
    // Outside the lobby AutoConnect brings the device there and its listener calls OnJoinedLobby
    // later.
    if (NetworkManager::isLobby())
        OnJoinedLobby();
    else
        AutoConnect::Check();
}

void MultiplayerAutomatchScreen::Exit(eState stateNext, bool isCloseTray)
{
    BaseScreen::Exit(stateNext, isCloseTray);
    for (const auto& face : _faces) face->Unload();
    // The faces have been unloaded, so the looks must be forgotten too, or ShowPlayers would take
    // them for shown on the next visit.
    _shown = {};
}

// Called by Enter or, after connecting or leaving a room, by AutoConnect. The answer comes as
// OnJoinSucceeded or OnJoinFailed.
void MultiplayerAutomatchScreen::OnJoinedLobby()
{
    NetworkManager::Join(false, eHostType::automatch, "", false);
}

void MultiplayerAutomatchScreen::Step()
{
    constexpr double pause = 0.5;
    BaseScreen::Step();
    if (!IsActive()) return;
    if (NetworkManager::isJoined() != _isJoined) {
        _isJoined = NetworkManager::isJoined();
        UpdateSpinnerCopy();
    }
    if (Clock::Game() < _timeNextCheck) return;
    _timeNextCheck = Clock::Game() + pause;
    // Tested here as well as on events, because the start can fall due by the passing of time
    // alone.
    if (isStartGame()) StartGame();
    // Those who came at the same time all wait for others: now and then one of them looks again.
    const bool isAlone = NetworkManager::isHost() && NetworkManager::players().size() == 1;
    // Once the room is left, the handler in AutoConnect calls OnJoinedLobby, and the search for a
    // room starts over.
    if (isAlone && Clock::Game() > _timeSinceStarting + _patience) NetworkManager::Leave(false, true);
}

// Finding others

void MultiplayerAutomatchScreen::OnJoinFailed()
{
    constexpr float shortest = 8, longest = 24;
    _timeSinceStarting = Clock::Game();
    // A random wait keeps lone hosts from leaving in step: a draw of 0.5 gives 8 + 16 * 0.5 = 16
    // seconds.
    _patience = shortest + (longest - shortest) * ZorvRandom::GetFloat();
    MapManager::SetMap(GameData::map().classic());
    MatchSettings::AutoMatchGameSettings();
    ::Config::SetSetupGameType(eGameSetupType::automatchHost);
    NetworkManager::Host(eHostType::automatch);
}

void MultiplayerAutomatchScreen::OnJoinSucceeded()
{
    const std::string room = NetworkManager::room()->name;
    MatchSettings::AutoMatchGameSettings();
    // Whoever is alone in the room creates the session under the room's name; later players join
    // it by the same name.
    if (NetworkManager::players().size() == 1)
        GameManager::Create(eGameSetupType::automatchHost, {}, RoomWatch::OnErrorCreateServerSessionCreate, room,
                            false);
    else
        GameManager::Join(int(eHostType::automatch), room, false, [](int, const std::string&) {}, {});
    // Shows those who were in the room already, and tests for the start.
    OnPlayersChanged();
}

void MultiplayerAutomatchScreen::OnPlayersChanged()
{
    UpdateSpinnerCopy();
    ShowPlayers();
    if (!NetworkManager::isHost()) ::Config::SetSetupGameType(eGameSetupType::automatchJoin);
    if (isStartGame()) StartGame();
}

void MultiplayerAutomatchScreen::UpdateSpinnerCopy()
{
    OverlaySpinner& spinner = *UIManager::overlay()->Spinner();
    if (!NetworkManager::isJoined()) return spinner.Open(false, false, UICopy::Row("Ui_automatch_connecting"));
    spinner.Open(false, false, UICopy::Row("Ui_automatch_waitingForPlayers"),
                 {std::to_string(NetworkManager::players().size()), std::to_string(places)});
}

// Each newcomer takes the next place, in the colour of the match to come.
void MultiplayerAutomatchScreen::ShowPlayers()
{
    constexpr double popIn = 0.35;
    // Begins with the local player, whose face is thus shown before a room is joined. In a room
    // the list is resized to the members and filled from their data.
    std::vector<PlayerSelectInfo> players(1);
    players[0].SetLocalPhotonData(); // alone, until the room is entered
    if (NetworkManager::isJoined()) players.resize(NetworkManager::players().size());
    for (std::size_t i = 0; i < std::size_t(places); ++i) {
        Object& face = _faces[i]->Self();
        if (NetworkManager::isJoined() && i < players.size())
            PhotonPlayerExtentions::GetPhotonData(NetworkManager::players()[i], players[i]);
        // Serves as the mark of who is shown in a place; empty means nobody. If it is unchanged
        // the face is left alone, so a change of properties elsewhere doesn't make it pop in
        // again.
        const std::string look = i < players.size() ? players[i].deviceId + players[i].avatarID : "";
        face.SetActive(!look.empty());
        if (look == _shown[i]) continue;
        _shown[i] = look;
        if (look.empty()) continue;
        const std::string color(GameData::playerColor().Item(int(i))->id);
        _faces[i]->Initialize({players[i].avatarID, color, players[i].frameID, players[i].diceID, players[i].troopID},
                              Avatar::AnimationType::popup);
        // An animation still running would work against the new one, which grows the face from
        // nothing.
        Tween::KillAll(face);
        face.SetLocalScale({0, 0, 1});
        Tween::Scale(face, glm::vec3(1), popIn).SetEase(Ease::BackOut);
    }
}

// The match

bool MultiplayerAutomatchScreen::isStartGame() const
{
    // The host alone decides. A full room starts at once; with the minimum of players it waits
    // until 10 seconds after _timeSinceStarting, to let more come.
    constexpr double patience = 10;
    const int count = int(NetworkManager::players().size());
    if (!NetworkManager::isHost()) return false;
    return count >= ::Config::autoMatchMaxPlayers ||
           (count >= ::Config::autoMatchMinPlayers && Clock::Game() > _timeSinceStarting + patience);
}

void MultiplayerAutomatchScreen::StartGame()
{
    // Step and the events can both get here, and the flag lets one start through. On a screen that
    // isn't current the test ends before the flag is set, so a later call can still start.
    if (!IsCurrentState() || std::exchange(_isStartedGameAlready, true)) return;
    MatchStart::StartConfirmationPhase();
    // Set here too, since a player who joined and later became host may not have been through
    // OnJoinFailed.
    MapManager::SetMap(GameData::map().classic());
    MapDisplay::Show(true, true);
    MatchSettings::AutoMatchGameSettings();
    GameManager::Seats seats;
    for (const RelayMember& member : NetworkManager::players()) {
        Player& player = *seats.emplace_back(std::make_unique<Player>(""));
        PhotonPlayerExtentions::GetPhotonData(member, player);
        // The index is the place in the member list, so the third player gets 2 and keeps the
        // colour ShowPlayers gave that place.
        player.lobbyIndex = int(seats.size()) - 1;
        player.colorID = GameData::playerColor().Item(player.lobbyIndex)->id;
        player.UpdateDisplayName();
    }
    MatchHost::Achievements().Increment("a_startAutomatch");
    MatchStart::InitializeGame(std::move(seats));
}

void MultiplayerAutomatchScreen::OnBackButtonPressed()
{
    // The screen is changed first: if the room were left while this one is current, OnJoinedLobby
    // could start a new search.
    UIManager::Goto(eState::multiplayerGames);
    NetworkManager::Leave(true, true);
}
