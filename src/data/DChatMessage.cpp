/*
 * Supplies the text of a chat message, from the translations or from the message itself.
 */
#include "data/DChatMessage.h"
#include "data/TranslationData.h"

std::string_view DChatMessage::Copy() const
{
    return IsCommunity() ? _communityCopy : TranslationData::chat().Text(id);
}

std::unique_ptr<const DChatMessage> DChatMessage::GetCommunityMessage(std::string key, std::string text)
{
    auto message = std::make_unique<DChatMessage>();
    message->_communityKey = std::move(key);
    message->SetCommunityCopy(std::move(text));
    // Taken from the stored key, as the parameter has been moved from.
    message->id = message->_communityKey;
    return message;
}
