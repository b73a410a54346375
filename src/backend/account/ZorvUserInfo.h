/*
 * Holds the player's gems, XP, level and right to change the name, read from a reply by Parse or,
 * for gems alone, by ParseGems.
 */
#pragma once
#include "core/values/DictionaryUtil.h"

// What the backend counts for the player.
class ZorvUserInfo {
public:
    bool CanChangeUsername() const { return _canChangeUsername; }
    int Gems() const { return _gems; }
    int64_t XP() const { return _xp; }
    int XPLevel() const { return _xpLevel; }

    void ParseGems(const Json& reply) // unchanged when it says nothing of them
    {
        if (reply.Find("gems")) _gems = DictionaryUtil::Get<int>(reply, "gems");
    }
    void Parse(const Json& reply)
    {
        // Gems keep their value when the reply lacks them. The other three are assigned every
        // time, so a reply that carries gems only belongs in ParseGems.
        ParseGems(reply);
        _canChangeUsername = DictionaryUtil::Get<bool>(reply, "canChangeUsername");
        _xp = DictionaryUtil::Get<int64_t>(reply, "xp");
        _xpLevel = DictionaryUtil::Get<int>(reply, "xpLevel");
    }
    void Fields(auto& field)
    {
        field("_canChangeUsername", _canChangeUsername), field("_gems", _gems), field("_xp", _xp);
        field("_xpLevel", _xpLevel);
    }

private:
    bool _canChangeUsername = false;
    int _gems = 0, _xpLevel = 0;
    int64_t _xp = 0;
};
