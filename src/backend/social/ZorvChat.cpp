/*
 * Manages the emojis and sentences that a player can pick in a match. Refresh merges the stored
 * order with what the player owns now, and EmojiActivated moves the last used picture to the
 * front; both store the result. Community messages come with a match, replace the previous ones
 * and are stored as well, so Initialize can restore them. The lists handed out hold plain
 * pointers, to entries of GameData or to messages owned here.
 */
#include "backend/social/ZorvChat.h"
#include "core/settings/CachedPrefs.h"
#include "core/values/DictionaryUtil.h"
#include "data/GameData.h"
#include <algorithm>

static constexpr std::string_view orderKey = "ZorvChat_AvailableEmojis", messagesKey = "ZorvChat_CommunityMessages";

static bool Contains(const ZorvChat::Emojis& emojis, const DChatEmoji* emoji)
{
    return std::ranges::find(emojis, emoji) != emojis.end();
}

void ZorvChat::Initialize()
{
    for (const std::string& stored : CachedPrefs::Get(messagesKey, std::vector<std::string>())) {
        const std::size_t end = stored.find('|');
        // An entry without the separator can't be split into id and text, so it is skipped.
        if (end == stored.npos) continue;
        const std::string text = stored.substr(end + 1);
        _communityMessages.push_back(
            DChatMessage::GetCommunityMessage(stored.substr(0, end), text.substr(0, text.find('|'))));
    }
    Refresh();
}

void ZorvChat::Refresh()
{
    _availableEmojis.clear();
    auto add = [this](const DChatEmoji* emoji, bool isFirst) {
        // Ids from the stored order may no longer exist or be owned, and the loops below offer
        // everything again. The check for duplicates lets an entry keep the place it got first.
        if (!emoji || !emoji->IsOwned() || Contains(_availableEmojis, emoji)) return;
        _availableEmojis.insert(isFirst ? _availableEmojis.begin() : _availableEmojis.end(), emoji);
    };
    // The stored order goes in first, then what is new: emotes in front, emojis at the end. From a
    // stored A, B with a new emote E and a new emoji F comes E, A, B, F.
    for (const std::string& id : CachedPrefs::Get(orderKey, std::vector<std::string>())) {
        const DChatEmoji* emote = GameData::chatEmote().Item(id);
        add(emote ? emote : GameData::chatEmoji().Item(id), false);
    }
    for (const DChatEmoji* emote : GameData::chatEmote()) add(emote, true);
    for (const DChatEmoji* emoji : GameData::chatEmoji()) add(emoji, false);
    SaveOrder();
}

void ZorvChat::SaveOrder() const
{
    std::vector<std::string> ids;
    for (const DChatEmoji* emoji : _availableEmojis) ids.emplace_back(emoji->id);
    CachedPrefs::Set(orderKey, ids);
}

ZorvChat::Emojis ZorvChat::GetActiveEmojis()
{
    Refresh();
    // With fewer than EmojiCapacity pictures the row is just shorter; the limit keeps the end
    // iterator within the list.
    return {_availableEmojis.begin(),
            _availableEmojis.begin() + std::ptrdiff_t(std::min(EmojiCapacity, _availableEmojis.size()))};
}

const ZorvChat::Emojis& ZorvChat::GetAvailableEmojis()
{
    // The caller gets a reference to the member, so a later refresh or activation changes the list
    // under it.
    Refresh();
    return _availableEmojis;
}

ZorvChat::Emojis ZorvChat::GetLockedEmojis() const
{
    // This doesn't refresh: it compares with the list as last built, so something bought since
    // then still counts as locked.
    Emojis locked;
    for (const DChatEmoji* emote : GameData::chatEmote())
        if (emote->IsVisible() && emote->canPurchase && !Contains(_availableEmojis, emote)) locked.push_back(emote);
    for (const DChatEmoji* emoji : GameData::chatEmoji())
        if (emoji->IsVisible() && !Contains(_availableEmojis, emoji)) locked.push_back(emoji);
    return locked;
}

void ZorvChat::EmojiActivated(const DChatEmoji& emoji)
{
    // Erasing first makes this a move instead of a second entry. The order is stored before the
    // event, so listeners find it up to date.
    std::erase(_availableEmojis, &emoji);
    _availableEmojis.insert(_availableEmojis.begin(), &emoji);
    SaveOrder();
    OnShiftEmojis.Raise(emoji);
}

bool ZorvChat::IsEmote(std::string_view id)
{
    return GameData::chatEmote().Contains(id);
}

bool ZorvChat::IsEmoji(std::string_view id)
{
    return GameData::chatEmoji().Contains(id);
}

void ZorvChat::ParseCommunityMessages(const Json& messages)
{
    if (!messages.IsList()) return;
    // GetAvailableMessages and GetCommunityMessage hand out raw pointers. Moving the owners keeps
    // the messages alive at the same addresses, where clearing alone would leave those pointers
    // dangling.
    std::ranges::move(_communityMessages, std::back_inserter(_formerMessages));
    _communityMessages.clear();
    std::vector<std::string> stored;
    for (const Json& message : messages.Items()) {
        // Both keys must be there, but a text that isn't a string is kept as an empty message.
        if (!message.Find("ID") || !message.Find("text")) continue;
        const std::string id = "communityMessage_" + DictionaryUtil::Get<std::string>(message, "ID");
        const std::string* text = message["text"].As<std::string>();
        _communityMessages.push_back(DChatMessage::GetCommunityMessage(id, text ? *text : ""));
        stored.push_back(id + '|' + (text ? *text : ""));
    }
    CachedPrefs::Set(messagesKey, stored);
}

std::vector<const DChatMessage*> ZorvChat::GetAvailableMessages() const
{
    std::vector<const DChatMessage*> messages;
    // Community messages take places from the built-in ones: with 3 of them, 4 of the 7 places are
    // left. They are all listed themselves, even if there are more than 7.
    for (const DChatMessage* message : GameData::chatMessage())
        if (messages.size() + _communityMessages.size() < MessagesCapacity) messages.push_back(message);
    for (const auto& message : _communityMessages) messages.push_back(message.get());
    return messages;
}

const DChatMessage* ZorvChat::GetCommunityMessage(std::string_view id) const
{
    auto found = std::ranges::find_if(_communityMessages, [id](const auto& message) { return message->id == id; });
    return found == _communityMessages.end() ? nullptr : found->get();
}

void ZorvChat::ClearPrefs()
{
    CachedPrefs::Delete(orderKey);
    CachedPrefs::Delete(messagesKey);
}
