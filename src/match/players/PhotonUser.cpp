/*
 * Fills a player's profile from the account on this device and turns its ids into names, colours,
 * dice and troops. A name is kept in three forms: as given, without separators for match texts,
 * and as shown to people.
 */
#include "match/players/PhotonUser.h"
#include "core/values/StringUtil.h"
#include "data/DDice.h"
#include "data/DScenario.h"
#include "data/DTroopPiece.h"
#include "data/TranslationData.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAccount.h"
#include "match/state/GameState.h"

namespace {
// Armies of scenarios have a text, whose English form is their name in the match.
const DTranslation* ArmyName(std::string_view name)
{
    if (!GameManager::GetGameData<DScenario>()) return nullptr;
    return TranslationData::extra().Find(
        [&](const DTranslation& row) { return row.en == name && row.id.starts_with("army_"); });
}
} // namespace

void PhotonUser::SetLocalPhotonData()
{
    MatchHost::Account().FillProfile(*this);
}

void PhotonUser::SetLocalPhotonDataRobot()
{
    // Only the list of colours is taken; the rest of an AI player's profile stays.
    availableColorIDs = MatchHost::Account().AvailableColorIDs();
}

void PhotonUser::SetName(const std::string& name)
{
    _serverName = _displayName = name;
    _name = GameState::WithoutSeparators(name);
    UpdateDisplayName();
}

void PhotonUser::UpdateDisplayName()
{
    // The name as given is checked, before separators are removed. If neither case applies, the
    // display name stays what it was, which is why SetName sets it first. Only a seat without an
    // account can be an army.
    if (MatchHost::Account().IsOffensiveName(_serverName))
        _displayName = ColorName();
    else if (const DTranslation* army = userId ? nullptr : ArmyName(_name))
        _displayName = army->copy();
}

GamePlayerColor& PhotonUser::PlayerColor() const
{
    // The colour id is a public field and the place can change, so both are passed on at each
    // call. That costs little while they stay the same.
    _playerColor.SetData(colorID, LobbyIndex());
    return _playerColor;
}

std::string PhotonUser::ColorName() const
{
    const DTranslation* name = PlayerColor().Name();
    return name ? std::string(name->copy()) : std::string();
}

const DDice* PhotonUser::Dice() const
{
    return DDice::GetDice(diceID, true);
}

const DTroopPiece* PhotonUser::Troop() const
{
    return DTroopPiece::GetTroop(troopID, true);
}

std::string PhotonUser::AvailableColorsText() const
{
    std::string joined;
    for (const std::string& id : availableColorIDs) {
        if (!joined.empty()) joined += ',';
        // A comma inside an id would split it in two when SetAvailableColors reads the text back.
        joined += GameState::WithoutSeparators(id, ",");
    }
    return joined;
}

void PhotonUser::SetAvailableColors(std::string_view text)
{
    availableColorIDs.clear();
    if (text.empty()) return;
    for (std::string_view id : StringUtil::SplitAt(text, ",")) availableColorIDs.emplace_back(id);
}
