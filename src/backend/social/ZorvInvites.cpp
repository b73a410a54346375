/*
 * Holds the invitations the player hasn't answered yet and the numbers of those already answered,
 * both kept in the preferences. A new list passes through the answered numbers before it replaces
 * the old one, so an invitation that was dealt with doesn't come back. Declining marks the
 * invitation locally and then tells the backend. Sending goes the other way and touches neither
 * list.
 */
#include "backend/social/ZorvInvites.h"
#include "backend/StoredRecords.h"
#include "core/ZorvErrorCode.h"
#include "core/values/DictionaryUtil.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/text/Literal.h"
#include <algorithm>

static constexpr std::string_view readKey = "ZorvNotification_readGameInvites",
                                  cachedKey = "ZorvNotification_cachedGameInvites";

void ZorvGameInviteData::Parse(const Json& record)
{
    ID = DictionaryUtil::Get<int64_t>(record, "ID");
    Key = DictionaryUtil::Get<std::string>(record, "Key");
    // The sender comes as a text with a record inside. If it can't be read, the invitation is kept
    // with the unknown player as its sender.
    FromUser = ZorvPlayerData::FromText(DictionaryUtil::Get<std::string>(record, "fromUser"))
                   .value_or(ZorvPlayerData::Unknown());
}

bool ZorvInvites::HasRead(int64_t id) const
{
    // The numbers are stored as text, so 17 is looked up as "17".
    return std::ranges::find(_readGameInvites, std::to_string(id)) != _readGameInvites.end();
}

void ZorvInvites::SetGameInvites(std::vector<ZorvGameInviteData> invites)
{
    std::erase_if(invites, [this](const ZorvGameInviteData& invite) { return HasRead(invite.ID); });
    _gameInvites = std::move(invites);
    SavePrefs();
    OnGameInvitesChanged.Raise();
}

const ZorvGameInviteData* ZorvInvites::GetGameInvite(std::string_view gameKey) const
{
    auto found = std::ranges::find(_gameInvites, gameKey, &ZorvGameInviteData::Key);
    return found == _gameInvites.end() ? nullptr : &*found;
}

void ZorvInvites::MarkGameInviteAsRead(std::string_view gameKey)
{
    auto found = std::ranges::find(_gameInvites, gameKey, &ZorvGameInviteData::Key);
    if (found == _gameInvites.end()) return;
    // The number is noted before the erase, which invalidates the iterator. A key that matches no
    // invitation has already returned above, without an event or a save.
    if (!HasRead(found->ID)) _readGameInvites.push_back(std::to_string(found->ID));
    _gameInvites.erase(found);
    OnGameInvitesChanged.Raise();
    SavePrefs();
}

void ZorvInvites::SendGameInvite(DServerApi::delegateLoaded callback, const ZorvFriends::UserQueryInfo& query)
{
    const DServerApi& call = *GameData::serverApi().GameInvite();
    const Json::Object parameters = query.Parameters();
    // The parameters hold at most one entry, so the first tells how the player was named. Number
    // and name are accepted; a reference is refused just like an empty query.
    if (!parameters.empty() && parameters.front().first != "userref") return call.Call(std::move(callback), parameters);
    if (callback) callback(call, CALL_ERROR_INVALID_PARAMETERS);
}

ZorvInvites::GameInviteSendStatus ZorvInvites::GetGameInviteSendStatus(const std::string& displayName, int error,
                                                                       std::string& message)
{
    const std::string code = ZorvErrorCodeUtil::AsIntString(error);
    switch (error) {
    case SUCCESS:
    // An invitation sent earlier gives the same text as a new one; only the status tells them
    // apart.
    case ALREADY_INVITED:
        message = TranslationData::copy().popup_friendsInvite()->Vars(Literal(displayName));
        return error == SUCCESS ? GameInviteSendStatus::Sent : GameInviteSendStatus::UserAlreadyInvited;
    case NOT_ACCEPTING_GAME_INVITES:
        message = TranslationData::alert().friends_gameInviteNotAccepted()->Vars(code);
        return GameInviteSendStatus::UserNotAccepting;
    }
    message = TranslationData::copy().error_unhandled()->Vars(code);
    return GameInviteSendStatus::UnknownError;
}

void ZorvInvites::DeclineGameInvite(DServerApi::delegateLoaded callback, std::string gameKey)
{
    // The key is a copy of its own, so it outlives the invitation erased here and can still be
    // sent. The invitation disappears at once, whatever the backend answers.
    MarkGameInviteAsRead(gameKey);
    GameData::serverApi().GameInviteDecline()->Call(std::move(callback), Json::Object{{"key", std::move(gameKey)}});
}

void ZorvInvites::LoadPrefs()
{
    _readGameInvites = CachedPrefs::Get(readKey, std::vector<std::string>());
    _gameInvites = StoredRecords::LoadList<ZorvGameInviteData>(cachedKey);
    OnGameInvitesChanged.Raise();
}

void ZorvInvites::SavePrefs()
{
    CachedPrefs::Set(readKey, _readGameInvites);
    StoredRecords::SaveList(cachedKey, _gameInvites);
}

void ZorvInvites::ClearPrefs()
{
    _gameInvites.clear();
    _readGameInvites.clear();
    CachedPrefs::Delete(readKey);
    CachedPrefs::Delete(cachedKey);
    OnGameInvitesChanged.Raise();
}
