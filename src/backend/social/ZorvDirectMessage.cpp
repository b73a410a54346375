/*
 * Collects the direct messages that the backend sends and tracks which of them have been read.
 * Parse adds new ones, GetNextMessage yields the first unread one, and ReadMessage reports it as
 * read; only after the answer does the next one come up.
 */
#include "backend/social/ZorvDirectMessage.h"
#include "backend/Zorv.h"
#include "backend/ZorvNotification.h"
#include "core/ZorvErrorCode.h"
#include "core/values/DateTimeHelpers.h"
#include "core/values/DictionaryUtil.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include <algorithm>

void ZorvDirectMessage::Parse(const Json& reply)
{
    // A reply without the list changes neither the messages nor their update time.
    if (!reply["directMessages"].IsList()) return;
    Zorv::Notification().UpdateMessagesTime();
    for (const Json& record : reply["directMessages"].Items()) {
        DirectMessageData message;
        message.ID = DictionaryUtil::Get<int>(record, "id");
        // A known message isn't taken again, so an older reply can't turn one that was read here
        // back into an unread one.
        if (GetMessage(message.ID)) continue;
        message.Message = DictionaryUtil::Get<std::string>(record, "message");
        message.From = DictionaryUtil::Get<std::string>(record, "from");
        message.Read = DictionaryUtil::Get<bool>(record, "read");
        message.Time = DateTimeHelpers::UnixTimestampToLocalDateTime(DictionaryUtil::Get<int>(record, "time"));
        _items.push_back(std::move(message));
    }
}

const ZorvDirectMessage::DirectMessageData* ZorvDirectMessage::GetNextMessage() const
{
    auto found = std::ranges::find(_items, false, &DirectMessageData::Read);
    return found == _items.end() ? nullptr : &*found;
}

const ZorvDirectMessage::DirectMessageData* ZorvDirectMessage::GetMessage(int id) const
{
    auto found = std::ranges::find(_items, id, &DirectMessageData::ID);
    return found == _items.end() ? nullptr : &*found;
}

void ZorvDirectMessage::ReadMessage(int id)
{
    GameData::serverApi().SessionReadMessage()->Call(
        [this, id](const DServerApi&, int error) {
            // That it had been read before is as good as success here; otherwise GetNextMessage
            // would keep returning this message.
            if (error != SUCCESS && error != MESSAGE_ALREADY_READ)
                return Log::Warning("[OnMessageRead] Couldn't mark direct message as read");
            // The message is looked up by its ID again, since Parse may have added others while
            // the request was under way.
            for (DirectMessageData& message : _items)
                if (message.ID == id) message.Read = true;
        },
        Json::List{id});
}
