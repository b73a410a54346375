#pragma once
#include "backend/ZorvModule.h"
#include "data/DServerApi.h"
#include "engine/base/DateTime.h"
#include <vector>

// Short messages of the makers to this player. They come with the user data and live as long as the program runs.
class ZorvDirectMessage final : public ZorvModule {
public:
    struct DirectMessageData {
        int ID = 0;
        std::string Message, From;
        bool Read = false;
        ::DateTime Time; // local
    };

    void Parse(const Json& reply);
    const std::vector<DirectMessageData>& Items() const { return _items; }
    bool HasMessage() const { return !_items.empty(); }
    bool HasUnreadMessages() const { return GetNextMessage(); }
    const DirectMessageData* GetNextMessage() const; // the first unread one, or none
    const DirectMessageData* GetMessage(int id) const;
    void ReadMessage(int id); // tells the backend; until it knows, the message counts as unread

    void Reset() override { _items.clear(); }

private:
    std::vector<DirectMessageData> _items;
};
