/*
 * Picks a tooltip for the help button from what is open in the match and points it at the matching
 * part of the screen. ProcessHelpClick chooses one Show method, which finds its target and text
 * key and hands both to Open. Where the state offers nothing to explain, the methods return
 * without a tooltip.
 */
#include "screens/game/help/GameHelp.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "core/values/ColorUtil.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/text/Literal.h"
#include "map/GameUnits.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchTroopTray.h"
#include "match/turns/GameControlCards.h"
#include "screens/game/GameScreen.h"
#include "screens/game/battle/GameAttackDice.h"
#include "screens/game/battle/GameAttackTray.h"
#include "screens/game/battle/GameAttackTrayDice.h"
#include "screens/game/log/OverlayBattleLog.h"
#include "screens/game/players/GameChatPrivate.h"
#include "screens/game/players/GameChatPublic.h"
#include "screens/game/players/GameChatSidebar.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/NumberScroller.h"

// The first match wins: the battle log, the troop tray and the chats come before the current tray,
// which may still be set beneath them. The sound plays even if no help follows.
void GameHelp::ProcessHelpClick()
{
    GameData::audio().sfx_GameClickHelp()->Play();
    const auto* log = UIManager::overlay()->Module<OverlayBattleLog>();
    if (log && log->IsModuleOpen()) return ShowLogHelp();
    if (MatchHost::TroopTray().IsOpen()) return ShowUnitsHelp();
    if (_screen.ChatPublic()->IsOpen()) return ShowChatPublicHelp();
    if (_screen.ChatPrivate()->IsOpen()) return ShowChatPrivateHelp();
    if (_screen.CurrentTray() == BaseTray::eTray::gameStatus) return ShowStatusHelp();
    if (_screen.CurrentTray() == BaseTray::eTray::gameCards) return ShowCardsHelp();
    if (_screen.CurrentTray() == BaseTray::eTray::gameAttackTray) ShowAttackHelp();
}

// The text is a key into the tooltip translations. Without a target nothing opens, so callers may
// pass on a part they did not find.
void GameHelp::Open(std::string_view text, Rectangle* target, eEdge edge, const OverlayTooltip::Arguments& arguments)
{
    if (target)
        UIManager::overlay()->Tooltip()->Open(TranslationData::tooltip().Item(text), *target, 0, edge, arguments);
}

void GameHelp::ShowUnitsHelp()
{
    const GameControl* game = GameManager::game();
    if (!game || !_screen.Units()) return;
    Rectangle& slider = *_screen.Units()->Slider()->Self().OwnRectangle();
    using enum GameControl::eMode;
    // At most one of these applies, as the mode has one value; in other modes the slider gets no
    // help.
    if (game->mode() == deploy) Open("ui_gameHelp_deployUnits", &slider, eEdge::top);
    if (game->mode() == combat) Open("ui_gameHelp_moveUnits", &slider, eEdge::top);
    if (game->mode() == fortify) Open("ui_gameHelp_fortifyUnits", &slider, eEdge::top);
}

void GameHelp::ShowChatPublicHelp()
{
    Open("ui_gameHelp_chatPublic", &_screen.ChatPublic()->Container(), eEdge::right);
}

void GameHelp::ShowChatPrivateHelp()
{
    Open("ui_gameHelp_chatPrivate", &_screen.ChatPrivate()->Container(), eEdge::right);
}

void GameHelp::ShowCardsHelp()
{
    if (!GameManager::game()) return;
    // Gives null for a part that isn't there, which Open accepts.
    auto part = [this](const char* path) {
        Object* found = _screen.FindPart(path);
        return found ? found->OwnRectangle() : nullptr;
    };
    // The names of the joker and the three card types go to whichever of the three texts is
    // chosen.
    const OverlayTooltip::Arguments figures = {std::string(UICopy::Row("gameCards_joker")->copy()),
                                               Card::GetTypeCopy(Card::A), Card::GetTypeCopy(Card::B),
                                               Card::GetTypeCopy(Card::C)};
    // A forced trade comes first, as the player has to make it; the bonus values are explained
    // otherwise.
    if (GameManager::game()->cards().IsForcedHere())
        return Open("ui_gameHelp_forcedTrade", part("Cards"), eEdge::centerFromBottom, figures);
    Open(GameManager::isFixedCardValues ? "ui_gameHelp_cardBonusFixed" : "ui_gameHelp_cardBonusProgressive",
         part("Cards/Bonus Panel"), _screen.ChatSidebar()->IsInRows() ? eEdge::topOrBottom : eEdge::right, figures);
}

void GameHelp::ShowAttackHelp()
{
    const GameAttackTray& tray = *_screen.AttackTray();
    // The tray explains how to choose dice, which is of no use once the dice are open or an attack
    // is running.
    if (_screen.AttackDices()->IsOpen() || tray.IsAttacking()) return;
    Open(Platform::isTvOS() ? "ui_gameHelp_attackDice_TVOS" : "ui_gameHelp_attackDice", &tray.Dices()->Place(),
         eEdge::top);
}

// Explains the region bonuses while their overlay shows, otherwise the current phase or whose turn
// it is. It needs a player of this device, since the text carries that player's name and colour.
void GameHelp::ShowStatusHelp()
{
    const GameControl* game = GameManager::game();
    const Player* own = game ? game->devicePlayer() : nullptr;
    if (!own || !MapManager::Map()) return;
    auto part = [this](const char* path) { return _screen.Self().Find(path)->OwnRectangle(); };
    if (MapManager::Map()->IsShowRegionOverlay())
        return Open("ui_gameHelp_continentBonus", part("Status/Help Target"), eEdge::top);

    const Player& onTurn = *game->player();
    // These defaults stand when another human is on turn; the branches below replace what differs.
    const char *text = "ui_gameHelp_otherPlayerTurn", *target = "Status/Container/Info";
    bool explainsPlayers = true;
    using enum GameControl::eMode;
    // Claiming and choosing capitals come before the question of whose turn it is, so their texts
    // also appear during an AI player's turn.
    if (game->mode() == claim) {
        text = "ui_gameHelp_phaseClaim";
    } else if (game->mode() == capitalSelect) {
        text = "ui_gameHelp_phaseCapitalSelect";
    } else if (onTurn.isDevice()) {
        // Modes other than deploy and combat get the fortify text.
        text = game->mode() == deploy   ? "ui_gameHelp_phaseDraft"
               : game->mode() == combat ? "ui_gameHelp_phaseAttack"
                                        : "ui_gameHelp_phaseFortify";
        if (game->mode() == deploy) target = "Status/Container/Asset";
    } else if (onTurn.isAi()) {
        // Offline, an AI player's turn gets its own text and no second tooltip about the players.
        // Online it gets both.
        explainsPlayers = Config::SetupIsOnline();
        text = explainsPlayers ? "ui_gameHelp_aiTurnOnline" : "ui_gameHelp_aiTurnOffline";
    }
    Open(text, part(target), eEdge::top,
         {Literal(own->DisplayName()), own->ColorName(),
          ColorUtil::GetHexString(ColorUtil::ReadableOnPaper(own->Color()))});
    // Chains a second tooltip about the players to the closing of this one. The tray is checked at
    // that moment, not now, because an announcement may have come up in between.
    if (explainsPlayers)
        UIManager::overlay()->Tooltip()->SetTooltipClosedCallback([this] {
            if (_screen.CurrentTray() != BaseTray::eTray::gameAnnouncement) ShowChatSidebarHelp();
        });
}

// Needs the overlay's log module; ProcessHelpClick comes here only after finding it open.
void GameHelp::ShowLogHelp()
{
    Open("ui_gameHelp_battleLog", &UIManager::overlay()->Module<OverlayBattleLog>()->TitleLabel()->Place(),
         eEdge::bottom);
}

void GameHelp::ShowChatSidebarHelp()
{
    if (GameChatSidebar* players = _screen.ChatSidebar())
        Open("ui_gameHelp_chatSidebar", &players->Container(), players->IsInRows() ? eEdge::bottom : eEdge::right);
}
