/*
 * Seats the players of a coming match and starts it, offline or through a room. Init builds the
 * seats and the info pages once by cloning templates, and Enter sets them up for the chosen type
 * of game. Changes to the seats go into playerInfoList, a host passes them on through _lobby, and
 * UpdatePlayers draws the items from the list, so the items only show what the list holds.
 * OnUpdateMapSettings likewise writes GameManager's settings into the info rows. The next button
 * ends in SetupOfflineGame or in the lobby's online start.
 */
#include "screens/setup/PlayerSelectScreen.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "core/objects/GameObjectUtil.h"
#include "core/settings/Settings.h"
#include "data/DGameMode.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "engine/base/Device.h"
#include "engine/base/Log.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchDebug.h"
#include "network/room/RoomInfoExtentions.h"
#include "screens/friends/OverlayFriends.h"
#include "screens/setup/MapSettingGameModeOption.h"
#include "screens/setup/SetupScreens.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/DepressButtonScale.h"
#include "ui/widgets/FloatingTextManager.h"
#include "ui/widgets/Ticker.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
constexpr double longestEntry = 4;           // seconds into a room; then the player may turn back
// Both count from zero like gameInfoPageList, while the objects are named from one: index 2 is
// "Page 3".
constexpr int onlinePage = 2, trialPage = 3; // of the summary: only online options, only those still on trial

// Pages 0 and 1 pass under every setting. NextGameInfoPage relies on that, as its loop only ends
// at a page that is shown.
bool IsPageShown(int page)
{
    if (page == onlinePage) return Config::SetupIsOnline();
    return page != trialPage || Config::FeaturePortals() || Config::FeatureMaxTroops();
}
} // namespace

void PlayerSelectScreen::HandleError(int errorCode)
{
    // This one code is dropped without a word; the others go to the common handling.
    if (errorCode != CURRENTLY_CHECKING_FRIENDS) BaseScreen::HandleError(errorCode);
}

void PlayerSelectScreen::UpdateRichPresence()
{
    // The presence is made from the seats and the share key, so whoever changes either calls this
    // afterwards.
    if (Platform::isSteam()) PresenceHost::Get().Show(SetupScreens::GetLobbyPresence(playerInfoList, shareKey));
}

void PlayerSelectScreen::Init()
{
    BaseScreen::Init();
    safeAreaContainer = Get<Rectangle>("SafeArea");
    gameModeText = Get<Label>("SafeArea/all/match/GameModeHeader/ValueText");
    gameModeSubtiteText = Get<Label>("SafeArea/all/match/GameModeHeader/SubtitleText");

    const std::string info = "SafeArea/all/match/GameInfo/";
    _infoTemplate = Get(info + "TemplateItem");
    _pips = Get("SafeArea/all/match/Pips");
    Object* page = Get(info + "TemplatePage");
    _infoTemplate->SetActive(false);
    page->SetActive(false);
    // The page template is cloned into four pages, whose place in the list is the page number that
    // AddGameInfo and IsPageShown take. A click on a page turns to the next one with the
    // animation.
    for (int i = 1; i <= 4; ++i) {
        Object& made = page->Clone(page->Parent());
        made.SetName(fmt::format("Page {}", i));
        gameInfoPageList.emplace_back(made.Get<PlayerSelectGameInfoPage>());
        gameInfoPageList.back()->Init();
        made.Get<Button>()->Clicked.Add(*this, [this] { NextGameInfoPage(false); });
    }
    // The second argument is the key by which ShowInfo and GetGameInfo find the row later, so it
    // has to be spelt the same there. It is never shown; the third one names the translated label.
    AddGameInfo(0, "Map", "ui_settingsMap_map");
    AddGameInfo(0, "Setup", "ui_gameSelect_Filters_Setup");
    AddGameInfo(0, "Card Bonus", "Ui_settingsMap_labelCardType");
    AddGameInfo(0, "Turn Timer", "Ui_settingsMap_labelTurnTimer");
    AddGameInfo(1, "Difficulty", "Ui_settingsMap_labelAiDificulty");
    AddGameInfo(1, "Fog of War", "ui_settingsMap_FogOfWar");
    AddGameInfo(1, "Blockers", "ui_settingsMap_Blockers");
    AddGameInfo(1, "Dice Rolls", "ui_settingsMap_diceRolls");
    AddGameInfo(2, "Alliances", "ui_settingsMap_Alliances");
    AddGameInfo(2, "Ranked", "ui_settingsMap_Ranked");
    AddGameInfo(2, "Minimum Rank", "ui_settingsMap_MinimumRank_Short");
    AddGameInfo(2, "Maximum Rank", "ui_settingsMap_MaximumRank_Short");
    // OnUpdateMapSettings asks the same two features before it fills these rows. If only one side
    // changed, it would look for a row that was never made and log an error.
    if (Config::FeaturePortals()) AddGameInfo(3, "Portals", "ui_settingsMap_Portals");
    if (Config::FeatureMaxTroops()) AddGameInfo(3, "Max Troops", "ui_settingsMap_MaxTroops");

    BindHostSection();
    // Not every layout has the ticker, so playerTicker may stay empty and is tested before each
    // use.
    if (Has<Ticker>("PlayerTicker")) (playerTicker = Get<Ticker>("PlayerTicker"))->Init(0, 0, -1);

    _seats = Get<Rectangle>("SafeArea/all/Seats");
    Object* seat = Get(_seats->Self(), "PlayerItems/PlayerItemTemplate");
    seat->SetActive(false);
    // The template stays off and only its clones are switched on. They are added in seat order, so
    // that an index into playerItemList is also an index into playerInfoList.
    for (int i = 1; i <= Config::maxPlayers; ++i) {
        Object& made = seat->Clone(seat->Parent());
        made.SetName(fmt::format("Player {}", i));
        made.SetActive(true);
        playerItemList.emplace_back(made.Get<PlayerSelectItem>());
        playerItemList.back()->Init(*this);
    }
    _lobby.Listen();
}

void PlayerSelectScreen::BindHostSection()
{
    hostSection = Get("SafeArea/all/HostSection");
    _addPlayers = Get<Rectangle>(*hostSection, "AddPlayers");
    // The button is taken by reference only for the length of this call. The click handler lives
    // on, and so captures just the screen and isRobot by value.
    auto onClick = [this](std::string_view path, Ref<HoverButton>& button, bool isRobot) {
        button = Get<HoverButton>(*hostSection, path);
        button->Clicked.Add(*this, [this, isRobot] {
            Add(isRobot);
            if (!isRobot) GameData::audio().sfx_UiLobbyAddHuman()->Play();
            GameData::audio().sfx_UiLobbyAddRobot()->Play();
        });
    };
    onClick("AddPlayers/AddHumanButton", addHumanButton, false);
    onClick("AddPlayers/AddAIButton", addAIButton, true);
    shareKeyPanel = Get(*hostSection, "GameIDPanel");
    _waitingForHost = Get("SafeArea/all/WaitingForHost");
    shareKeyText = Get<Label>(*shareKeyPanel, "ShareKeyText");
    Button& clipboard = *Get<Button>(*shareKeyPanel, "Clipboard Button");
    clipboard.Self().SetActive(!Platform::isTvOS());
    clipboard.Clicked.Add(*this, [this] { OnClipboardClick(); });
    inviteButton = Get<HoverButton>(*shareKeyPanel, "InviteButton");
    inviteButton->Clicked.Add(
        *this, [] { UIManager::overlay()->Module<OverlayFriends>()->Open(OverlayFriends::Type::Invite); });
}

void PlayerSelectScreen::Enter()
{
    BaseScreen::Enter();
    UIManager::overlay()->Title()->Open(UICopy::Row("Ui_settingsPlayers_title"));
    // Has to be set before the first ValidateSideButtonVisibility below, which measures from it
    // how long the player has been waiting to get into the room.
    enterTime = Clock::Real();
    SetupScreens::ShowBoard();
    // UpdatePlayers does nothing while GameManager still has a game, so the last one is cleared
    // before any seat is drawn.
    GameManager::ClearGame();
    GameManager::SetSeats({});
    if (playerTicker) playerTicker->Init(0, 0, -1);
    playerInfoList.Seat(Config::setupGameType());
    _lobby.Enter();

    const bool isOnline = Config::SetupIsOnline(), isGuest = isOnline && Config::SetupIsJoin();
    // Alliances and ranks only mean something online, and the two rank limits not even there among
    // friends.
    for (std::string_view name : {"Alliances", "Ranked"}) GetGameInfo(name)->container->SetActive(isOnline);
    for (std::string_view name : {"Minimum Rank", "Maximum Rank"})
        GetGameInfo(name)->container->SetActive(isOnline && !Config::SetupIsFriends());
    // A guest who isn't in the room yet would see the settings left on this device, so dashes
    // stand there until the room's own are known.
    if (isGuest && !NetworkManager::isJoined())
        ShowUnknownSettings();
    else
        OnUpdateMapSettings();
    hostSection->SetActive(!isGuest);
    _waitingForHost->SetActive(false);
    shareKeyPanel->SetActive(Config::SetupIsFriends());
    // Reads whether hostSection and shareKeyPanel are active, so it comes after both have been
    // switched.
    ArrangeHostSection();
    ShowShareKey();
    // With a connection the lobby decides how the seats are filled; without one they are drawn
    // straight from the list.
    NetworkManager::isConnected() ? _lobby.OnUpdatePlayers() : UpdatePlayers();

    hoverManager->ClearFocus();
    if (Platform::isTvOS()) UpdateHoverSelection(-1);
    ValidateSideButtonVisibility();
    // No event comes when the wait for the room runs out, so the buttons are looked at again then.
    // Half a second is added so that the limit has surely passed: at 4.5 seconds the test against
    // 4 fails and the back button may appear.
    Delay(*this, longestEntry + 0.5, [this] { ValidateSideButtonVisibility(); });
    UIManager::overlay()->SetHelpVisible(!isGuest);
    // Starting from -1 makes the next page (-1 + 1) % 4 = 0, the first.
    currentGameInfoPage = -1;
    NextGameInfoPage(true);
}

void PlayerSelectScreen::Exit(eState stateNext, bool isCloseTray)
{
    BaseScreen::Exit(stateNext, isCloseTray);
    if (BoardModules::camera) BoardModules::camera->StopSequence();
    for (const auto& item : playerItemList) item->Exit();
    _lobby.Exit();
}

void PlayerSelectScreen::Step()
{
    BaseScreen::Step();
    // Asked after the base has stepped, so that nothing below runs for a screen that isn't active
    // by then.
    if (!IsActive()) return;
    if (BoardModules::camera) BoardModules::camera->UpdateSequence();
    // Done every frame, so the layout follows a window whose width changes while the screen is
    // open.
    ArrangeHostSection();
    for (const auto& item : playerItemList)
        if (item->state() == PlayerSelectItem::eState::Waiting) item->UpdateSpinner();
    constexpr double pageTime = 4;
    // Only on tvOS do the pages turn by themselves. NextGameInfoPage sets the time back to zero,
    // so a page turned in another way also gets its full four seconds.
    if (Platform::isTvOS() && (gameInfoAutoUpdateTime += Clock::Delta()) >= pageTime) NextGameInfoPage(false);
}

// The seats

bool PlayerSelectScreen::IsLocalAdmin() const
{
    // Offline there is no host, and whoever holds the device decides.
    return Config::SetupIsLocal() || NetworkManager::isHost();
}

bool PlayerSelectScreen::IsLocalPlayer(int idx) const
{
    // Without a connection no seat can be matched by its device, so the first seat counts as one's
    // own. Online an empty seat belongs to nobody, and the device ID settles the rest.
    if (!Config::SetupIsOnline() || !NetworkManager::isConnected()) return idx == 0;
    const PlayerSelectInfo* seat = playerInfoList.At(idx);
    return seat && seat->deviceId == ::Settings::deviceID();
}

int PlayerSelectScreen::IndexOf(const PlayerSelectItem& item) const
{
    // Compares addresses, not contents, and gives -1 for an item that isn't one of this screen's
    // seats.
    auto found = std::ranges::find(playerItemList, &item, &Ref<PlayerSelectItem>::Get);
    return found == playerItemList.end() ? -1 : int(found - playerItemList.begin());
}

void PlayerSelectScreen::Add(bool isRobot, int index)
{
    playerInfoList.Add(isRobot, index);
    // The list is changed first, as the update to the room is meant to carry the new seat.
    if (NetworkManager::isHost()) _lobby.Lobby_Update();
    UpdatePlayers();
}

void PlayerSelectScreen::Remove(int idx)
{
    // The device ID has to be read before the seat leaves the list, so the kick comes before the
    // removal. Computer players and people without a device ID are just taken out.
    const PlayerSelectInfo* seat = playerInfoList.At(idx);
    if (seat && seat->type == PlayerSelectInfo::eType::OnlineHuman && seat->HasDeviceID())
        _lobby.Lobby_Kick(seat->deviceId);
    playerInfoList.Remove(idx);
    if (NetworkManager::isHost()) _lobby.Lobby_Update();
    UpdatePlayers();
}

void PlayerSelectScreen::Clear()
{
    playerInfoList.Clear();
    UpdatePlayers();
}

void PlayerSelectScreen::Randomise(const PlayerSelectItem& item)
{
    const int idx = IndexOf(item);
    // A host may change any seat, a guest only their own. The guest's change is sent as well, or
    // the others in the room would not learn of it.
    if (IsLocalAdmin() || IsLocalPlayer(idx)) playerInfoList.Randomise(idx);
    if (NetworkManager::isHost() || IsLocalPlayer(idx)) _lobby.Lobby_Update();
    UpdatePlayers();
}

void PlayerSelectScreen::UpdatePlayers()
{
    // Calls also come from the network, at times when the seats must not be touched: another
    // screen is up, a game exists already, or the lobby is starting one.
    if (!IsCurrentState() || !IsActive() || GameManager::game() || _lobby.IsStarting()) return;
    if (NetworkManager::isHost()) _lobby.UpdateRoom();
    // Handed over on every redraw, so that the seats keep up with a difficulty changed in the
    // settings.
    playerInfoList.SetDifficulty(GameManager::botDifficulty);
    for (int i = 0; i < Config::maxPlayers; ++i) UpdatePlayer(i);
    // A single player game has no other people in it, so only computer players can be added there.
    addHumanButton->Self().SetActive(IsLocalAdmin() && Config::setupGameType() != eGameSetupType::localSingle);
    addAIButton->Self().SetActive(IsLocalAdmin());
    // Shown to guests once the list has somebody in it and no seat is still waiting for a person:
    // then only the host is left to act.
    _waitingForHost->SetActive(!IsLocalAdmin() && playerInfoList.Count() > 0 && !playerInfoList.IsWaitingForHuman());
    const bool hasRoom = playerInfoList.Count() < Config::maxPlayers;
    for (HoverButton* button : {addHumanButton.Get(), addAIButton.Get()}) {
        // With all seats taken the buttons stay in place, dimmed to 0.4 and without effect, so the
        // layout doesn't jump.
        button->SetInteractable(hasRoom);
        GameObjectUtil::GetOrAdd<Group>(button->Self()).SetAlpha(hasRoom ? 1 : 0.4f);
    }
    ValidateSideButtonVisibility();
    UpdateRichPresence();
    if (playerTicker) playerTicker->SetValueAndMax(playerInfoList.CountValidPlayers(), playerInfoList.Count());
    // On tvOS the focus may sit on the remove button of a seat that has just been emptied. It is
    // set anew from that seat, and UpdateHoverSelection finds the nearest one that still works.
    for (int i = 0; Platform::isTvOS() && i < Config::maxPlayers; ++i)
        if (playerItemList[i]->RemoveButton().IsSelected()) return UpdateHoverSelection(i);
}

// Brings one item in line with its seat. SetState runs at most once per call, because it makes a
// taken seat come up again: either the state is new, or Setup reports a changed look. A seat going
// from Empty to Active takes the first way, and the !isNew at the end keeps it from coming up
// twice. If its colour changes later, isNew is false and the second way is taken.
void PlayerSelectScreen::UpdatePlayer(int idx)
{
    using enum PlayerSelectItem::eState;
    PlayerSelectItem& item = *playerItemList[idx];
    const PlayerSelectInfo* seat = playerInfoList.At(idx);
    const PlayerSelectItem::eState state = !seat ? Empty : seat->IsWaitingForHuman() ? Waiting : Active;
    // After the screen was left the item keeps its state but is no longer shown, so the same state
    // has to be set again.
    const bool isNew = item.state() != state || !item.IsShown();
    if (isNew) item.SetState(state);
    if (state != Active) {
        item.Setup(IsLocalAdmin(), false, idx, nullptr);
        return;
    }
    const MatchAccount& account = MatchHost::Account();
    // A colourblind mode with an intensity of 0 counts as off.
    const bool hasFixedColors = account.ColorblindMode() != ColorblindMode::None && account.ColorblindIntensity() > 0;
    const bool isOwn = IsLocalPlayer(idx), isZombie = seat->IsZombie();
    const bool isElsewhere = seat->type == PlayerSelectInfo::eType::OnlineHuman && !isOwn;
    // A host may randomise a computer player or their own seat, but not a person on another
    // device; a guest only their own. One's own seat is left out while colourblind colours are in
    // force.
    const bool canRandomise = (IsLocalAdmin() || isOwn) && !isElsewhere && !(isOwn && hasFixedColors);
    // A zombie seat can be neither removed nor randomised, not even by the host.
    if (item.Setup(IsLocalAdmin() && !isZombie, canRandomise && !isZombie, idx, seat) && !isNew) item.SetState(Active);
}

void PlayerSelectScreen::ValidateSideButtonVisibility()
{
    if (!IsCurrentState()) return;
    const bool isFree = CurrentTray() == eTray::none;
    // While connected but not yet in the room, the way back is closed for the first four seconds.
    // After that the player can leave even if the room never answers.
    const bool isOnItsWay = Config::SetupIsOnline() && NetworkManager::isConnected() && !NetworkManager::isJoined() &&
                            Clock::Real() - enterTime < longestEntry;
    SetBackButtonVisibility(isFree && !isOnItsWay);
    SetNextButtonVisibility(isFree && IsLocalAdmin() && playerInfoList.HasEnoughPlayers(), true);
}

void PlayerSelectScreen::OnScreenTrayOpen(eTray)
{
    UIManager::overlay()->SetHelpVisible(false);
    ValidateSideButtonVisibility();
}

void PlayerSelectScreen::OnScreenTrayClosed(eTray)
{
    UIManager::overlay()->SetHelpVisible(true);
    ValidateSideButtonVisibility();
}

// What was chosen so far

void PlayerSelectScreen::AddGameInfo(int page, std::string_view name, std::string_view label)
{
    // The row is cloned straight into its page, so the page has to exist already. It is switched
    // on by hand since its template is off.
    Object& row = _infoTemplate->Clone(&gameInfoPageList[page]->Self());
    row.SetName(std::string(name));
    row.SetActive(true);
    Get<TranslationComponent>(row, "Label")->SetID(label);
    gameInfoList.push_back({std::string(name), row, Get<Label>(row, "Value")});
    gameInfoList.back().valueText->SetText("-");
}

// Points into gameInfoList, so the result holds only as long as no row is added. Rows are added in
// Init alone.
const PlayerSelectScreen::GameInfo* PlayerSelectScreen::GetGameInfo(std::string_view name) const
{
    auto found = std::ranges::find(gameInfoList, name, &GameInfo::name);
    if (found != gameInfoList.end()) return &*found;
    Log::Error(fmt::format("There is no game info with the name: {}", name));
    return nullptr;
}

void PlayerSelectScreen::ShowInfo(std::string_view name, std::string_view value)
{
    if (const GameInfo* info = GetGameInfo(name)) info->valueText->SetText(value);
}

void PlayerSelectScreen::OnUpdateMapSettings()
{
    using M = GameManager;
    const DMap* map = MapManager::MapData();
    // The frozen classic map always has blockers. This is settled before the test for an active
    // screen, so it also holds when the settings change while the screen is closed.
    if (map && map == GameData::map().frozenClassic()) M::isBlockers = true;
    if (!IsActive()) return;

    const DGameMode& mode = *DGameMode::GetGameMode(M::gameMode);
    MapSettingGameModeOption::Paint(*gameModeText, mode.fillColor->GetColor());
    gameModeText->SetText(mode.name->copy());
    gameModeSubtiteText->SetText(mode.description->copy());
    // Without a map, or without an entry for it, the row says "Unknown".
    const MapInfo* board = map ? MapsInfo::GetMapInfo(map->id) : nullptr;
    ShowInfo("Map", board ? board->GetShortName(MatchHost::Account().Language()) : "Unknown");
    ShowInfo("Setup", UICopy::GetSetup(M::isAutoSetup)->copy());
    ShowInfo("Card Bonus", UICopy::GetCardBonus(M::isFixedCardValues)->copy());
    ShowInfo("Turn Timer", UICopy::GetTurnTimer(M::turnTime)->copy());
    ShowInfo("Difficulty", UICopy::GetDifficulty(M::botDifficulty)->copy());
    ShowInfo("Fog of War", UICopy::GetFogOfWar(M::isFogOfWar)->copy());
    ShowInfo("Blockers", UICopy::GetBlockers(M::isBlockers)->copy());
    ShowInfo("Dice Rolls", UICopy::GetDiceRolls(M::diceRolls)->copy());
    ShowInfo("Alliances", UICopy::GetAlliance(M::isAlliance)->copy());
    ShowInfo("Ranked", UICopy::GetRanked(M::isRanked)->copy());
    for (auto [name, filter] : {std::pair("Minimum Rank", M::minimumRank), std::pair("Maximum Rank", M::maximumRank)})
        if (const DTranslation* rank = UICopy::GetRank(filter)) ShowInfo(name, rank->copy());
    if (Config::FeaturePortals()) ShowInfo("Portals", UICopy::GetPortals(M::portals)->copy());
    if (Config::FeatureMaxTroops()) ShowInfo("Max Troops", UICopy::GetMaxTroops(M::maxTroops)->copy());

    // A guest only shows the settings. Seats, kicks and updates are the host's business from here
    // on.
    if (Config::SetupIsJoin() && !NetworkManager::isHost()) return;
    // The settings can cost somebody their seat. A non-empty ID handed back by SetZombie is kicked
    // first, then the room gets the new list, and last the seats are redrawn.
    if (const std::string gone = playerInfoList.SetZombie(); !gone.empty()) _lobby.Lobby_Kick(gone);
    if (NetworkManager::isHost()) _lobby.Lobby_Update();
    UpdatePlayers();
}

// Until the host's room has told them.
void PlayerSelectScreen::ShowUnknownSettings()
{
    // Back to white, or the colour of the mode shown before would remain.
    MapSettingGameModeOption::Paint(*gameModeText, glm::vec4(1));
    gameModeText->SetText("-");
    gameModeSubtiteText->SetText("");
    for (const GameInfo& info : gameInfoList) info.valueText->SetText("-");
}

// How friends get in

void PlayerSelectScreen::ShowShareKey()
{
    // Without a room the key is empty, which also turns the clipboard button into one that does
    // nothing.
    const RelayRoom* room = NetworkManager::room();
    shareKey = room ? RoomInfoExtentions::GetShareKey(*room) : "";
    shareKeyText->SetText(shareKey);
    inviteButton->Self().SetActive(NetworkManager::isHost());
    // The presence carries the key, so it follows once the key is known, and only while this
    // screen is the current one.
    if (IsCurrentState()) UpdateRichPresence();
}

void PlayerSelectScreen::OnClipboardClick()
{
    if (shareKey.empty()) return;
    Device::SetClipboardText(shareKey);
    FloatingTextManager::Create("Game ID", TranslationData::floating().lobby_gameIDCopied()->copy(),
                                shareKeyText->Self().Position(), Place(), {460, 40}, {0, 90});
}

// What adds players stands in the middle, or beside the game's ID. In a tall window that lies between it and the seats.
void PlayerSelectScreen::ArrangeHostSection()
{
    constexpr float tall = 1400, gap = 108, row = 142;
    // A ninth of the row keeps the upper edge still. The seats lose 142 + 15.8 = 157.8 of height,
    // a tenth of which is 15.8, so they would begin that much higher; the same 15.8 as upper
    // margin makes up for it.
    constexpr float above = row / 9; // the seats begin at nine tenths of their height: so that stays where it is
    const bool isTall = UIManager::Width() < tall, hasID = hostSection->IsActive() && shareKeyPanel->IsActive();
    // Half the width is added to the gap because the group is placed by its middle: one 300 wide
    // goes to -108 - 150 = -258.
    _addPlayers->SetAnchoredX(hasID && !isTall ? -gap - _addPlayers->Size().x / 2 : 0);
    _seats->SetMargin(hasID && isTall ? glm::vec4(0, above, 0, row) : glm::vec4(0));
}

void PlayerSelectScreen::NextGameInfoPage(bool instant)
{
    const int count = int(gameInfoPageList.size());
    gameInfoAutoUpdateTime = 0;
    // Steps over hidden pages and wraps round. Offline with neither trial feature, page 1 leads
    // past 2 and 3 back to 0.
    do currentGameInfoPage = (currentGameInfoPage + 1) % count;
    while (!IsPageShown(currentGameInfoPage));
    for (int i = 0; i < count; ++i) {
        const bool isShown = i == currentGameInfoPage;
        gameInfoPageList[i]->Animate(isShown, instant);
        // The pips have to be children in the order of the pages, at least one for each. A hidden
        // page hides its pip too.
        _pips->Child(i).SetActive(IsPageShown(i));
        _pips->Child(i).Get<Shape>()->SetStyle(isShown ? "pip-on" : "pip");
        _pips->Child(i).OwnRectangle()->SetHeight(isShown ? 26 : 12);
    }
}

// Help and focus

void PlayerSelectScreen::OnHelpPressed()
{
    // The order here is the order in which the tips appear.
    ShowTips({{"tip_lobby_friendsManager", inviteButton->Self()},
              {Config::SetupIsOnline() ? "tip_lobby_addPlayer_online" : "tip_lobby_addPlayer_offline",
               addHumanButton->Self()},
              {"tip_lobby_addRobot", addAIButton->Self()},
              {"ui_gameSelect_enterID_findGameHelp", shareKeyPanel}});
}

// Shows the first tip whose part can be seen and leaves the rest to the tooltip's closing, which
// calls this again with what remains. Whether a part can be seen is thus asked when its turn
// comes, not when help was pressed. The keys are views kept across those calls, so they must be
// literals or live as long.
void PlayerSelectScreen::ShowTips(std::vector<std::pair<std::string_view, Ref<Object>>> tips)
{
    const auto isSeen = [](const Ref<Object>& part) {
        return part && part->IsActiveInTree() && !UIManager::overlay()->IsCovered(*part);
    };
    while (!tips.empty() && !isSeen(tips.front().second)) tips.erase(tips.begin());
    if (tips.empty()) return;
    OverlayTooltip& tooltip = *UIManager::overlay()->Tooltip();
    tooltip.Open(TranslationData::tooltip().Item(tips.front().first), *tips.front().second->OwnRectangle(), 0,
                 OverlayTooltip::eEdge::top);
    // The tip on show is taken out before the rest is copied into the callback, or it would open
    // again for ever.
    tips.erase(tips.begin());
    if (!tips.empty()) tooltip.SetTooltipClosedCallback([this, tips] { ShowTips(tips); });
}

void PlayerSelectScreen::UpdateHoverSelection(int idx)
{
    // Looks from the given seat towards the first one: for 2 it tries 2, 1 and 0. With -1 the loop
    // is skipped, and the focus goes to the first visible button, or to the back button if there
    // is none.
    for (; idx >= 0; --idx)
        if (playerInfoList.At(idx) && playerItemList[idx]->IsRemoveEnabled())
            return hoverManager->SetFocus(&playerItemList[idx]->RemoveButton());
    for (HoverButton* button : {inviteButton.Get(), addHumanButton.Get(), addAIButton.Get()})
        if (button->Self().IsActiveInTree()) return hoverManager->SetFocus(button);
    hoverManager->SetFocus(UIManager::overlay()->BtnBack());
}

// Onwards and back

void PlayerSelectScreen::OnNextButtonPressed()
{
    // Asked again at the press, since the button is only as up to date as the last
    // ValidateSideButtonVisibility.
    if (!playerInfoList.HasEnoughPlayers() || !IsLocalAdmin()) return;
    // An offline game doesn't need the servers, so maintenance doesn't hold it up.
    if (Config::SetupIsLocal()) return SetupOfflineGame(playerInfoList.MakePlayers());
    if (::Settings::isMaintenanceMode()) return ShowMaintenanceModeError(SERVER_UNDER_MAINTENANCE);
    _lobby.SetupOnlineGame(playerInfoList.MakePlayers());
}

void PlayerSelectScreen::SetupOfflineGame(GameManager::Seats players)
{
    // One person with three computer players counts 1 and gets the popup. This comes before
    // anything is closed or disconnected, so the screen simply goes on.
    if (Config::setupGameType() == eGameSetupType::localGroup &&
        std::ranges::count_if(players, [](const auto& player) { return !player->isAi(); }) < 2)
        return UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Attention, true, false, {},
                                                   UICopy::Row("popup_gameNotEnoughHumanPlayers"));
    NetworkManager::Disconnect();
    SetNextButtonVisibility(false); // one match is enough
    SetBackButtonVisibility(false);
    // The fade runs the lambda later, when the parameter is long gone. Held by a shared pointer,
    // the seats outlive this call, and the lambda can be copied without copying them.
    auto waiting = std::make_shared<GameManager::Seats>(std::move(players));
    FadeToGame([this, waiting] {
        if (!IsCurrentState()) return; // something more important has come
        const bool doShuffle = GameManager::gameMode != eGameMode::Speedy && !MatchHost::debug.isAIBattle;
        // Moves the seats out for good. If the setup fails, the spinner closes, the buttons hidden
        // above come back, and another press builds the players afresh.
        if (GameManager::Setup(doShuffle, std::move(*waiting))) return UIManager::Goto(eState::game, true, false);
        UIManager::overlay()->Spinner()->Close(); // it can't be played: the players stay here
        ValidateSideButtonVisibility();
    });
}

void PlayerSelectScreen::OnBackButtonPressed()
{
    // The lobby decides what going back means, offline too.
    _lobby.OnBackButtonPressed();
}
