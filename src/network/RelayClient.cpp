/*
 * Keeps this device's picture of the relay and turns JSON messages into changes of it and calls to
 * the listener. Connect opens a line, Opened sends the greeting, and the answering hello makes the
 * client connected. Create, Join and JoinRandom pass through Ask, which allows one open question
 * until joined or refused arrives. In a room, own changes of properties are applied here first and
 * then sent, while Take applies what the others did. Forget clears the connection's state in one
 * place, both for Disconnect and for a line that ended.
 */
#include "network/RelayClient.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include <algorithm>
#include <utility>

namespace {
// The key "do" names a message's kind in both directions; Received and Take choose by it.
Json Message(std::string_view what)
{
    Json message;
    message["do"] = what;
    return message;
}

// A missing key or a value of another type leaves the target as it was, so defaults and earlier
// values survive a partial message.
template <class T> void Read(const Json& message, std::string_view key, T& value)
{
    if (auto given = message[key].To<T>()) value = *given;
}

// Puts a changed member back at its old place, so the order stays; a new key goes to the end and a
// null only removes. With {a: 1, b: 2}, the changes {a: null, c: 3} leave {b: 2, c: 3}.
void Merge(Json& properties, const Json& changes)
{
    Json::Object merged = properties.Members();
    for (const Json::Member& change : changes.Members()) {
        auto place = std::ranges::find(merged, change.first, &Json::Member::first);
        if (place != merged.end()) place = merged.erase(place);
        if (!change.second.IsNull()) merged.insert(place, change);
    }
    properties = std::move(merged);
}

RelayMember ReadMember(const Json& message)
{
    RelayMember member;
    Read(message, "number", member.number);
    Read(message, "device", member.device);
    Merge(member.properties, message["properties"]);
    return member;
}

// Serves both a new room, filled from joined, and a partial set, since absent keys change nothing.
void Change(RelayRoom& room, const Json& changes)
{
    Read(changes, "open", room.isOpen);
    Read(changes, "visible", room.isVisible);
    Read(changes, "maxPlayers", room.maxPlayers);
    Merge(room.properties, changes["properties"]);
}
} // namespace

const RelayMember* RelayRoom::Find(int number) const
{
    auto place = std::ranges::find(members, number, &RelayMember::number);
    return place == members.end() ? nullptr : &*place;
}

RelayClient::RelayClient(RelayListener& listener, RelayLine::Opener open) : _listener(listener), _open(std::move(open))
{
}

RelayClient::~RelayClient() = default;

void RelayClient::Connect(Greeting greeting)
{
    if (_line) return;
    // Stored before the line opens, because Opened reads it later.
    _greeting = std::move(greeting);
    _line = _open(*this);
}

void RelayClient::Disconnect()
{
    if (!_line) return;
    const bool wasInRoom = Forget();
    // The listener is told by a post, not from within the caller's Disconnect. The weak pointer
    // expires with the client, so a post that outlives it does nothing. wasInRoom is carried along
    // because the room is already gone.
    MainThread::Post([this, wasInRoom, isThere = std::weak_ptr(_isThere)] {
        if (isThere.expired()) return;
        if (wasInRoom) _listener.LeftRoom();
        _listener.Disconnected();
    });
}

void RelayClient::EndPause(double seconds)
{
    // With the limit at 60, a pause of 61 seconds ends the line as if it had reported that itself;
    // one of exactly 60 doesn't.
    if (_line && seconds > _longestPause) Ended("the program was paused for too long");
}

int32_t RelayClient::ServerTime() const
{
    // Adds the time passed here to that of the greeting in 64 bits, then keeps the low 32: a sum
    // of 2147483648 comes out as -2147483648.
    return _serverTime == 0 ? 0 : int32_t(uint32_t(_serverTime + int64_t(_sinceGreeting.Seconds() * 1000)));
}

// Own properties and the server time stay, since they outlast a connection. The room is emptied
// before anybody is told, so a listener that looks already finds none.
bool RelayClient::Forget()
{
    _line.reset();
    _isConnected = _isAsking = _isLeaving = false;
    _rooms.clear();
    _me.number = 0;
    return std::exchange(_room, nullptr) != nullptr;
}

// Refuses before the greeting is answered, inside a room or while a question is open. TakeJoined,
// TakeRefusal and Forget allow the next one. Own properties travel with each question, because
// SetMyProperties sends nothing outside a room.
bool RelayClient::Ask(Json question)
{
    if (!_isConnected || _room || _isAsking) return false;
    _isAsking = true;
    question["own"] = _me.properties;
    _line->Send(question.Write());
    return true;
}

bool RelayClient::Create(const NewRoom& room)
{
    Json question = Message("create");
    question["open"] = room.isOpen;
    question["visible"] = room.isVisible;
    question["maxPlayers"] = room.maxPlayers;
    question["emptyTime"] = room.emptyTime;
    question["properties"] = room.properties;
    question["listed"] = Json::List(room.listed.begin(), room.listed.end());
    return Ask(std::move(question));
}

bool RelayClient::Join(std::string_view name)
{
    Json question = Message("join");
    question["room"] = name;
    return Ask(std::move(question));
}

bool RelayClient::JoinRandom(const Json& expected, int maxPlayers)
{
    Json question = Message("joinRandom");
    question["expected"] = expected;
    question["maxPlayers"] = maxPlayers;
    return Ask(std::move(question));
}

// The room is gone here at once, but LeftRoom follows only when the relay answers. Until then
// _isLeaving keeps IsInLobby false.
void RelayClient::Leave()
{
    if (!_room) return;
    _room.reset();
    _me.number = 0;
    _isLeaving = true;
    _line->Send(Message("leave").Write());
}

void RelayClient::SetMyProperties(const Json& changes)
{
    Merge(_me.properties, changes);
    if (!_room) return;
    // The own member exists twice, in _me and in the room's list, so both take the change.
    for (RelayMember& member : _room->members)
        if (member.number == _room->me) Merge(member.properties, changes);
    Json message = Message("set");
    message["own"] = changes;
    _line->Send(message.Write());
}

void RelayClient::SetRoom(const Json& changes)
{
    if (!IsHost()) return;
    Change(*_room, changes);
    // The changes themselves become the message, so its keys are the ones that Change reads on the
    // other devices.
    Json message = changes;
    message["do"] = "set";
    _line->Send(message.Write());
}

void RelayClient::SetHost(int number)
{
    // The host isn't changed here: that waits for the relay's own host message.
    if (!_room) return;
    Json message = Message("host");
    message["number"] = number;
    _line->Send(message.Write());
}

void RelayClient::Call(int view, std::string_view name, Target target, Json::List args)
{
    if (!_room) return;
    // All is sent and also runs here, Others is only sent, and Host called by the host itself only
    // runs here.
    const bool runsHere = target == Target::All || target == Target::AllKept || (target == Target::Host && IsHost());
    Json message = Message("call");
    message["view"] = view;
    message["name"] = name;
    message["to"] = int(target);
    // Copied, because the local call below takes args for itself.
    message["args"] = args;
    if (target != Target::Host || !IsHost()) _line->Send(message.Write());
    if (!runsHere) return;
    const int64_t user = _me.properties["userId"].To<int64_t>().value_or(0);
    _listener.Called({view, std::string(name), std::move(args), _room->me, _me.device, user, IsHost(), false});
}

void RelayClient::Tell(int code, Json content)
{
    if (!_room) return;
    Json message = Message("event");
    message["code"] = code;
    message["content"] = std::move(content);
    _line->Send(message.Write());
}

void RelayClient::Opened()
{
    Json message = Message("greet");
    message["session"] = _greeting.session;
    message["application"] = _greeting.application;
    message["version"] = _greeting.version;
    _line->Send(message.Write());
}

void RelayClient::Ended(std::string_view reason)
{
    const std::string why(reason); // the line's own text goes with it
    // Read before Forget clears it: only a connection that had its hello counts as broken, any
    // other as never reached.
    const bool stood = _isConnected, wasInRoom = Forget();
    if (!stood && !std::exchange(_isToldFailure, true)) Log::Info("The relay can't be reached: " + why);
    if (wasInRoom) _listener.LeftRoom();
    _listener.Disconnected();
    if (stood) _listener.ConnectionFailed(why);
}

void RelayClient::Received(std::string_view text)
{
    const std::optional<Json> message = Json::TryRead(text);
    if (!message) return Log::Warning("The relay sent what can't be read");
    const std::string what = (*message)["do"].To<std::string>().value_or("");
    if (what == "hello") {
        _serverTime = (*message)["time"].To<int64_t>().value_or(0);
        _sinceGreeting.Restart();
        _isConnected = _isListOld = true;
        _isToldFailure = false;
        _listener.Connected();
    } else if (what == "rooms") {
        TakeRooms(*message);
    } else if (what == "left") {
        _isLeaving = false;
        _isListOld = true;
        _listener.LeftRoom();
    } else if (what == "refused") {
        TakeRefusal(*message);
    } else if (what == "joined") {
        TakeJoined(*message);
    } else if (_room) {
        // Needs a room: what still arrives after Leave has dropped it is ignored.
        Take(*message);
    }
}

void RelayClient::TakeRooms(const Json& message)
{
    // The first list after hello or left replaces the old one; later ones name only what is gone
    // or changed.
    if (std::exchange(_isListOld, false)) _rooms.clear();
    for (const Json& name : message["gone"].Items())
        std::erase_if(_rooms, [&](const RelayListing& one) { return Json(one.name) == name; });
    for (const Json& changed : message["changed"].Items()) {
        // A changed room is read into a fresh listing, so a key that is absent falls back to its
        // default and not to the former value.
        RelayListing listing;
        Read(changed, "name", listing.name);
        Read(changed, "open", listing.isOpen);
        Read(changed, "players", listing.players);
        Read(changed, "maxPlayers", listing.maxPlayers);
        Merge(listing.properties, changed["properties"]);
        auto place = std::ranges::find(_rooms, listing.name, &RelayListing::name);
        if (place == _rooms.end())
            _rooms.push_back(std::move(listing));
        else
            *place = std::move(listing);
    }
    _listener.RoomListChanged();
}

void RelayClient::TakeRefusal(const Json& message)
{
    // Cleared before the listener hears of it, so that it can ask again from within the callback.
    _isAsking = false;
    const int code = message["code"].To<int>().value_or(0);
    if (message["what"] == Json("create"))
        _listener.CreateFailed(code);
    else if (message["what"] == Json("joinRandom"))
        _listener.RandomJoinFailed(code);
    else
        _listener.JoinFailed(code);
}

void RelayClient::TakeJoined(const Json& message)
{
    _isAsking = false;
    _room = std::make_unique<RelayRoom>();
    Read(message, "room", _room->name);
    Read(message, "host", _room->host);
    Read(message, "me", _room->me);
    Change(*_room, message);
    for (const Json& member : message["members"].Items()) _room->members.push_back(ReadMember(member));
    // Counted from the members; Take keeps the number in step when somebody comes or goes.
    _room->players = int(_room->members.size());
    // The relay's entry replaces the own one, which gives _me its number in this room.
    if (const RelayMember* me = _room->Find(_room->me)) _me = *me;
    if (message["isNew"] == Json(true)) _listener.CreatedRoom();
    // Looks again, because the listener may have left the room during CreatedRoom.
    if (_room) _listener.JoinedRoom();
}

// Without a number the message is about the room, with one about that member. Own changes aren't
// merged a second time but are still reported.
void RelayClient::TakeChanges(const Json& message)
{
    if (!message.Find("number")) {
        if (message["from"] != Json(_room->me)) Change(*_room, message); // own ones are there already
        return _listener.RoomPropertiesChanged(message["properties"]);
    }
    auto member = std::ranges::find(_room->members, message["number"].To<int>().value_or(0), &RelayMember::number);
    if (member == _room->members.end()) return;
    if (member->number != _room->me) Merge(member->properties, message["properties"]);
    _listener.PlayerPropertiesChanged(*member);
}

// What happens in the room.
void RelayClient::Take(const Json& message)
{
    const std::string what = message["do"].To<std::string>().value_or("");
    const int number = message["number"].To<int>().value_or(0);
    if (what == "came") {
        _room->members.push_back(ReadMember(message));
        ++_room->players;
        // A copy, because a listener that leaves the room frees the member list.
        _listener.PlayerEntered(RelayMember(_room->members.back()));
    } else if (what == "went") {
        auto place = std::ranges::find(_room->members, number, &RelayMember::number);
        if (place == _room->members.end()) return;
        // Moved out first, so that the listener gets the member when the list no longer has it.
        const RelayMember member = std::move(*place);
        _room->members.erase(place);
        --_room->players;
        _listener.PlayerLeft(member);
    } else if (what == "host") {
        _room->host = number;
        // A host who isn't among the members is stored but not reported.
        if (const RelayMember* host = _room->Find(number)) _listener.HostChanged(RelayMember(*host));
    } else if (what == "set") {
        TakeChanges(message);
    } else if (what == "call") {
        RelayCall call;
        Read(message, "view", call.view);
        Read(message, "name", call.name);
        call.args = message["args"].Items();
        Read(message, "from", call.from);
        Read(message, "device", call.device);
        Read(message, "user", call.user);
        Read(message, "byHost", call.byHost);
        Read(message, "kept", call.isKept);
        _listener.Called(call);
    }
}
