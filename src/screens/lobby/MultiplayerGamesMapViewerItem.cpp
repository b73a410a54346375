/*
 * Fills one card of the match browser from a relay listing. SetRoomInfo is the entry point: it
 * settles the map first, then stores the listing, and the helpers after it read that stored copy
 * to show name, mode, rules and icons. Cards are refilled with other listings, so each part is set
 * afresh, including what must be hidden. A press goes on to the games screen, which does the
 * joining.
 */
#include "screens/lobby/MultiplayerGamesMapViewerItem.h"
#include "backend/Zorv.h"
#include "backend/social/ZorvInvites.h"
#include "core/settings/Config.h"
#include "data/DColorPreset.h"
#include "data/DGameMode.h"
#include "data/DMap.h"
#include "data/DPlayerRating.h"
#include "data/TranslationData.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/text/Literal.h"
#include "match/board/MapInfo.h"
#include "network/room/RoomInfoExtentions.h"
#include "screens/lobby/MultiplayerGamesScreen.h"
#include "screens/setup/MapSettingGameModeOption.h"
#include "ui/elements/PartFinder.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/UIManager.h"
#include <fmt/format.h>

using Info = RoomInfoExtentions;

void MultiplayerGamesMapViewerItem::Init()
{
    MapViewerBaseItem::Init();
    const Object& card = *PartFinder::Get(Self(), "MapContainer/flipContainer");
    _rules = PartFinder::Get(card, "rules/inside/values");
    _extras = PartFinder::Get(card, "rules/inside/extras");
    _gameModeLabel = PartFinder::Get<Label>(card, "rules/inside/mode/name");
    _gameModeCustom = PartFinder::Get(card, "rules/inside/mode/medal/custom");
    _gameModeEmblem = PartFinder::Get<Image>(card, "rules/inside/mode/medal/emblem");
    _playerCountLabel = PartFinder::Get<Label>(card, "count/inside/players");
    _wifiIcon = PartFinder::Get<Image>(card, "wifiIcon/icon");
}

void MultiplayerGamesMapViewerItem::SetMapInfo(const DMap* map, bool current)
{
    // A card without a map forgets its listing too, so nothing stale is left to be read from it.
    if (!map) RoomInfo = {};
    MapViewerBaseItem::SetMapInfo(map, current);
}

void MultiplayerGamesMapViewerItem::SetRoomInfo(const RelayListing& roomInfo, bool isAvailable, bool isCurrent)
{
    const DMap* map = Info::GetPack(roomInfo);
    // With the same map again, only the current flag is updated and the map isn't set anew. A null
    // map never counts as the same, so it takes the other branch.
    const bool isSameMap = map == Map() && map; // its picture is there
    if (isSameMap)
        _isCurrentMap = isCurrent;
    else
        SetMapInfo(map, isCurrent);
    // Must come after SetMapInfo, which clears this member when the listing has no known map, and
    // before the helpers below, which read it.
    RoomInfo = roomInfo;
    UpdateName();
    SetGameMode(Info::GetGameMode(roomInfo));
    ShowRules();
    ShowExtras();
    // The module marks a match unavailable when the latest list lacks it; the card then says full
    // instead of giving numbers.
    _playerCountLabel->SetText(isAvailable
                                   ? fmt::format("{}/{}", Info::GetMinPlayers(roomInfo), Info::GetMaxPlayers(roomInfo))
                                   : UICopy::Row("ui_lobby_game_full")->copy());
    // Reset first, since the card may still show the invite icon of an earlier listing.
    // UpdateInvites comes last because an invite takes precedence over the nearby sign.
    _wifiIcon->SetSprite("near");
    _wifiIcon->Self().Parent()->SetActive(IsNearby());
    UpdateInvites();
}

bool MultiplayerGamesMapViewerItem::IsNearby() const
{
    return Config::SetupIsFriends() && Zorv::DiscoverGames() && Info::GetIsLocal(RoomInfo) &&
           Info::GetIsDiscoverGames(RoomInfo);
}

// Only ever puts the invite icon on. Taking it off again is left to the next SetRoomInfo.
void MultiplayerGamesMapViewerItem::UpdateInvites()
{
    if (!Config::SetupIsFriends() || !Zorv::Invites().GetGameInvite(RoomInfo.name)) return;
    _wifiIcon->SetSprite("icon_inviteGame");
    _wifiIcon->Self().Parent()->SetActive(true);
}

void MultiplayerGamesMapViewerItem::UpdateName()
{
    // A nearby match is named after its host, even if its board is known. Otherwise the board's
    // name is used, and the host's again when there is no board.
    std::string host = Info::GetUsername(RoomInfo, true);
    const MapInfo* board = Map() ? MapsInfo::GetMapInfo(Map()->id) : nullptr;
    if (IsNearby()) {
        // English alone needs the possessive added here: "Rook" becomes "Rook's" and "Atlas"
        // becomes "Atlas'".
        if (DTranslation::language == eLanguage::en) host += host.ends_with('s') || host.ends_with('S') ? "'" : "'s";
        SetMapName(UICopy::Row("ui_gameSelect_ChooseGame_gameNameLocal")->Vars({Literal(host)}));
    } else if (board) {
        SetMapName(board->GetName(DTranslation::language));
    } else {
        SetMapName(UICopy::Row("ui_gameSelect_ChooseGame_gameName")->Vars({Literal(host)}));
    }
}

// The mode needs a row in DGameMode. A custom world domination match differs in the fill of the
// mode's name and an extra part of the medal, while the player count keeps the mode's plain
// colour.
void MultiplayerGamesMapViewerItem::SetGameMode(eGameMode mode)
{
    const DGameMode& row = *DGameMode::GetGameMode(mode);
    const bool isCustom = Info::GetIsWorldDominationCustom(RoomInfo);
    MapSettingGameModeOption::Paint(*_gameModeLabel, row.GetFillColor(isCustom));
    _gameModeCustom->SetActive(isCustom);
    _playerCountLabel->SetColor(row.fillColor->GetColor());
    _gameModeLabel->SetText(row.name->copy());
    _gameModeEmblem->SetSprite(MapSettingGameModeOption::EmblemOf(mode));
}

void MultiplayerGamesMapViewerItem::ShowValue(std::string_view rule, std::string_view value)
{
    // The rule is the name of a child object that holds a label called "value", so these strings
    // must match the scene.
    PartFinder::Get<Label>(*_rules, fmt::format("{}/value", rule))->SetText(value);
}

void MultiplayerGamesMapViewerItem::ShowRules()
{
    ShowValue("setup", UICopy::GetSetup(Info::GetIsSetupAuto(RoomInfo))->copy());
    ShowValue("timer", UICopy::GetTurnTimer(Info::GetTurnTime(RoomInfo))->copy());
    ShowValue("difficulty", UICopy::GetDifficulty(Info::GetDifficulty(RoomInfo))->copy());
    ShowValue("cards", UICopy::GetCardBonus(Info::GetIsCardsFixed(RoomInfo))->copy());
    ShowValue("dice", UICopy::GetDiceRolls(Info::GetDiceRolls(RoomInfo))->copy());
    ShowValue("alliances", UICopy::GetAlliance(Info::GetIsAlliance(RoomInfo))->copy());
    ShowValue("ranked", UICopy::GetRanked(Info::GetIsRanked(RoomInfo))->copy());
    const DPlayerRating* lowest = DPlayerRating::GetRatingFromFilter(Info::GetMinimumRank(RoomInfo));
    const DPlayerRating* highest = DPlayerRating::GetRatingFromFilter(Info::GetMaximumRank(RoomInfo));
    // Rating limits are shown only outside the friends setup, and only if both numbers belong to a
    // known rating; otherwise the whole line is hidden.
    const bool hasRanks = !Config::SetupIsFriends() && lowest && highest;
    _rules->Find("ranks")->SetActive(hasRanks);
    if (hasRanks)
        ShowValue("ranks", fmt::format("{} - {}", lowest->GetDisplayNameCopy(), highest->GetDisplayNameCopy()));
}

// Rules that a plain match doesn't have.
void MultiplayerGamesMapViewerItem::ShowExtras()
{
    constexpr float off = 0.35f;
    // A rule that is off stays visible but dimmed to 0.35. Only one whose feature is disabled, as
    // portals can be, disappears.
    const auto show = [this](const char* name, bool isOn, bool isKnown = true) {
        Object& extra = *PartFinder::Get(*_extras, name);
        extra.SetActive(isKnown);
        extra.Get<Group>()->SetAlpha(isOn ? 1 : off);
    };
    show("fog", Info::GetIsFogOfWar(RoomInfo));
    show("blockers", Info::GetIsBlockers(RoomInfo));
    show("portals", Info::GetPortals(RoomInfo) != ePortals::Off, Config::FeaturePortals());
    // The panel as a whole is hidden just for world domination without custom rules.
    _extras->SetActive(Info::GetGameMode(RoomInfo) != eGameMode::WorldDomination ||
                       Info::GetIsWorldDominationCustom(RoomInfo));
}

void MultiplayerGamesMapViewerItem::MapPressed()
{
    // A card can lack a known map, hence the test; the press is passed on either way.
    if (Map()) Map()->PlaySound();
    UIManager::multiplayerGames()->JoinGame();
}
