/*
 * Plays one AI match after the other and mirrors each on the board and the screen. Begin fills the
 * seats and starts the game, the game reports back through the hosts that SetHost registers, and
 * SetupWinner calls Begin again after a pause. A change of the game's state only raises a flag,
 * which Step turns into at most one Refresh a frame, while the time bar moves in each frame that
 * has a player on turn. The hosts are set before the first Begin, so that what a starting match
 * reports already arrives here.
 */
#include "app/WatchedMatch.h"
#include "assets/ZorvAddressable.h"
#include "core/Config.h"
#include "core/CurrentLanguage.h"
#include "core/IntUtil.h"
#include "data/DAvatar.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "dice/random/ZorvRandom.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "engine/controls/Button.h"
#include "engine/text/Literal.h"
#include "map/BoardCamera.h"
#include "map/BoardView.h"
#include "match/MapManager.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/FloatingTextManager.h"
#include <algorithm>
#include <fmt/format.h>

// The groups that the match shows, or none.
static void SetHost(MatchScreen* screen, MatchMapFeedback* map, MatchSound* sound)
{
    // The type of the pointer tells which host is meant, so a null pointer still clears the right
    // one.
    MatchHost::Set(screen);
    MatchHost::Set(map);
    MatchHost::Set(sound);
    MatchHost::debug.isAIBattle = screen;
}

WatchedMatch::WatchedMatch(const PartFinder& screen, BoardView& board, BoardCamera& camera)
    : _screen(screen), _board(board), _camera(camera), _labels(BoardLabels::Create(board, camera, screen.Self())),
      _timeLeft(screen.Get<Rectangle>("time/left")), _ground(board.Territories().size())
{
    GameManager::Init();
    Config::SetSetupGameType(eGameSetupType::localSingle);
    // The map has to be set before Begin, as Refresh goes through its territories and regions and
    // finds their views on the board by id.
    MapManager::SetMap(GameData::map().Item(board.Info().id));
    SetHost(this, this, this);
    GameControl::GameStateChanged.Add(*this, [this] { _isChanged = true; });
    // The handler captures nothing and asks for the game at each click, since matches come and go
    // while the button stays.
    _tokens.push_back(screen.Get<Button>("status/panel/next")->Clicked.Add([] {
        if (GameManager::game()) GameManager::game()->EnterFastForward();
    }));
    Begin();
}

// The hosts go first, so that resetting the game manager can't call into an object that is being
// destroyed. The labels were created by the constructor and so are destroyed here, unless they are
// already gone.
WatchedMatch::~WatchedMatch()
{
    SetHost(nullptr, nullptr, nullptr);
    GameManager::Init();
    if (_labels) _labels->Self().Destroy();
}

void WatchedMatch::Begin()
{
    // A player of the new match could lie at the address of an old one. Without this, ShowTurn
    // could then take the two for the same and leave the old avatar on the panel.
    _onTurn = nullptr;
    // When the setup is refused, no match starts and the seats keep what they show.
    if (!GameManager::Setup(true, NewSeats())) return;
    for (int place = 0; place < SeatCount; ++place) {
        const Player& player = *GameManager::players[std::size_t(place)];
        // The place in the list of players is also the place of the seat on the screen, and
        // ShowSeat relies on the same pairing.
        Object& seat = _screen.Get("seats")->Child(place);
        seat.Find("owner")->Get<Shape>()->SetColor(player.Color());
        seat.Find("name")->Get<Label>()->SetText(player.DisplayName());
        ShowAvatar(place, *seat.Find("avatar/face"), player);
    }
    GameManager::Start();
}

// Each seat gets a different avatar, because the shuffled list is read from its front without
// repeats. The place also decides colour and strength: seat 0 is the expert and seat 3 the easy
// one.
GameManager::Seats WatchedMatch::NewSeats()
{
    constexpr AI::Difficulty difficulties[SeatCount] = {AI::Difficulty::expert, AI::Difficulty::hard,
                                                        AI::Difficulty::medium, AI::Difficulty::easy};
    std::vector<const DAvatar*> avatars;
    // Avatars without a name are left out, as the name becomes that of the player.
    for (const DAvatar* avatar : GameData::avatars())
        if (avatar->name) avatars.push_back(avatar);
    ZorvRandom::Shuffle(avatars);
    GameManager::Seats seats;
    for (int i = 0; i < SeatCount; ++i) {
        // With fewer than four named avatars, at() throws instead of reading past the end.
        const DAvatar& avatar = *avatars.at(std::size_t(i));
        Player& player = *seats.emplace_back(std::make_unique<Player>(std::string(avatar.name->copy())));
        player.lobbyIndex = i;
        player.avatarID = avatar.id;
        player.colorID = DPlayerColor::GetOriginalColor(i)->id;
        player.SetupAI(AI::Type::classic, difficulties[i], AI::Persona::none);
    }
    return seats;
}

// Fast-forward is for one turn.
void WatchedMatch::SetTurn(Player&)
{
    GameManager::game()->ExitFastForward();
}

void WatchedMatch::SetupWinner(Player& player)
{
    constexpr double SecondsToCheer = 7;
    Play("sfx_GameVictory");
    using Handle = OverlayPopup::HandleType;
    const std::string message =
        fmt::format("{}\n{}", UICopy::Row("ui_gameEnd_titleMatchOver")->copy(),
                    UICopy::Row("ui_gameEnd_descriptionPlayerWinner")->Vars(Literal(player.DisplayName())));
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Info, false, false, {}, OverlayPopup::ContentType::None,
                                        Handle::Automatic, Handle::Automatic, message);
    Delay(*this, SecondsToCheer, [this] { Begin(); });
}

void WatchedMatch::Step()
{
    const GameControl* game = GameManager::game();
    if (!game || !game->player()) return;
    // The flag is cleared before Refresh runs, so a change that comes up meanwhile is shown in the
    // next frame and not lost.
    if (std::exchange(_isChanged, false)) Refresh(*game);
    // With 15 of 60 seconds left the share is 0.25 and the bar ends at a quarter of its full
    // width. The clamp keeps it inside its frame when the time runs below zero or above the usual
    // length.
    const double share = game->timeLeft() / GameManager::GetTurnTimeSeconds();
    _timeLeft->SetUpperAnchor({std::clamp(float(share), 0.0f, 1.0f), 1});
}

void WatchedMatch::Refresh(const GameControl& game)
{
    const Player& onTurn = *game.player();
    for (const Territory* territory : MapManager::Map()->Territories()) ShowLand(*territory, &onTurn);
    for (const Region* region : MapManager::Map()->Regions()) {
        const Player* owner = region->Owner();
        // A region that nobody holds as a whole gets a black border.
        _board->GetRegionByID(region->ID())->SetColorBorder(owner ? owner->Color() : glm::vec4(0, 0, 0, 1));
    }
    for (int place = 0; place < SeatCount; ++place)
        ShowSeat(place, GameManager::players[std::size_t(place)] == &onTurn);
    ShowTurn(onTurn, game.mode());
    ShowHand(onTurn);
}

// The land of the player on turn is the brightest.
void WatchedMatch::ShowLand(const Territory& territory, const Player* onTurn)
{
    const Player* owner = territory.Player();
    // Land without an owner keeps its colour and its label as they are.
    if (!owner) return;
    const DPlayerColor& row = *DPlayerColor::GetColor(owner->colorID, true);
    const glm::vec4 ground = owner == onTurn ? owner->Color()
                                             : TerritoryView::Shifted(owner->Color(), row.RegularStateSaturation(),
                                                                      row.RegularStateBrightness());
    // The new colour is stored and the old one handed back in one step, so the view hears only of
    // real changes. The ids serve as indexes and must stay below the number of territories on the
    // board.
    if (std::exchange(_ground.at(std::size_t(territory.ID())), ground) != ground)
        _board->GetTerritoryByID(territory.ID())->ChangeTargetTilingColor(ground, true);
    BoardLabels::Item& label = _labels->Label(territory.ID());
    label.SetColor(owner->PlayerColor().UI());
    // The colour is set each time, the number only when it differs from the one shown.
    if (label.Units() != territory.Units()) label.SetUnits(territory.Units());
}

void WatchedMatch::ShowSeat(int place, bool isOnTurn)
{
    const Player& player = *GameManager::players[std::size_t(place)];
    const Object& seat = _screen.Get("seats")->Child(place);
    seat.Get<Shape>()->SetStyle(isOnTurn ? "seat-now" : "seat");
    seat.Get<Shape>()->SetFaded(player.isDefeated() ? 1 : 0);
    auto show = [&seat](std::string_view path, int number) {
        seat.Find(path)->Get<Label>()->SetText(IntUtil::ToString(number));
    };
    show("counts/troops", player.totalUnits());
    show("counts/lands", player.CountriesOwnCount());
    show("cards", int(player.cards.size()));
}

void WatchedMatch::ShowTurn(const Player& player, GameControl::eMode mode)
{
    const Object& panel = *_screen.Get("status/panel");
    // Refresh comes here on each change of state, but the avatar is loaded and the sound played
    // only when the turn has passed to another player.
    if (std::exchange(_onTurn, &player) != &player) {
        ShowAvatar(SeatCount, *panel.Find("avatar/face"), player);
        Play("sfx_GameNextPlayer");
    }
    PartFinder::Get<Label>(panel, "turn/phase")->SetText(UICopy::GetPhase(mode)->copy());
    const Object& steps = *PartFinder::Get(panel, "turn/steps");
    // Steps before the current mode are gold: with a mode of 2, children 0 and 1 are gold and the
    // later ones plain.
    for (int step = 0; step < steps.ChildCount(); ++step)
        steps.Child(step).Get<Shape>()->SetStyle(step < int(mode) ? "gold-bar" : "track");
    PartFinder::Get(panel, "troops")->SetActive(mode == GameControl::eMode::deploy);
    PartFinder::Get<Label>(panel, "troops/number")->SetText(IntUtil::ToString(player.Units()));
}

void WatchedMatch::ShowHand(const Player& player)
{
    const std::size_t count = player.cards.size();
    Object& mark = *_screen.Get("footer/cards/mark");
    mark.SetActive(count > 0);
    mark.Get<Label>()->SetText(IntUtil::ToString(int(count)));
    _screen.Get("cards/none")->SetActive(count == 0);
    const Object& hand = *_screen.Get("cards/hand");
    // The hand has a fixed number of slots. With 5 slots and 7 cards the first 5 are shown, while
    // the mark in the footer still says 7.
    for (int place = 0; place < hand.ChildCount(); ++place) {
        Object& shown = hand.Child(place);
        shown.SetActive(std::size_t(place) < count);
        // Leaving here for hidden slots also keeps the index below from running past the last
        // card.
        if (!shown.IsActive()) continue;
        const Card& card = player.cards[std::size_t(place)];
        // Card types count from 1 and the figures from 0, so type 1 shows figure 0. The wild card
        // has no figure of its own and shows a star.
        shown.Find("figure")->Get<Image>()->SetSprite(
            card.type == Card::Wild ? "star" : fmt::format("game_classic_card_typeFigure_{}", int(card.type) - 1));
        shown.Find("land")->Get<Label>()->SetText(card.territory ? card.territory->GetName(currentLanguage)
                                                                 : UICopy::Row("gameCards_joker")->copy());
    }
}

void WatchedMatch::ShowAvatar(int place, Object& face, const Player& player)
{
    const DAvatar* avatar = GameData::avatars().Item(player.avatarID);
    // The callback may run when the match has moved on. It therefore holds the colour as a copy
    // and the face as a Ref, not the player, and does nothing if the load failed or the face is
    // gone.
    _avatars.at(std::size_t(place)) = ZorvAddressable::Load<AvatarThumbnailAsset>(
        std::string(avatar->headshot),
        [avatar, color = player.Color(), face = Ref<Object>(face)](AvatarThumbnailAsset* loaded) {
            if (!loaded || !face) return;
            // The old picture stays until the new one is loaded, and goes before the clone is
            // added so that the two don't lie on each other.
            face->DestroyChildren();
            Object& picture = loaded->Self().Clone(face.Get());
            picture.OwnRectangle()->Fill();
            picture.Get<AvatarThumbnailAsset>()->Initialize(avatar, color);
        });
}

// Each view is set, to on or off, so a new selection replaces the last one and an empty list
// clears them all. ClearInput and ClearSelection use it that way.
void WatchedMatch::Select(std::span<Territory* const> territories)
{
    for (const auto& view : _board->Territories())
        view->SetHighlight(std::ranges::find(territories, view->ID(), &Territory::ID) != territories.end());
}

void WatchedMatch::ShowLabel(Territory& territory, std::string_view text, const glm::vec4& color, double)
{
    constexpr glm::vec3 abovePiece{0, 0, 20};
    const MapTerritoryInfo& info = *territory.TerritoryInfo();
    FloatingText& label = FloatingTextManager::CreateAt("units " + territory.IDText(), text,
                                                        info.startPosition + info.mapLabelPosition + abovePiece,
                                                        _camera->Eye(), _screen.Place());
    label.Self().Get<Label>()->SetFontSize(42);
    // A gain such as "+3" is heard, other texts appear in silence.
    if (text.starts_with('+')) Play("sfx_GameUnitDeployed");
}

void WatchedMatch::ShowExplosion(Territory&, const glm::vec4&, bool)
{
    Play("sfx_GameExplosion");
}

// Nothing is heard when the cue is unknown, when there is no game, or while the game skips its
// interface.
void WatchedMatch::Play(std::string_view cue)
{
    const GameControl* game = GameManager::game();
    if (const DAudio* sound = GameData::audio().Item(cue); sound && game && !game->isSkipUi()) sound->Play();
}
