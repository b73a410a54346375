/*
 * Runs the rooms from incoming messages and a clock: Received parses a message and picks a step by
 * its "do", the step changes a Room and tells its members through RelayHost, and Step does what
 * depends on time, such as closing lines that never greeted, telling lobbies, saving, and dropping
 * empty rooms. A greeted line is either in a lobby, shared by all lines of the same application
 * and version, or in one room; Enter, TakeOut and EnterLobby move it. Lines and lobbies hold plain
 * pointers to rooms, so a room may be erased only when it has no members and waits in no lobby's
 * queue. Nothing is locked, so everything must run on one thread.
 */
#include "server/Relay.h"
#include "engine/base/Log.h"
#include "engine/base/SecureRandom.h"
#include "server/Room.h"
#include <algorithm>
#include <array>
#include <chrono>
#include <deque>
#include <fmt/format.h>
#include <set>
#include <unordered_map>

namespace {
constexpr std::size_t longestMessage = 256 << 10, longestName = 100, mostListed = 100, mostRooms = 20'000;
constexpr int mostLeft = 20; // empty rooms in which one player was
constexpr double secondsToGreet = 10, secondsBetweenSaves = 1, secondsBetweenNews = 0.5, longestEmptyTime = 300;
constexpr double silentHost = 140;       // from then on a member may take the role over
constexpr double savedASecond = 100'000; // bytes of one room: a large one is written less often
constexpr std::size_t longestList = 4 << 20, longestNews = 256 << 10; // bytes about rooms at a time

enum Refusal { NoSuchRoom = 32758, RoomClosed = 32764, RoomFull = 32765, NotNow = -3 };
// The position is the number that games send in "to", and Call checks the range from the first to
// the last, so the order must stay.
enum Target { All, Others, HostOnly, AllKept, OthersKept };
enum Event { RefreshPlayers, Setup }; // the third, a new host, is known here

// Greeting fills in player and lobby. Enter sets room and number together, but TakeOut clears only
// room, so number means something only while room is set.
struct Line {
    double opened = 0;
    bool isGreeting = false;
    RelayHost::Player player;
    std::string lobby; // application and version; empty before the greeting is answered
    Room* room = nullptr;
    int number = 0; // in that room
};

// The lines outside rooms, and the rooms that they have to hear of.
struct Lobby {
    std::set<int> lines;
    // A room is in here once at most, since Listed adds it only when isNews was false.
    std::deque<Room*> changed;
};

Json Message(std::string_view what)
{
    Json message;
    message["do"] = what;
    return message;
}

std::string Text(const Json& message, std::string_view key)
{
    const std::string* text = message[key].As<std::string>();
    return text ? *text : std::string();
}

// The other value is also used for a number that doesn't fit an int: 3000000000 gives -1 and
// doesn't wrap around.
int Number(const Json& message, std::string_view key, int otherwise = -1)
{
    const int64_t* number = message[key].As<int64_t>();
    return number && std::in_range<int>(*number) ? int(*number) : otherwise;
}

void Append(std::string& list, const std::string& item)
{
    if (!list.empty()) list += ',';
    list += item;
}

// Both are the items of a list, as written.
std::string RoomsMessage(const std::string& changed, const std::string& gone)
{
    return R"({"do":"rooms","changed":[)" + changed + R"(],"gone":[)" + gone + "]}";
}

// 16 random bytes make 32 hexadecimal digits, so a name can't be guessed and won't repeat in
// practice.
std::string NewName()
{
    std::array<uint8_t, 16> random;
    SecureRandom::Fill(random);
    std::string name;
    for (uint8_t byte : random) name += fmt::format("{:02x}", byte);
    return name;
}
} // namespace

struct Relay::Rooms {
    explicit Rooms(RelayHost& host) : host(host) {}

    void Greet(int number, Line& line, const Json& message);
    void Greeted(int number, const RelayHost::Player& player);
    void Create(int number, Line& line, const Json& message);
    void Join(int number, Line& line, const Json& message);
    void JoinRandom(int number, Line& line, const Json& message);
    void Leave(int number, Line& line, const Json& message);
    void Set(int number, Line& line, const Json& message);
    void Call(int number, Line& line, const Json& message);
    void Tell(int number, Line& line, const Json& message);
    void NameHost(int number, Line& line, const Json& message);

    void Refuse(int number, const Json& message, Refusal code);
    void Enter(int number, Line& line, Room& room, const Json& own, bool isNew);
    void TakeOut(Line& line);
    void EnterLobby(int number, Line& line);
    void Forget(int number);
    void Send(const Room& room, const Json& message, int except = 0); // to all lines but one
    // Queues the room for its lobby unless it already waits there. Call it after any change that
    // the lobby could see; TellLobbies reads the state only when it sends, so several changes
    // become one piece of news.
    void Listed(Room& room)
    {
        if (!std::exchange(room.isNews, true)) lobbies[room.lobby].changed.push_back(&room);
    }
    void TellLobbies();
    void Save(Room& room);
    void SaveEvents(Room& room);

    RelayHost& host;
    std::optional<double> start; // the first step's time
    double now = 0;              // since then
    double lastNews = 0;         // to lobbies
    // References to the entries of an unordered_map survive adding and erasing others. The steps
    // rely on that for their Line&, and Line::room and Lobby::changed for their pointers to rooms.
    std::unordered_map<int, Line> lines;
    std::unordered_map<std::string, Room> rooms;
    std::unordered_map<std::string, Lobby> lobbies;
};

void Relay::Rooms::Greet(int number, Line& line, const Json& message)
{
    // A second greeting is ignored, also while the answer to the first is still awaited.
    if (line.isGreeting) return;
    line.isGreeting = true;
    // The line break keeps "a" with "bc" apart from "ab" with "c". It also makes the name never
    // empty, and a lobby that isn't empty is how the other methods know a greeted line.
    const std::string lobby = Text(message, "application") + "\n" + Text(message, "version");
    if (lobby.size() > longestName) return host.Close(number);
    // The answer may come when the line is already gone, so the number is captured and looked up
    // again, not the reference.
    host.FindPlayer(Text(message, "session"), [this, number, lobby](std::optional<RelayHost::Player> player) {
        auto place = lines.find(number);
        if (place == lines.end()) return;
        if (!player) return host.Close(number);
        place->second.lobby = lobby;
        Greeted(number, *player);
    });
}

void Relay::Rooms::Greeted(int number, const RelayHost::Player& player)
{
    // Who comes again has lost the former line, even if nobody has noticed yet.
    for (const auto& [other, line] : lines)
        if (other != number && !line.lobby.empty() && line.player.deviceId == player.deviceId &&
            line.player.userId == player.userId) {
            // Copied, because Forget erases the entry that the loop stands on; for the same reason
            // the loop must end right after.
            const int former = other;
            Forget(former);
            host.Close(former);
            break;
        }
    Line& line = lines[number];
    line.player = player;
    Json hello = Message("hello");
    const auto time = std::chrono::system_clock::now().time_since_epoch();
    hello["time"] = std::chrono::duration_cast<std::chrono::milliseconds>(time).count();
    host.Send(number, hello.Write());
    EnterLobby(number, line);
}

// The newcomer gets all listed rooms at once and later only changes. A room still waiting in the
// queue is simply sent again with the next news.
void Relay::Rooms::EnterLobby(int number, Line& line)
{
    Lobby& lobby = lobbies[line.lobby];
    lobby.lines.insert(number);
    std::string all;
    // The size is checked before adding, so the last listing may go past the limit. Rooms beyond
    // it are left out until they change.
    for (auto& [name, room] : rooms)
        if (room.lobby == line.lobby && room.IsListed() && all.size() < longestList) Append(all, room.Listing());
    host.Send(number, RoomsMessage(all, {}));
}

void Relay::Rooms::Refuse(int number, const Json& message, Refusal code)
{
    Json refused = Message("refused");
    refused["what"] = Text(message, "do");
    refused["code"] = int(code);
    host.Send(number, refused.Write());
}

void Relay::Rooms::Create(int number, Line& line, const Json& message)
{
    // Counts the empty rooms that still have this account among theirs; a player with 20 of them
    // can't create another until one is dropped.
    const auto left = std::ranges::count_if(rooms, [&](const auto& one) {
        return one.second.members.empty() && one.second.accounts.contains(line.player.userId);
    });
    if (line.room || left >= mostLeft || rooms.size() >= mostRooms) return Refuse(number, message, NotNow);
    std::string name = NewName();
    Room& room = rooms.try_emplace(name, name, line.lobby).first->second;
    // Properties are set before anybody enters, so that the "joined" message already shows them.
    room.Change(message);
    // The game sends milliseconds and the room keeps seconds: 60000 becomes 60, while 900000 is
    // cut to 300 and a missing value means 0.
    room.emptyTime = std::clamp(message["emptyTime"].To<double>().value_or(0) / 1000, 0.0, longestEmptyTime);
    for (const Json& key : message["listed"].Items())
        if (key.As<std::string>() && room.listed.size() < mostListed) room.listed.push_back(*key.As<std::string>());
    Enter(number, line, room, message["own"], true);
    Save(room);
}

void Relay::Rooms::Join(int number, Line& line, const Json& message)
{
    auto place = rooms.find(Text(message, "room"));
    if (line.room) return Refuse(number, message, NotNow);
    // A room of another application or version is refused as if it didn't exist.
    if (place == rooms.end() || place->second.lobby != line.lobby) return Refuse(number, message, NoSuchRoom);
    Room& room = place->second;
    if (!room.isOpen) return Refuse(number, message, RoomClosed);
    if (int(room.members.size()) >= room.maxPlayers) return Refuse(number, message, RoomFull);
    Enter(number, line, room, message["own"], false);
}

void Relay::Rooms::JoinRandom(int number, Line& line, const Json& message)
{
    if (line.room) return Refuse(number, message, NotNow);
    const Json& expected = message["expected"];
    if (expected.Members().size() > Room::mostProperties) return Refuse(number, message, NoSuchRoom);
    const int places = Number(message, "maxPlayers", 0);
    std::vector<Room*> fitting;
    for (auto& [name, room] : rooms) {
        const bool isFree = room.isOpen && room.IsListed() && int(room.members.size()) < room.maxPlayers;
        if (!isFree || room.lobby != line.lobby) continue;
        // A maxPlayers of 0, or none, accepts rooms of every size; 4 accepts only rooms made for
        // exactly 4.
        if (places > 0 && room.maxPlayers != places) continue;
        if (std::ranges::all_of(expected.Members(),
                                [&](const Json::Member& one) { return room.properties[one.first] == one.second; }))
            fitting.push_back(&room);
    }
    // This also keeps the remainder below from dividing by zero.
    if (fitting.empty()) return Refuse(number, message, NoSuchRoom);
    uint8_t random;
    SecureRandom::Fill({&random, 1});
    // With 3 fitting rooms and a random byte of 200, the room at index 2 is taken.
    Enter(number, line, *fitting[random % fitting.size()], message["own"], false);
}

// The others hear "came" first. The newcomer then gets "joined" with the whole state, followed by
// the kept calls in their order, so that these calls find the room they refer to already known.
void Relay::Rooms::Enter(int number, Line& line, Room& room, const Json& own, bool isNew)
{
    const Room::Member& member = room.Enter(number, line.player, own, now);
    line.room = &room;
    line.number = member.number;
    // From here on the line hears no lobby news; Leave puts it back.
    lobbies[line.lobby].lines.erase(number);
    Json came = Room::Describe(member);
    came["do"] = "came";
    Send(room, came, number);

    Json joined = Message("joined");
    joined["room"] = room.name;
    joined["isNew"] = isNew;
    joined["open"] = room.isOpen;
    joined["visible"] = room.isVisible;
    joined["maxPlayers"] = room.maxPlayers;
    joined["properties"] = room.properties;
    joined["me"] = member.number;
    joined["host"] = room.host;
    for (const Room::Member& one : room.members) joined["members"].Add(Room::Describe(one));
    host.Send(number, joined.Write());
    for (const Room::Kept& one : room.calls) host.Send(number, one.call);
    Listed(room);
}

void Relay::Rooms::TakeOut(Line& line)
{
    // Cleared first, so that taking out a line twice does nothing the second time.
    Room* room = std::exchange(line.room, nullptr);
    if (!room) return;
    // Remembered because Room::Leave may hand the role to another member, and only a comparison
    // shows it.
    const int formerHost = room->host;
    room->Leave(line.number);
    Listed(*room);
    if (room->members.empty()) {
        // Starts the count towards emptyTime. The room stays, and can be joined again, until Step
        // drops it.
        room->emptySince = now;
        return;
    }
    if (room->host != formerHost) { // first, so that the new host sees to the one who went
        Json message = Message("host");
        message["number"] = room->host;
        Send(*room, message);
    }
    Json went = Message("went");
    went["number"] = line.number;
    Send(*room, went);
}

void Relay::Rooms::Leave(int number, Line& line, const Json&)
{
    if (!line.room) return;
    TakeOut(line);
    host.Send(number, Message("left").Write());
    EnterLobby(number, line);
}

void Relay::Rooms::Set(int number, Line& line, const Json& message)
{
    if (!line.room) return;
    Room& room = *line.room;
    if (message["own"].IsObject()) {
        Json::Object own = message["own"].Members();
        // Who a member is comes from the session, so it can't be changed through properties.
        std::erase_if(own, [](const Json::Member& one) { return one.first == "userId" || one.first == "deviceId"; });
        // Merge returns the changes alone; null means that nothing differs, and then nothing is
        // sent.
        Json changes = Room::Merge(room.Find(line.number)->properties, own);
        Json set = Message("set");
        set["number"] = line.number;
        set["properties"] = std::move(changes);
        // The sender gets the change too, in the same order as everybody else.
        if (!set["properties"].IsNull()) Send(room, set);
    }
    // Anybody may change their own properties, but what follows is for the host alone.
    if (room.host != line.number) return;
    Json changes = room.Change(message);
    if (changes.IsNull()) return;
    changes["do"] = "set";
    changes["from"] = line.number;
    Send(room, changes);
    Listed(room);
}

void Relay::Rooms::Call(int number, Line& line, const Json& message)
{
    const int target = Number(message, "to");
    const std::string name = Text(message, "name");
    // A missing "to" reads as -1 and fails the range check, so such a call is dropped without an
    // answer.
    if (!line.room || target < All || target > OthersKept || name.empty() || name.size() > longestName) return;
    Room& room = *line.room;
    Json call = Message("call");
    call["view"] = Number(message, "view", 0);
    call["name"] = name;
    call["to"] = target;
    call["args"] = message["args"].IsList() ? message["args"] : Json(Json::List());
    call["from"] = line.number;
    call["device"] = line.player.deviceId; // a kept call outlives its sender's stay
    call["user"] = line.player.userId;     // anybody can claim a device
    call["byHost"] = line.number == room.host;
    // The sender gets no copy back, not even with All. A call to the host made by the host itself
    // goes nowhere.
    if (target != HostOnly)
        Send(room, call, number);
    else if (line.number != room.host)
        host.Send(room.Host()->line, call.Write());
    if (target != AllKept && target != OthersKept) return;
    // Added after the live copies went out, so only those who enter later see the mark, when Enter
    // replays the call.
    call["kept"] = true;
    room.Keep(line.player.userId, call.Write());
}

void Relay::Rooms::Tell(int, Line& line, const Json& message)
{
    const int code = Number(message, "code");
    // Any member may tell of the players, only the host of the setup.
    const bool isAllowed = code == RefreshPlayers || (code == Setup && line.room && line.number == line.room->host);
    if (!line.room || !isAllowed) return;
    std::string content = message["content"].Write();
    // A newer event replaces the former one of its code, and isNew has SaveEvents write it. One
    // that is too long is dropped and the former stays.
    if (content.size() <= Room::longestEvent) line.room->events[code] = {line.player, std::move(content), true};
}

void Relay::Rooms::NameHost(int, Line& line, const Json& message)
{
    if (!line.room) return;
    Room& room = *line.room;
    const int next = Number(message, "number");
    // A member can take the role only for itself. If the host was last heard at 1000, member 3
    // naming 3 is ignored at 1139 and becomes host at 1140.
    const bool isTakenOver = next == line.number && now - room.Host()->lastHeard >= silentHost;
    // The host may name any member; numbers that aren't in the room change nothing.
    if (next == room.host || !room.Find(next) || (line.number != room.host && !isTakenOver)) return;
    room.SetHost(*room.Find(next));
    Json changed = Message("host");
    changed["number"] = next;
    Send(room, changed);
}

// The message is written once for all receivers. An exception of 0 leaves nobody out, provided
// that no line has the number 0.
void Relay::Rooms::Send(const Room& room, const Json& message, int except)
{
    const std::string text = message.Write();
    for (const Room::Member& member : room.members)
        if (member.line != except) host.Send(member.line, text);
}

void Relay::Rooms::Forget(int number)
{
    auto place = lines.find(number);
    if (place == lines.end()) return;
    // Comes before the erasing, since it needs the line to tell the room who went. The connection
    // itself is left to the caller to close.
    TakeOut(place->second);
    if (!place->second.lobby.empty()) lobbies[place->second.lobby].lines.erase(number);
    lines.erase(place);
}

void Relay::Rooms::TellLobbies()
{
    lastNews = now;
    for (auto& [name, lobby] : lobbies) {
        std::string changed, gone;
        // A lobby with listeners gets about 256 KB a round, and the rest waits for the next. One
        // without is emptied completely, because it is erased below: a room left in its queue
        // would keep isNews and could never be told of or dropped.
        while (!lobby.changed.empty() && (lobby.lines.empty() || changed.size() + gone.size() < longestNews)) {
            Room& room = *lobby.changed.front();
            lobby.changed.pop_front();
            room.isNews = false;
            if (room.IsListed())
                Append(changed, room.Listing());
            else if (room.wasListed)
                Append(gone, '"' + room.name + '"');
            // What the lobby knows now. A room that was listed and hidden again between two rounds
            // is never mentioned, as nobody there has heard of it.
            room.wasListed = room.IsListed();
        }
        if (changed.empty() && gone.empty()) continue;
        const std::string text = RoomsMessage(changed, gone);
        for (int line : lobby.lines) host.Send(line, text);
    }
    std::erase_if(lobbies, [](const auto& one) { return one.second.lines.empty(); });
}

void Relay::Rooms::Save(Room& room)
{
    // Nothing is written without a change. Whether nextSave has come is for the caller to check,
    // so Create and Relay::Save write at once.
    if (!std::exchange(room.isChanged, false)) return;
    std::string text = room.Write();
    // 500000 bytes hold back the next save for 5 s, while 20000 would give 0.2 s and are raised to
    // 1 s.
    room.nextSave = now + std::max(secondsBetweenSaves, double(text.size()) / savedASecond);
    host.SaveRoom(room.name, std::move(text));
}

// The last board is all that players get back when the server is killed, so it waits for nothing.
void Relay::Rooms::SaveEvents(Room& room)
{
    for (auto& [code, event] : room.events) {
        if (!std::exchange(event.isNew, false)) continue;
        // Only the size delays the next one, with no minimum: 50000 bytes make it wait 0.5 s.
        room.nextEvents = now + double(event.content.size()) / savedASecond;
        host.SaveEvent(room.name, event.sender, code, event.content);
    }
}

Relay::Relay(RelayHost& host) : _rooms(std::make_unique<Rooms>(host)) {}
// Defined here because Rooms is incomplete in the header, and unique_ptr needs the whole type to
// delete it.
Relay::~Relay() = default;

void Relay::Restore(std::string_view name, std::string_view text)
{
    // A room already there under that name is kept and the saved one ignored.
    if (std::optional<Room> room = Room::Read(name, text))
        _rooms->rooms.try_emplace(room->name, *room);
    else
        Log::Warning(fmt::format("The room {} can't be read", name));
}

void Relay::Opened(int line)
{
    _rooms->lines[line].opened = _rooms->now;
}

void Relay::Received(int number, std::string_view text)
{
    using Step = void (Rooms::*)(int, Line&, const Json&);
    static const std::unordered_map<std::string_view, Step> steps = {
        {"create", &Rooms::Create}, {"join", &Rooms::Join},     {"joinRandom", &Rooms::JoinRandom},
        {"leave", &Rooms::Leave},   {"set", &Rooms::Set},       {"call", &Rooms::Call},
        {"event", &Rooms::Tell},    {"host", &Rooms::NameHost},
    };
    auto place = _rooms->lines.find(number);
    if (place == _rooms->lines.end()) return;
    Line& line = place->second;
    // A message that is too long isn't even parsed; it ends the line just as unreadable text does.
    const std::optional<Json> message = text.size() > longestMessage ? std::nullopt : Json::TryRead(text);
    if (!message || !message->IsObject()) return _rooms->host.Close(number); // no game sends that
    // Every readable object counts as a sign of life, even with an unknown "do"; NameHost measures
    // the host's silence by it.
    if (line.room) line.room->Find(line.number)->lastHeard = _rooms->now;
    const std::string what = Text(*message, "do");
    // Handled apart, as it is the only step allowed before the line has a lobby.
    if (what == "greet") return _rooms->Greet(number, line, *message);
    auto step = steps.find(what);
    if (step == steps.end()) return;
    if (line.lobby.empty()) return _rooms->Refuse(number, *message, NotNow);
    (_rooms.get()->*step->second)(number, line, *message);
}

void Relay::Closed(int line)
{
    _rooms->Forget(line);
}

void Relay::SignedOut(const RelayHost::Player& player)
{
    // Collected first, because Forget erases from the map that is being walked.
    std::vector<int> theirs;
    for (const auto& [number, line] : _rooms->lines)
        if (line.player.userId == player.userId && line.player.deviceId == player.deviceId) theirs.push_back(number);
    for (int number : theirs) _rooms->Forget(number), _rooms->host.Close(number);
}

void Relay::MatchBegins(std::string_view name)
{
    auto place = _rooms->rooms.find(std::string(name));
    if (place == _rooms->rooms.end()) return;
    Room& room = place->second;
    // Starts anew, so accounts that left before the match drop out of IsInRoom. The host's account
    // stays even if it has no line here now.
    room.accounts = {room.hostAccount};
    for (const Room::Member& member : room.members) room.accounts.insert(member.player.userId);
    room.isChanged = true;
}

void Relay::Step(double now)
{
    if (!_rooms->start) _rooms->start = now;
    // All times in rooms and lines count from the first step, so they can be compared only with
    // this clock.
    _rooms->now = now - *_rooms->start;
    // The entry stays until Closed is called for it. That must not happen from within Close, as it
    // would erase the entry this loop stands on.
    for (const auto& [number, line] : _rooms->lines)
        if (line.lobby.empty() && _rooms->now - line.opened > secondsToGreet) _rooms->host.Close(number);
    // Comes before the rooms are looked at, so that one whose last news goes out now can be
    // dropped in the same step.
    if (_rooms->now - _rooms->lastNews >= secondsBetweenNews) _rooms->TellLobbies();
    std::vector<std::string> over;
    for (auto& [name, room] : _rooms->rooms) {
        if (_rooms->now >= room.nextSave) _rooms->Save(room);
        if (_rooms->now >= room.nextEvents) _rooms->SaveEvents(room);
        if (!room.members.empty()) continue;
        // A room that nobody has left since the start, such as a restored one, begins its count
        // here. With an emptyTime of 60, a room empty since 100 is due from 160 on.
        if (!room.emptySince) room.emptySince = _rooms->now;
        // The lobby hears of it first.
        if (_rooms->now - *room.emptySince >= room.emptyTime && !room.isNews) over.push_back(name);
    }
    for (const std::string& name : over) {
        // The last events go out before the room is erased, whatever nextEvents says, since
        // nothing could write them afterwards.
        _rooms->SaveEvents(_rooms->rooms.at(name));
        _rooms->rooms.erase(name);
        _rooms->host.SaveRoom(name, {});
    }
}

void Relay::Save()
{
    for (auto& [name, room] : _rooms->rooms) _rooms->Save(room), _rooms->SaveEvents(room);
}

// Asks the accounts, so a player who lost the line during a match still counts; IsThere asks the
// present members.
bool Relay::IsInRoom(std::string_view name, int64_t userId) const
{
    auto place = _rooms->rooms.find(std::string(name));
    return place != _rooms->rooms.end() && place->second.accounts.contains(userId);
}

bool Relay::IsThere(std::string_view name, int64_t userId) const
{
    auto place = _rooms->rooms.find(std::string(name));
    return place != _rooms->rooms.end() && std::ranges::any_of(place->second.members, [&](const Room::Member& member) {
               return member.player.userId == userId;
           });
}

bool Relay::IsHost(std::string_view name, int64_t userId) const
{
    auto place = _rooms->rooms.find(std::string(name));
    return place != _rooms->rooms.end() && place->second.hostAccount == userId;
}

bool Relay::HasRoom(std::string_view name) const
{
    return _rooms->rooms.contains(std::string(name));
}

// Answers from memory, so an event is found here even before SaveEvents has passed it on.
Json Relay::LastEvent(std::string_view name, int code) const
{
    auto place = _rooms->rooms.find(std::string(name));
    if (place == _rooms->rooms.end()) return {};
    auto event = place->second.events.find(code);
    return event == place->second.events.end() ? Json() : Json::Read(event->second.content);
}
