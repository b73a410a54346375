#pragma once
#include "backend/ZorvModule.h"
#include "data/DChatMessage.h"
#include "engine/base/Event.h"
#include "engine/base/Json.h"
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class DChatEmoji;

// What the player can say in a match: pictures, the last used ones first, and sentences.
class ZorvChat final : public ZorvModule {
public:
    static constexpr std::size_t EmojiCapacity = 8, MessagesCapacity = 7;
    using Emojis = std::vector<const DChatEmoji*>;

    Event<const DChatEmoji&> OnShiftEmojis; // this one is the first now

    Emojis GetActiveEmojis(); // in the quick row
    const Emojis& GetAvailableEmojis();
    Emojis GetLockedEmojis() const; // to be had in the store
    void EmojiActivated(const DChatEmoji& emoji);
    static bool IsEmote(std::string_view id);
    static bool IsEmoji(std::string_view id);

    void ParseCommunityMessages(const Json& messages); // a list that came with a match
    std::vector<const DChatMessage*> GetAvailableMessages() const;
    const DChatMessage* GetCommunityMessage(std::string_view id) const; // or none

    void Initialize() override;
    void ClearPrefs() override;

private:
    void Refresh();
    void SaveOrder() const;

    Emojis _availableEmojis;
    std::vector<std::unique_ptr<const DChatMessage>> _communityMessages;
    std::vector<std::unique_ptr<const DChatMessage>> _formerMessages; // a match that went on may still show them
};
