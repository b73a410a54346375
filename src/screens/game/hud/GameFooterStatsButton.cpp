/*
 * Keeps three switches, for player numbers, continents and cards, and a panel that slides them in
 * and out. A click or a released key flips a flag, its Refresh method passes the flag on to the
 * icon and to the sidebar or map, and CheckStatus then picks the icon of the main button.
 * Initialize has to run first, as it finds the objects that the rest uses; Enter sets the state
 * for a match. Continents cover cards without clearing the card flag, so the cards come back when
 * the continents go, while turning cards on clears the continent flag.
 */
#include "screens/game/hud/GameFooterStatsButton.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "core/settings/ZorvGamePrefs.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/canvas/Image.h"
#include "engine/controls/Input.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Library.h"
#include "map/BoardModules.h"
#include "map/GameMap.h"
#include "map/MapScreen.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchTroopTray.h"
#include "screens/game/GameScreen.h"
#include "screens/game/players/GameChatSidebar.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/DepressButtonScale.h"
#include "ui/widgets/FloatingTextManager.h"
#include <algorithm>

namespace {
// The panel's anchored y while closed; Open slides it to 0.
constexpr float hiddenY = -385;

bool HasTerritoryCards(const Player& player)
{
    // Cards without a territory don't count: a hand of nothing else has nothing to show on the
    // map.
    return std::ranges::any_of(player.cards, [](const Card& card) { return card.territory != nullptr; });
}
} // namespace

void GameFooterStatsButton::Initialize(GameScreen& screen)
{
    _screen = &screen;
    _button = Self().Find("button")->Get<DepressButtonScale>();
    _buttonIcon = Self().Find("button/icon")->Get<Image>();
    _closeButton = Self().Find("close")->Get<HoverButton>();
    _container = Self().Find("above/panel")->OwnRectangle();
    _statsInactiveSprite = Library::Get<Sprite>("chart");
    _statsActiveSprite = Library::Get<Sprite>("chart_on");
    // The references lead to the member fields, so the loop below fills the fields themselves.
    // This table ends with Initialize, which is why the click handler copies the method pointer
    // rather than keeping a reference to the part.
    struct Part {
        const char* path;
        Ref<HoverButton>& button;
        Ref<Image>& icon;
        void (GameFooterStatsButton::*onClick)();
    };
    const Part parts[] = {
        {"above/panel/players", _playerButton, _playerIcon, &GameFooterStatsButton::OnPlayerClick},
        {"above/panel/continents", _continentButton, _continentIcon, &GameFooterStatsButton::OnContinentClick},
        {"above/panel/cards", _cardButton, _cardIcon, &GameFooterStatsButton::OnCardClick},
    };
    auto setUp = [this](HoverButton& button, std::function<void()> onClick) {
        button.hover().scaleHover = 1.25f;
        button.hover().scalePulse = 2.2f;
        button.Clicked.Add(*this, std::move(onClick));
    };
    setUp(*_button, [this] { Open(); });
    for (const Part& part : parts) {
        Object& object = *Self().Find(part.path);
        part.button = object.Get<HoverButton>();
        part.icon = object.Find("icon")->Get<Image>();
        // CheckStatus runs after the handler, since it reads the flags that the handler changes.
        // Step calls the handlers directly and therefore has its own call.
        setUp(*part.button, [this, onClick = part.onClick] {
            (this->*onClick)();
            CheckStatus();
        });
        // The switches start at scale 0, from which ShowButtons lets them grow.
        object.SetLocalScale(glm::vec3(0));
    }
    _closeButton->hover().canTriggerAutoscroll = false;
    _closeButton->hover().selectedGraphic = _closeButton->Self().Get<Graphic>();
    _closeButton->Clicked.Add(*this, [this] { OnCloseClick(); });
    UIExtension::Hide(*_closeButton);
}

void GameFooterStatsButton::Enter()
{
    // The continents start switched off in a match, while players and cards take up their stored
    // settings. The flags must be set before the refreshes below: with the continent flag still
    // on, RefreshCard would go through RefreshContinent.
    _isOpen = _continentToggled = _hasSeenFogWarWarning = false;
    _playerToggled = ZorvGamePrefs::StatsPlayerEnabled();
    _cardToggled = ZorvGamePrefs::StatsCardEnabled();
    // A slide still under way would move the panel again after it has been put in its closed
    // place.
    Tween::KillAll(*_container);
    _container->SetAnchoredY(hiddenY);
    UIExtension::Show(*_button);
    UIExtension::Hide(*_closeButton);
    CheckStatus();
    RefreshPlayer();
    RefreshCard(false);
    UpdateButton(*_continentIcon, false);
    HideButtons();
}

// Lying on its side, the panel comes out to the left.
void GameFooterStatsButton::Arrange(bool isBeside)
{
    constexpr glm::vec2 above(0, 90), beside(-146, 38);
    constexpr glm::vec3 quarter(0, 0, 90);
    _isBeside = isBeside;
    Rectangle& place = *_container->Above();
    place.SetAnchoredPosition(isBeside ? beside : above);
    place.Self().SetLocalEuler(isBeside ? quarter : glm::vec3(0));
    // The switches are children of the turned panel. Turning them by -90 against its 90 leaves
    // their icons upright.
    for (const Ref<HoverButton>& button : {_playerButton, _continentButton, _cardButton})
        button->Self().SetLocalEuler(isBeside ? -quarter : glm::vec3(0));
}

// The panel

void GameFooterStatsButton::Open()
{
    if (_isOpen) return;
    _isOpen = true;
    UIExtension::Hide(*_button);
    Object& close = _closeButton->Self();
    Tween::KillAll(close);
    close.SetLocalScale(glm::vec3(1.05f));
    Tween::Scale(close, 1, 0.25).SetEase(Ease::BackIn);
    close.SetActive(true);
    Focus(*_closeButton);
    Move(0, 0.18, Ease::BackOut);
    ShowButtons();
    Telemetry::Get().SendEvent("GameStatsOpen");
}

void GameFooterStatsButton::Close()
{
    if (!_isOpen) return;
    _isOpen = false;
    CheckStatus();
    _button->Self().SetLocalScale(glm::vec3(1.05f));
    Tween::Scale(_button->Self(), 1, 0.25).SetEase(Ease::BackIn);
    UIExtension::Show(*_button);
    UIExtension::Hide(*_closeButton);
    Focus(*_button);
    // The switches stay visible while the panel slides down for 0.15 seconds and are hidden when
    // it has arrived.
    Move(hiddenY, 0.15, Ease::CubicIn, [this] { HideButtons(); });
}

void GameFooterStatsButton::Focus(HoverButton& button)
{
    if (Platform::isTvOS()) _screen->hoverManager->SetFocus(&button);
}

void GameFooterStatsButton::OnCloseClick()
{
    GameData::audio().sfx_UiRedCloseButton()->Play();
    Close();
}

void GameFooterStatsButton::Move(float y, double seconds, Ease ease, std::function<void()> whenDone)
{
    // Opening and closing can follow each other quickly; two slides at once would pull the panel
    // both ways.
    Tween::KillAll(*_container);
    Tween::AnchoredY(*_container, y, seconds).SetEase(ease).OnDone(std::move(whenDone));
}

void GameFooterStatsButton::ShowButtons()
{
    // The switches pop up one after another, at 0.13, 0.205 and 0.28 seconds, when the panel has
    // nearly finished its slide of 0.18 seconds.
    double delay = 0.13;
    for (const Ref<HoverButton>& button : {_playerButton, _continentButton, _cardButton}) {
        Tween::KillAll(button->Self());
        UIExtension::Show(*button);
        Tween::Scale(button->Self(), 1, 0.2).SetEase(Ease::BackOut).SetDelay(delay);
        delay += 0.075;
    }
}

void GameFooterStatsButton::HideButtons()
{
    for (const Ref<HoverButton>& button : {_playerButton, _continentButton, _cardButton}) {
        // A growing tween that is still waiting for its delay would otherwise enlarge a hidden
        // switch again.
        Tween::KillAll(button->Self());
        UIExtension::Hide(*button);
        button->Self().SetLocalScale(glm::vec3(0));
    }
}

void GameFooterStatsButton::SetInteractable(bool interactable)
{
    _button->SetInteractable(interactable);
    _closeButton->SetInteractable(interactable);
}

void GameFooterStatsButton::CheckStatus()
{
    // The icon tells that something is switched on even while the panel is closed.
    const bool isAnyOn = _playerToggled || _continentToggled || _cardToggled;
    _buttonIcon->SetSprite(isAnyOn ? _statsActiveSprite.Get() : _statsInactiveSprite.Get());
}

void GameFooterStatsButton::UpdateButton(Image& icon, bool isActive)
{
    icon.SetColor(isActive ? glm::vec4(245, 195, 42, 255) / 255.0f : glm::vec4(1));
}

// On desktop and in the editor S, C and T work as the three switches, whether or not the panel is
// open. They are ignored while text is being written, where they are letters, and while the attack
// tray is open. One key is handled per step, with S before C before T.
void GameFooterStatsButton::Step()
{
    if (!Platform::isStandalone() && !Platform::isEditor()) return;
    if (UIManager::IsWriting() || BoardModules::Screen().IsAttackTrayOpen()) return;
    if (Input::IsReleased(KeyCode::S))
        OnPlayerClick();
    else if (Input::IsReleased(KeyCode::C))
        OnContinentClick();
    else if (Input::IsReleased(KeyCode::T))
        OnCardClick();
    else
        return;
    CheckStatus();
}

// The switches

void GameFooterStatsButton::ShowNotice(std::string_view id, std::string_view text, const HoverButton& beside)
{
    const glm::vec2 offset = _isBeside ? glm::vec2(-190, 64) : glm::vec2(-280, 28); // clear of the panel
    constexpr glm::vec2 size(460, 40), right(1, 0.5f);
    FloatingTextManager::Create(id, text, beside.Self().Position(), Place(), size, offset, right);
}

void GameFooterStatsButton::OnPlayerClick()
{
    _playerToggled = !_playerToggled;
    RefreshPlayer();
    // Both directions are stored, so Enter finds the last choice; telemetry counts only switching
    // on.
    ZorvGamePrefs::SetStatsPlayerEnabled(_playerToggled);
    if (!_playerToggled) return;
    Telemetry::Get().SendEvent("GameStatsPlayer");
    if (!GameManager::isFogOfWar) return;
    ShowNotice("Player", TranslationData::floating().game_stats_fogOfWarWarning()->copy(), *_playerButton);
    // The floating notice comes at each switching on under fog of war, but the popup just once
    // until Enter clears the flag.
    if (std::exchange(_hasSeenFogWarWarning, true)) return;
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Info, TranslationData::alert().Item("game_statsFogOfWar"));
}

void GameFooterStatsButton::OnContinentClick()
{
    // An open troop tray refuses switching the continents on, and the flag stays as it was.
    // Switching them off is possible at any time.
    if (!_continentToggled && MatchHost::TroopTray().IsOpen())
        return ShowNotice("Continent", TranslationData::floating().game_stats_continentView()->copy(),
                          *_continentButton);
    _continentToggled = !_continentToggled;
    RefreshContinent();
    if (_continentToggled) Telemetry::Get().SendEvent("GameStatsContinent");
}

void GameFooterStatsButton::OnCardClick()
{
    _cardToggled = !_cardToggled;
    RefreshCard(true);
    ZorvGamePrefs::SetStatsCardEnabled(_cardToggled);
    if (!_cardToggled) return;
    const GameControl* game = GameManager::game();
    // The switch stays on even without such a card; the notice explains why nothing appears on the
    // map.
    if (game && game->devicePlayer() && !HasTerritoryCards(*game->devicePlayer()))
        ShowNotice("TerritoryCard", TranslationData::floating().game_stats_noCards()->copy(), *_cardButton);
    Telemetry::Get().SendEvent("GameStatsCard");
}

void GameFooterStatsButton::RefreshPlayer()
{
    UpdateButton(*_playerIcon, _playerToggled);
    GameChatSidebar* players = _screen->ChatSidebar();
    // Without a sidebar the flag and the icon still change.
    if (players) _playerToggled ? players->ShowStats() : players->HideStats();
}

void GameFooterStatsButton::RefreshContinent()
{
    UpdateButton(*_continentIcon, _continentToggled);
    // With the card flag set, the cards give way to the continents and return once those are off.
    // RefreshCard finds the continent flag cleared at that point, so the two methods don't call
    // each other without end.
    if (_cardToggled) {
        if (!_continentToggled)
            RefreshCard(true);
        else if (BoardModules::map)
            BoardModules::map->HideCards(false);
    }
    Map* map = MapManager::Map();
    // The overlay may already be as wanted, for instance when OnRegionOverlay brought us here;
    // then the map isn't asked again.
    if (map && map->IsShowRegionOverlay() != _continentToggled) map->SetRegionOverlay(_continentToggled);
}

void GameFooterStatsButton::RefreshCard(bool shouldAnimate)
{
    UpdateButton(*_cardIcon, _cardToggled);
    GameMap* map = BoardModules::map.Get();
    if (!_cardToggled) {
        if (map) map->HideCards(shouldAnimate);
        return;
    }
    // The flag is cleared before RefreshContinent runs. That call comes back into this method
    // through the card flag, finds false here and goes no further, and then takes the overlay off
    // the map.
    if (std::exchange(_continentToggled, false)) RefreshContinent();
    if (map && GameManager::game()) map->ShowCards(GameManager::game()->devicePlayer(), shouldAnimate);
}

void GameFooterStatsButton::DisableContinentView()
{
    // Clearing the flag first lets RefreshCard show the cards without going through
    // RefreshContinent. The overlay itself isn't touched here.
    _continentToggled = false;
    UpdateButton(*_continentIcon, false);
    if (_cardToggled) RefreshCard(true);
    CheckStatus();
}

void GameFooterStatsButton::OnRegionOverlay(bool isShown)
{
    // A change that began in this class has already set the flag, so its report ends here.
    // Otherwise the switch follows the map: off through DisableContinentView, on by setting the
    // flag and refreshing.
    if (isShown == _continentToggled) return;
    if (!isShown) return DisableContinentView();
    _continentToggled = true;
    RefreshContinent();
    CheckStatus();
}
