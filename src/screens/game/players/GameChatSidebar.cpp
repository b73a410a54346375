/*
 * Keeps one entry for each player of the match at the edge of the game screen, in a column or, in
 * narrow windows, in rows at the top. Enter builds the entries and Exit removes them; in between,
 * turn changes, resizing and the statistics switch rearrange them through the shared _isInRows,
 * _onTurn and _speaking. A click on an entry opens, closes or switches the public and private chat
 * panels. What players say comes in through the Show methods, which find the sender's entry and
 * use its bubble.
 */
#include "screens/game/players/GameChatSidebar.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Library.h"
#include "map/BoardModules.h"
#include "map/MapDisplay.h"
#include "map/MapScreen.h"
#include "map/MapThemeInfo.h"
#include "match/GameManager.h"
#include "screens/game/GameScreen.h"
#include "screens/game/players/GameChatAvatar.h"
#include "screens/game/players/GameChatPrivate.h"
#include "screens/game/players/GameChatPublic.h"
#include "screens/game/players/GameChatSidebarPlayer.h"
#include "screens/game/players/GameChatSidebarPlayerBubble.h"
#include "screens/game/players/GameChatSidebarPlayerStats.h"
#include "ui/elements/UIExtension.h"
#include "ui/widgets/FloatingTextManager.h"

namespace {
constexpr float usualWidth = 130, entryHeight = 110;
constexpr float statsWidth = 160; // that is seen beside a plate
constexpr float closedX = -160;   // of the whole column
constexpr float rowsMargin = 18;  // at their sides
} // namespace

void GameChatSidebar::Init()
{
    GameModule::Init();
    _container = Get<Rectangle>("container");
    _playersContainer = Get<Rectangle>("container/players");
    _turnIndicator = Get<Rectangle>("container/turn");
    _basePlayer = Get("player");
    // Registers the sidebar as the host for talk. This happens in Init, before there are entries,
    // so the Show methods must cope with finding none.
    TalkHost::Set(this);
}

void GameChatSidebar::Enter()
{
    GameModule::Enter();
    RemovePlayers();
    AddPlayers();
    // Comes after AddPlayers because the turn is kept as a reference to an entry, not to a player.
    SetTurn(GameManager::game() ? GameManager::game()->player() : nullptr);
}

void GameChatSidebar::AddPlayers()
{
    for (Player* player : GameManager::players) {
        Object& copy = _basePlayer->Clone(&_playersContainer->Self());
        copy.SetActive(true);
        copy.SetName("player " + player->Name());
        GameChatSidebarPlayer& entry = *copy.Get<GameChatSidebarPlayer>();
        entry.OnClick.Add(*this, [this](GameChatSidebarPlayer& clicked) { OnPlayerClick(clicked); });
        entry.Initialize(*player);
        entry.Bubble().OnAnimateOut.Add(*this, [this, &entry] { std::erase(_speaking, &entry); });
        // A speaker who is already in the list is taken out and added at the end, so _speaking
        // runs from the oldest bubble to the newest, with nobody in it twice. ArrangeBubbles
        // relies on that order when it makes room.
        entry.Bubble().OnAnimateIn.Add(*this, [this, &entry] {
            std::erase(_speaking, &entry);
            _speaking.emplace_back(entry);
            ArrangeBubbles();
        });
        _players.emplace_back(entry);
    }
    Arrange();
}

void GameChatSidebar::RemovePlayers()
{
    for (const Ref<GameChatSidebarPlayer>& entry : _players)
        if (entry) entry->Self().Destroy();
    _players.clear();
    // The list refers to the entries just destroyed and must not outlive them.
    _speaking.clear();
}

void GameChatSidebar::Exit()
{
    GameModule::Exit();
    RemovePlayers();
    // Without this the delayed help could still run after the entries are gone.
    _helpTween.Kill();
}

void GameChatSidebar::RectChanged()
{
    // A new size can also switch between column and rows, so everything is laid out again. Before
    // Enter there is nothing to lay out.
    if (!_players.empty()) Arrange();
}

bool GameChatSidebar::IsInRows() const
{
    return Place().Width() < widestForRows;
}

bool GameChatSidebar::Covers(const Rect& pixels) const
{
    // Counts a player's plate and statistics, but not the bubble.
    return std::ranges::any_of(_players, [&](const Ref<GameChatSidebarPlayer>& entry) {
        const auto covers = [&](const Rectangle& part) { return part.Pixels().Touches(pixels); };
        return covers(entry->rectTransform()) || covers(entry->Stats().Place());
    });
}

void GameChatSidebar::Arrange()
{
    // Stored first because PlateWidth, ArrangeBubbles and UpdateStats read it. The bubbles follow
    // the plates, since they are placed from the entries' positions and the container's scale and
    // height.
    _isInRows = IsInRows();
    _isInRows ? ArrangeRows() : ArrangeColumn();
    for (const Ref<GameChatSidebarPlayer>& entry : _players) {
        // A width animation started by SetTurn would otherwise go on and overwrite the width set
        // here.
        Tween::KillAll(entry->rectTransform());
        entry->rectTransform().SetWidth(PlateWidth(*entry));
        _isInRows ? entry->Bubble().ShowHead(*entry->Player()) : entry->Bubble().StandBesideFace();
        entry->MakeRoomForBubble();
    }
    ArrangeBubbles();
    PlaceTurnIndicator();
    UpdateStats();
}

// In the column the face of whose turn it is stands out.
float GameChatSidebar::PlateWidth(const GameChatSidebarPlayer& entry) const
{
    return &entry == _onTurn.Get() && !_isInRows ? turnWidth : usualWidth;
}

void GameChatSidebar::ArrangeColumn()
{
    constexpr float firstY = 28, usualGap = 35, x = -6;
    constexpr float above = 200, below = 128; // buttons
    const float count = float(_players.size()), room = Place().Height() - above - below;
    // The gap shrinks when the column doesn't fit and can go below zero, so that plates overlap.
    // Six players in a height of 1000 have 672 to share: 12 left over by five gaps makes 2.4. In a
    // height of 900 the gap is -17.6. The lower bound of 1 avoids dividing by zero for a single
    // player.
    const float gap = std::min(usualGap, (room - count * entryHeight) / std::max(count - 1, 1.0f));
    float y = firstY;
    for (const Ref<GameChatSidebarPlayer>& entry : _players) {
        UIExtension::SetPosition(*entry, x, y);
        entry->Stats().SetShownWidth(statsWidth);
        y -= entryHeight + gap;
    }
    const float height = -(y + 49);
    // Undoes the smaller scale that ArrangeRows may have left.
    UIExtension::SetScale(*_container, 1);
    const float top = (Place().Height() - height) / 2 - firstY; // if it stood in the middle
    // Moves the column down only when its middle position would reach into the 200 kept for the
    // buttons above. Four players in a height of 1080 give 260.5 for top, so it stays in the
    // middle; in a height of 800 top is about 169, and it goes down by about 31.
    UIExtension::SetPosition(*_container, 0, std::min(top - above, 0.0f));
    UIExtension::SetHeight(*_container, height);
    UIExtension::SetHeight(*_playersContainer, height);
}

// Under the buttons at the top: two in a row, or three when there are more than four. They fill the window's width.
void GameChatSidebar::ArrangeRows()
{
    constexpr float top = 116, gap = 12, rowGap = 10, narrowest = 264;
    // The row count is rounded up: five players in three columns make (5 + 2) / 3 = 2 rows.
    const int count = int(_players.size()), columns = ColumnsFor(count), rows = (count + columns - 1) / columns;
    const float room = Place().Width() - 2 * rowsMargin;
    // Three of the narrowest entries with their gaps need 816; with less room everything is scaled
    // down, and it is never scaled up. The bound is the same for two columns. A window 648 wide
    // leaves 612, so the scale is 0.75.
    const float scale = std::min(room / (3 * (narrowest + gap) - gap), 1.0f);
    // Measured in the container's own units, hence the division by the scale. At 0.75 the 612
    // become 816 again, which gives 264 for each of three entries or 402 for each of two.
    _rowEntryWidth = (room / scale + gap) / float(columns) - gap;
    for (int i = 0; i < count; ++i) {
        GameChatSidebarPlayer& entry = *_players[std::size_t(i)];
        UIExtension::SetPosition(entry, float(i % columns) * (_rowEntryWidth + gap),
                                 -float(i / columns) * (entryHeight + rowGap));
        entry.Stats().SetShownWidth(_rowEntryWidth - usualWidth);
    }
    const float height = float(rows) * (entryHeight + rowGap);
    UIExtension::SetScale(*_container, scale);
    UIExtension::SetHeight(*_container, height);
    UIExtension::SetHeight(*_playersContainer, height);
    // The y counts from the middle of the window, so half the drawn height is taken off to bring
    // the upper edge to 116 below the top.
    UIExtension::SetPosition(*_container, rowsMargin, Place().Height() / 2 - top - height * scale / 2);
}

// Beside a face in a row is no room: what is said stands side by side below all of them. The oldest makes way.
void GameChatSidebar::ArrangeBubbles()
{
    constexpr float usualSize = 0.85f, gap = 14, below = 6;
    if (!_isInRows) return;
    // The bubbles are placed in the scaled container, so the room is converted to its units. At a
    // scale of 0.75, size becomes about 1.13, which is drawn as 0.85 again.
    const float scale = UIExtension::GetScaleX(*_container), room = (Place().Width() - 2 * rowsMargin) / scale;
    const float size = usualSize / scale; // the rows are drawn smaller in narrow windows, words aren't
    const auto width = [=](const Ref<GameChatSidebarPlayer>& entry) {
        return entry->Bubble().Place().Width() * size + gap;
    };
    // Starts at minus one gap because width adds a gap for each bubble, though there is one fewer
    // between them. Widths of 200 and 300 at scale 1 make 184 + 269 - 14 = 439.
    float all = -gap;
    for (const Ref<GameChatSidebarPlayer>& entry : _speaking) all += width(entry);
    // The loop depends on AnimateOut raising OnAnimateOut at once: the handler from AddPlayers
    // takes the speaker out of the list, so the next pass sees a new front. The width is
    // subtracted beforehand for the same reason. The last bubble stays even if it is too wide.
    while (all > room && _speaking.size() > 1) {
        all -= width(_speaking.front());
        _speaking.front()->Bubble().AnimateOut();
    }
    float x = (room - all) / 2;
    for (const Ref<GameChatSidebarPlayer>& entry : _speaking) {
        GameChatSidebarPlayerBubble& bubble = entry->Bubble();
        // StandAt is given a place relative to this point of the speaker's own entry, so the point
        // is subtracted from the common position worked out in the container.
        const glm::vec2 face = UIExtension::GetPosition(*entry) + glm::vec2(usualWidth, -entryHeight / 2);
        const float y = -_playersContainer->Height() - (below + bubble.Place().Height() / 2) * size;
        bubble.StandAt(glm::vec2(x, y) - face, size);
        x += width(entry);
    }
}

void GameChatSidebar::SetTurn(const Player* player)
{
    constexpr double seconds = 0.35, secondsToHelp = 7;
    // The help belongs to the turn in which it was scheduled; a new turn starts the seven seconds
    // again.
    _helpTween.Kill();
    _onTurn = FindMainPlayer(player);
    // Without an entry for the player the widths and the indicator stay as they were, and no help
    // is scheduled.
    if (!_onTurn) return;
    PlaceTurnIndicator();
    // Goes through all entries and not just the new one, so that the plate which had the turn
    // shrinks back. In rows they all get the usual width.
    for (const Ref<GameChatSidebarPlayer>& entry : _players) {
        Tween::KillAll(entry->rectTransform());
        Tween::Size(entry->rectTransform(), {PlateWidth(*entry), entryHeight}, seconds).SetEase(Ease::CubicOut);
    }
    _helpTween = Delay(*this, secondsToHelp, [this] { CheckFirstHelp(); });
}

void GameChatSidebar::PlaceTurnIndicator()
{
    if (!_onTurn) return;
    UIExtension::SetPosition(*_turnIndicator, UIExtension::GetX(*_onTurn),
                             UIExtension::GetY(*_onTurn) - entryHeight / 2);
}

// Until they have used the chat, players are told how, while they wait for others.
void GameChatSidebar::CheckFirstHelp()
{
    // Help appears only in an online match from round 1 on, and while somebody else has the turn.
    const GameControl* game = GameManager::game();
    if (!game || !game->player() || !Config::SetupIsOnline() || GameManager::currentRound < 1 ||
        game->player()->isDevice())
        return;
    constexpr float seconds = 5;
    const std::string action(DTranslation::GetPlatformAction(DTranslation::ePlatformAction::Select, true));
    if (!Settings::hasSeenPublicChatHelp()) {
        if (const Player* own = game->devicePlayer())
            ShowText(TranslationData::copy().ui_game_chat_publicHelp()->Vars(action), *own, false, seconds);
        // The private help has to wait until the public one is marked as seen. That happens in
        // TalkTo and not here, so the text can come back on later turns until the player presses
        // an entry.
        return;
    }
    if (Settings::hasSeenPrivateChatHelp() || !GameManager::isAlliance) return;
    for (const Ref<GameChatSidebarPlayer>& entry : _players) {
        if (entry->Player() == game->devicePlayer() || entry->Player()->isCurrentlyAI()) continue;
        const std::string help = TranslationData::copy().ui_game_chat_privateHelp()->Vars(action);
        // Only the first entry that is neither the device's player nor played by the AI at the
        // moment shows the help.
        return entry->Bubble().ShowText(help, false, seconds);
    }
}

void GameChatSidebar::OnPlayerClick(GameChatSidebarPlayer& entry)
{
    GameData::audio().sfx_ChatSidebarButton()->Play();
    const auto& notices = TranslationData::floating();
    // The setting for chat in single player lifts both restrictions. Otherwise an offline match
    // blocks every entry, the player's own included, and an online one only those of AI players.
    if (!Config::SetupIsOnline() && !Config::allowChatInSinglePlayer)
        ShowNotice(*notices.game_chat_disabledForSinglePlayer(), entry);
    else if (entry.Player()->isAi() && !Config::allowChatInSinglePlayer)
        ShowNotice(*notices.game_chat_disabledForAI(), entry);
    else
        TalkTo(entry);
}

// The panel that goes closes first: it gives back the buttons that the other one hides.
void GameChatSidebar::TalkTo(GameChatSidebarPlayer& entry)
{
    GameChatPublic& everybody = *Screen().ChatPublic();
    GameChatPrivate& partner = *Screen().ChatPrivate();
    Player* player = entry.Player();
    if (player == GameManager::game()->devicePlayer()) {
        Settings::SetHasSeenPublicChatHelp(true);
        partner.Close();
        // A second press on one's own entry closes the panel again; line by line below, the same
        // goes for the current partner.
        return everybody.IsOpen() ? everybody.Close() : everybody.Open();
    }
    Settings::SetHasSeenPrivateChatHelp(true);
    everybody.Close();
    if (!partner.IsOpen()) return partner.Open(*player);
    if (partner.Player() == player) return partner.Close();
    // Another partner is opened only once the panel has closed for the old one. The player is held
    // in a Ref and checked, as they may be gone by then.
    partner.Close([&partner, player = Ref<Player>(player)] {
        if (player) partner.Open(*player);
    });
}

// Beside the player, or below all of them where they stand in rows.
void GameChatSidebar::ShowNotice(const DTranslation& notice, const GameChatSidebarPlayer& entry)
{
    constexpr glm::vec2 size(600, 40), left(0, 0.5f);
    constexpr float gap = 16;
    // In the column the text starts 16 to the right of the plate. A plate 130 wide gives 146, and
    // half the text's width added below makes 446.
    glm::vec2 offset(entry.rectTransform().Width() + gap, -entryHeight / 2);
    if (_isInRows)
        offset =
            -glm::vec2(UIExtension::GetX(entry), _container->Height() + UIExtension::GetY(entry) + gap + size.y / 2);
    offset.x += size.x / 2;
    FloatingTextManager::Create("SidebarPlayer", notice.copy(), entry.Self().Position(), *_container, size, offset,
                                left);
}

// Cards look as the board's theme has them.
void GameChatSidebar::SetCardSprites()
{
    const MapThemeInfo* theme = MapDisplay::MapTheme();
    // Without a theme the avatars are given a null sprite.
    Sprite* sprite = theme ? Library::Get<Sprite>(theme->CardSprite()) : nullptr;
    for (const Ref<GameChatSidebarPlayer>& entry : _players) entry->Avatar().UpdateCardSprite(sprite);
}

void GameChatSidebar::OnOpenModule()
{
    Tween::KillAll(Place());
    Tween::AnchoredX(Place(), 0, 0.22).SetEase(Ease::CubicOut);
    for (const Ref<GameChatSidebarPlayer>& entry : _players) entry->Refresh();
}

void GameChatSidebar::OnCloseModule()
{
    // Closing is immediate, so a slide still running from OnOpenModule has to be stopped or it
    // would pull the column back in.
    Tween::KillAll(Place());
    UIExtension::SetX(*this, closedX);
}

GameChatSidebarPlayer* GameChatSidebar::FindMainPlayer(const Player* player) const
{
    // Null is allowed, since SetTurn passes it when nobody has the turn. Callers must expect null
    // back for a player without an entry, and those here then do nothing.
    if (!player) return nullptr;
    for (const Ref<GameChatSidebarPlayer>& entry : _players)
        if (entry && entry->Player() == player) return entry.Get();
    return nullptr;
}

void GameChatSidebar::SetPlayerDefeated(const Player& player)
{
    if (GameChatSidebarPlayer* entry = FindMainPlayer(&player)) entry->UpdateDefeated();
}

void GameChatSidebar::OnUpdateState()
{
    SetCardSprites();
    for (const Ref<GameChatSidebarPlayer>& entry : _players) entry->OnUpdateState();
}

void GameChatSidebar::ReloadAvatars()
{
    for (const Ref<GameChatSidebarPlayer>& entry : _players) entry->Avatar().ReloadAvatar();
}

void GameChatSidebar::ShowStats()
{
    _showsStats = true;
    UpdateStats();
}

void GameChatSidebar::HideStats()
{
    _showsStats = false;
    UpdateStats();
}

void GameChatSidebar::UpdateStats()
{
    constexpr float glow = 8;
    const float column = _showsStats ? turnWidth + statsWidth : turnWidth;
    UIExtension::SetWidth(*_turnIndicator, (_isInRows ? _rowEntryWidth : column) + glow); // around the whole seat
    // In rows the statistics are part of the entry and stay open whatever ShowStats and HideStats
    // have set. In the column they also give way while a chat is open.
    const bool isShown = (_showsStats && !BoardModules::Screen().IsChatOpen()) || _isInRows;
    for (const Ref<GameChatSidebarPlayer>& entry : _players) isShown ? entry->Stats().Open() : entry->Stats().Close();
}

void GameChatSidebar::ShowEmoji(const DChatEmoji& data, const Player& sender)
{
    // A sender without an entry, as before Enter or after Exit, is skipped silently; the other
    // Show methods do the same.
    if (GameChatSidebarPlayer* entry = FindMainPlayer(&sender)) entry->Bubble().ShowEmoji(data);
}

void GameChatSidebar::ShowEmote(const DChatEmote& data, const Player& sender)
{
    if (GameChatSidebarPlayer* entry = FindMainPlayer(&sender)) entry->Bubble().ShowEmote(data);
}

void GameChatSidebar::ShowMessage(const DChatMessage& data, const Player& sender)
{
    if (GameChatSidebarPlayer* entry = FindMainPlayer(&sender)) entry->Bubble().ShowMessage(data);
}

void GameChatSidebar::ShowAttack(const Player& sender, const Player& target, const Player& attacked)
{
    if (GameChatSidebarPlayer* entry = FindMainPlayer(&sender)) entry->Bubble().ShowAttack(sender, target, attacked);
}

void GameChatSidebar::ShowReaction(const DChatEmoji& data, const Player& sender)
{
    if (GameChatSidebarPlayer* entry = FindMainPlayer(&sender)) entry->Bubble().ShowReaction(data);
}

void GameChatSidebar::ShowAlliance(AllianceAction action, const Player& sender, bool fromAutomation)
{
    if (GameChatSidebarPlayer* entry = FindMainPlayer(&sender))
        entry->ShowAlliance(action, fromAutomation, &sender == _partner.Get());
}

void GameChatSidebar::OnAlliancesChanged()
{
    OnUpdateState();
    Screen().ChatPrivate()->UpdateAllianceState();
}

void GameChatSidebar::ShowText(std::string_view message, const Player& player, bool isPrivate, float duration)
{
    if (GameChatSidebarPlayer* entry = FindMainPlayer(&player)) entry->Bubble().ShowText(message, isPrivate, duration);
}

void GameChatSidebar::SetPartner(const Player* partner)
{
    _partner = partner;
}

void GameChatSidebar::Mute()
{
    for (const Ref<GameChatSidebarPlayer>& entry : _players)
        if (!entry->Player()->isDevice()) entry->Avatar().Mute();
}

void GameChatSidebar::Unmute()
{
    for (const Ref<GameChatSidebarPlayer>& entry : _players)
        if (!entry->Player()->isDevice()) entry->Avatar().Unmute();
}

void GameChatSidebar::Mute(const Player& player)
{
    if (GameChatSidebarPlayer* entry = FindMainPlayer(&player)) entry->Avatar().Mute();
}

void GameChatSidebar::Unmute(const Player& player)
{
    if (GameChatSidebarPlayer* entry = FindMainPlayer(&player)) entry->Avatar().Unmute();
}
