/*
 * Turns the state of the match into colours for the GameSense client. Init must succeed first,
 * then BindGameEvents registers the events and opens the way for updates, and DisableEvents closes
 * it again. Mouse and headset get just a player's colour index, whereas the keyboard gets a whole
 * picture: BoardPicture samples the board, ShowBattle paints the running battle over it, and
 * UpdateGameMap sends the result if it differs from the last. A tween drives the battles by
 * calling UpdateGameMap at each step.
 */
#include "platform/lighting/GameSenseManager.h"
#include "core/device/Platform.h"
#include "core/values/ColorUtil.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/turns/GameControl.h"
#include <algorithm>

namespace {
constexpr std::string_view GAME_START = "GAME_START", GAME_MAP = "GAME_MAP", ACTIVE_PLAYER = "ACTIVE_PLAYER",
                           OWN_PLAYER = "OWN_PLAYER", TEST_KEYBOARD = "TEST_KEYBOARD", TEST_MOUSE = "TEST_MOUSE",
                           TEST_EARCUPS = "TEST_EARCUPS";
using Color = GameSenseClient::Color;

GameSenseClient& Client()
{
    return GameSenseClient::Get();
}

Color ToColor(const glm::vec4& color)
{
    // Clamped before the cast, as a colour beyond 0 to 1 would not fit a byte; rounding makes 0.5
    // into 128 instead of 127. Alpha is dropped.
    const glm::vec4 bytes = glm::round(glm::clamp(color, 0.0f, 1.0f) * 255.0f);
    return {uint8_t(bytes.r), uint8_t(bytes.g), uint8_t(bytes.b)};
}

// Of all players that there can be, by their places in the table of colours.
std::vector<Color> PlayerColors()
{
    std::vector<Color> colors;
    for (const DPlayerColor* row : GameData::playerColor())
        colors.push_back(ToColor(GamePlayerColor(row->id, int(colors.size()) % 6).Saturation()));
    return colors;
}

// 0 is the colour itself.
Color TowardWhite(const Color& color, float share)
{
    // A share of 1 is white. With 0.5 a value of 100 becomes 177.5, cut to 177.
    const auto mix = [share](uint8_t value) { return uint8_t(glm::mix(float(value), 255.0f, share)); };
    return {mix(color.red), mix(color.green), mix(color.blue)};
}
} // namespace

void GameSenseManager::Init()
{
    constexpr int red = 10;
    // When the client isn't there the flag stays false, so a later Init can try again, and until
    // then the other methods send nothing.
    if (_isInitialized || !Platform::isStandalone() || !Client().IsAvailable()) return;
    _isInitialized = true;
    Client().RegisterGame("ZORV", "ZORV: Terravance", red, "Qel Studio");
}

void GameSenseManager::DeregisterGame()
{
    if (std::exchange(_isInitialized, false)) Client().RemoveGame();
}

void GameSenseManager::BindGameEvents()
{
    if (!_isInitialized) return;
    Client().SetEnabled(_isEnabled = true);
    const std::vector<Color> colors = PlayerColors();
    const int count = int(colors.size());
    Client().BindEvent(GAME_START, 1, GameSenseClient::Zone::AllKeys, colors);
    Client().BindEvent(GAME_MAP, 1, GameSenseClient::Zone::EachKey, {});
    Client().BindEvent(ACTIVE_PLAYER, count, GameSenseClient::Zone::Mouse, colors);
    Client().BindEvent(OWN_PLAYER, count, GameSenseClient::Zone::Earcups, colors);
    StopKeyboardAnimation();
    _lastGameMapBitmap = {}; // the next picture is sent in any case
    const GameControl* game = GameManager::game();
    if (game && game->devicePlayer()) Client().SendEvent(GAME_START, game->devicePlayer()->PlayerColor().Index(), {});
    // Kept in a member so that DisableEvents can cancel the first update if the match is left
    // before it runs.
    _firstUpdate = Delay(1, UpdateStaticGame);
}

void GameSenseManager::DisableEvents()
{
    if (!std::exchange(_isEnabled, false)) return;
    _firstUpdate.Kill();
    StopKeyboardAnimation();
    Client().SetEnabled(false);
}

void GameSenseManager::UpdateStaticGame()
{
    // UpdateActivePlayer and UpdateOwnPlayer don't look at the flag themselves, they rely on this
    // line.
    if (!_isEnabled) return;
    UpdateGameMap();
    UpdateActivePlayer();
    UpdateOwnPlayer();
}

void GameSenseManager::UpdateActivePlayer()
{
    const GameControl* game = GameManager::game();
    if (game && game->player()) Client().SendEvent(ACTIVE_PLAYER, game->player()->PlayerColor().Index(), {});
}

void GameSenseManager::UpdateOwnPlayer()
{
    const GameControl* game = GameManager::game();
    if (game && game->devicePlayer()) Client().SendEvent(OWN_PLAYER, game->devicePlayer()->PlayerColor().Index(), {});
}

// The keyboard

void GameSenseManager::UpdateGameMap()
{
    if (!_isEnabled || !GameManager::game() || !MapDisplay::Board()) return;
    Bitmap picture = BoardPicture();
    ShowBattle(picture);
    if (picture == _lastGameMapBitmap) return;
    Client().SendEvent(GAME_MAP, 0, picture);
    _lastGameMapBitmap = picture;
}

// Each key has the colour of the land below it, as if the keyboard lay over the board.
GameSenseManager::Bitmap GameSenseManager::BoardPicture()
{
    constexpr float margin = 50, height = 50, near = 500;
    constexpr float lightened = 0.25f;
    glm::vec2 least(std::numeric_limits<float>::max()), most(std::numeric_limits<float>::lowest());
    for (const Ref<TerritoryView>& view : MapDisplay::Board()->Territories()) {
        const glm::vec3 place = view->Position(false);
        least = glm::min(least, glm::vec2(place.x, place.z));
        most = glm::max(most, glm::vec2(place.x, place.z));
    }
    least -= margin, most += margin;
    Bitmap picture;
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            // The float in each divisor avoids whole-number division. Column 0 lies at least.x and
            // column 21 at most.x. Rows run the other way: row 0 is the upper edge and takes the
            // greatest z, row 1 lies at 0.8 of the range, row 5 at least.y.
            const glm::vec2 place =
                glm::mix(least, most, glm::vec2(column / (columns - 1.0f), 1 - row / (rows - 1.0f)));
            // Looks straight down from above the board; a key over no land keeps the colour of a
            // fresh Bitmap.
            Territory* land = MapDisplay::GetCountry({{place.x, height, place.y}, {0, -1, 0}}, near, false);
            if (!land) continue;
            // A land that isn't visible is shown as if without owner, so the keyboard doesn't give
            // away who holds it.
            Player* owner = land->IsVisible() ? land->Player() : nullptr;
            picture[std::size_t(row * columns + column)] =
                ToColor(owner ? owner->PlayerColor().Saturation()
                              : ColorUtil::Lighten(MapDisplay::View(*land)->TargetTilingColor(), lightened));
        }
    return picture;
}

void GameSenseManager::ShowBattle(Bitmap& picture)
{
    using enum KeyboardAnimMode;
    const float progress = _keyboardAnimProgress;
    // BattleAttack paints even at progress 0, where the loser's side is white at once; the other
    // modes begin with the plain board.
    if (_keyboardMode == Normal || (progress <= 0 && _keyboardMode != BattleAttack)) return;
    // Rises from 0 to 1, beginning at from: part(0.5f, 2) is 0 up to the middle, 0.5 at 0.75 and 1
    // at the end.
    const auto part = [progress](float from, float speed) { return glm::clamp((progress - from) * speed, 0.0f, 1.0f); };
    for (std::size_t key = 0; key < picture.size(); ++key) {
        const float across = float(key % columns) / (columns - 1);
        if (_keyboardMode == BattleStart) { // the players come in from both sides, between them it flashes
            // At progress 0.5 the left colour covers the keys up to 0.25 and the right one those
            // from 0.75; at 1 they meet in the middle. What lies between is fully white from
            // progress 0.25 on.
            if (across <= progress / 2)
                picture[key] = _keyboardLeftColor;
            else if (across >= (1 - progress) / 2 + 0.5f)
                picture[key] = _keyboardRightColor;
            else
                picture[key] = TowardWhite(picture[key], part(0, 4));
            continue;
        }
        // Who has lost flashes; after a blitz the winner spreads over all keys.
        const float spread = part(0.5f, 2) * 0.5f + 0.5f;
        // After a blitz the border stays in the middle until progress 0.5, then moves toward the
        // loser: at 0.75 it lies at 0.75 if the left has won, at 0.25 if the right has.
        const float border = _keyboardMode == BattleAttack ? 0.5f : _keyboardIsWinnerLeft ? spread : 1 - spread;
        const bool isLeft = across <= border;
        // How far the loser's colour has come back from white. After a single attack it stays
        // white for the first half; after a blitz it is back by the middle, before the winner
        // begins to spread.
        const float back = _keyboardMode == BattleAttack ? part(0.5f, 2) : part(0, 2);
        const Color& color = isLeft ? _keyboardLeftColor : _keyboardRightColor;
        picture[key] = isLeft == _keyboardIsWinnerLeft ? color : TowardWhite(color, 1 - back);
    }
}

void GameSenseManager::Animate(KeyboardAnimMode mode, double seconds)
{
    _keyboardMode = mode;
    _keyboardAnimTween = Tween::Value(0, 1, seconds, [](float progress) {
        _keyboardAnimProgress = progress;
        UpdateGameMap();
    });
}

void GameSenseManager::StopKeyboardAnimation()
{
    // Killed before the reset, so that no further step writes the progress. Nothing is redrawn
    // here; the keys change with the next UpdateGameMap.
    _keyboardAnimTween.Kill();
    _keyboardMode = KeyboardAnimMode::Normal;
    _keyboardAnimProgress = 0;
}

void GameSenseManager::SetBattleStartAnimation(Player& leftPlayer, Player& rightPlayer)
{
    if (!_isEnabled) return;
    StopKeyboardAnimation();
    // Kept for the attacks and the end of the battle, which name only the winner's side, so this
    // method must come before them.
    _keyboardLeftColor = ToColor(leftPlayer.PlayerColor().Saturation());
    _keyboardRightColor = ToColor(rightPlayer.PlayerColor().Saturation());
    Animate(KeyboardAnimMode::BattleStart, 0.5);
    UpdateGameMap();
}

void GameSenseManager::SetBattleAttackAnimation(bool isWinnerLeft)
{
    if (!_isEnabled) return;
    StopKeyboardAnimation();
    _keyboardIsWinnerLeft = isWinnerLeft;
    Animate(KeyboardAnimMode::BattleAttack, 0.4);
}

void GameSenseManager::SetBattleCompleteAnimation(bool isWinnerLeft)
{
    if (!_isEnabled) return;
    StopKeyboardAnimation();
    _keyboardIsWinnerLeft = isWinnerLeft;
    Animate(KeyboardAnimMode::BattleComplete, 1.2);
    // Only this mode returns to the board by itself; the other two hold their last picture until
    // something stops them.
    _keyboardAnimTween.OnDone(ResetAnimation);
}

void GameSenseManager::ResetAnimation()
{
    if (!_isEnabled) return;
    StopKeyboardAnimation();
    UpdateGameMap();
}

// For developers

void GameSenseManager::BindTestEvents()
{
    if (!_isInitialized) return Log::Error("GameSense Manager must be initialized!");
    // _isEnabled stays as it is, so a test doesn't switch on the pictures of a match.
    Client().SetEnabled(true);
    const std::vector<Color> colors = PlayerColors();
    Client().BindEvent(TEST_KEYBOARD, 1, GameSenseClient::Zone::EachKey, {});
    Client().BindEvent(TEST_MOUSE, int(colors.size()), GameSenseClient::Zone::Mouse, colors);
    Client().BindEvent(TEST_EARCUPS, int(colors.size()), GameSenseClient::Zone::Earcups, colors);
}

void GameSenseManager::TestKeyboardEvent()
{
    Bitmap picture;
    const auto any = [] { return uint8_t(Random::Range(0, 256)); };
    for (Color& key : picture) key = {any(), any(), any()};
    if (_isInitialized) Client().SendEvent(TEST_KEYBOARD, 0, picture);
}

void GameSenseManager::TestMouseEvent()
{
    SendTestColor(TEST_MOUSE, 0);
}

void GameSenseManager::TestEarcupsEvent()
{
    SendTestColor(TEST_EARCUPS, 0);
}

void GameSenseManager::SendTestColor(std::string_view event, int index)
{
    if (!_isInitialized || index >= GameData::playerColor().Count()) return;
    Client().SendEvent(event, index, {});
    _nextTestColor = Delay(1, [=] { SendTestColor(event, index + 1); });
}

void GameSenseManager::RemoveEvents()
{
    // First of all, or a planned test colour could still be sent for an event already removed.
    _nextTestColor.Kill();
    if (!_isInitialized) return;
    for (std::string_view event :
         {GAME_START, GAME_MAP, ACTIVE_PLAYER, OWN_PLAYER, TEST_KEYBOARD, TEST_MOUSE, TEST_EARCUPS})
        Client().RemoveEvent(event);
}
