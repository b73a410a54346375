/*
 * Joins game lines to the server's Relay inside one process, on a clock that only Run moves.
 * Openings, messages and closings in both directions are queued by After and happen once Run
 * reaches their time. Run also ends lines that were silent too long, then steps the relay and the
 * game's Loop, so a test sees nothing happen between its calls to Run.
 */
#pragma once
#include "engine/scene/Loop.h"
#include "network/RelayLine.h"
#include "server/Relay.h"
#include <map>
#include <set>

// The server's own relay without a network, for games in one program. Its lines have a delay and can be lost.
class MemoryRelay : private RelayHost {
public:
    static constexpr double longestSilence = 10; // a line that is lost so long has ended

    // How a device connects. The session of account 7 on the device "tablet" is "7 tablet".
    RelayLine::Opener OpenerFor(std::string device)
    {
        return [this, device](RelayLine::Listener& listener) {
            // The wire is shared by the map, the Line and the queued calls, so it lives until the
            // last of them lets go.
            auto wire = std::make_shared<Wire>(Wire{++_lastLine, device, &listener});
            _wires[wire->number] = wire;
            After(delay, [this, wire] {
                // An opening that falls into a loss is dropped, not postponed: the line stays
                // unopened until its silence ends it.
                if (_lost.contains(wire->device)) return;
                _relay.Opened(wire->number);
                wire->isOpen = true;
                if (wire->listener) wire->listener->Opened();
            });
            return std::make_unique<Line>(*this, wire);
        };
    }
    void Lose(const std::string& device) { _lost.insert(device); } // nothing comes through, and nobody is told
    void Restore(const std::string& device) { _lost.erase(device); }

    void Run(double seconds)
    {
        constexpr double tick = 0.05;
        // Half a tick of margin absorbs rounding: Run(1) makes 20 steps of 0.05, not 21.
        for (const double end = _now + seconds; _now < end - tick / 2;) {
            _now += tick;
            while (!_coming.empty() && _coming.begin()->first <= _now) {
                auto call = std::move(_coming.begin()->second);
                // Leaves the queue before it runs, as it may queue more. With a delay of 0, what
                // it adds still runs in this tick.
                _coming.erase(_coming.begin());
                call();
            }
            // Walks a copy, because End erases from _wires; the copy also keeps the wire alive
            // during the call.
            for (const auto& [number, wire] : std::map(_wires)) {
                // The time stands still for a lost device, so its line ends once more than
                // longestSilence has passed.
                if (!_lost.contains(wire->device)) wire->lastHeard = _now;
                if (_now - wire->lastHeard > longestSilence) End(*wire);
            }
            _relay.Step(_now);
            Loop::Step(tick);
        }
    }

    // Counts for each way, so a question and its reply take two of these. A change affects only
    // what is queued afterwards.
    double delay = 0.05;
    std::set<int> savedEvents; // their codes

private:
    struct Wire {
        int number;
        std::string device;
        RelayLine::Listener* listener;
        bool isOpen = false;
        double lastHeard = 0;
    };
    class Line final : public RelayLine {
    public:
        Line(MemoryRelay& relay, std::shared_ptr<Wire> wire) : _relay(relay), _wire(std::move(wire)) {}
        ~Line() override
        {
            // Nothing reaches the listener from here on, while the relay learns of the end only
            // after the delay.
            _wire->listener = nullptr;
            _relay.After(_relay.delay, [relay = &_relay, wire = _wire] { relay->End(*wire); });
        }
        void Send(std::string text) override
        {
            _relay.After(_relay.delay, [relay = &_relay, wire = _wire, text = std::move(text)] {
                // The loss is checked on arrival: a text under way is gone if the device is lost
                // by then, and comes through if it has been restored.
                if (!relay->_lost.contains(wire->device)) relay->_relay.Received(wire->number, text);
            });
        }

    private:
        MemoryRelay& _relay;
        const std::shared_ptr<Wire> _wire;
    };

    // Calls for the same time keep the order in which they were added, so messages sent in one
    // moment don't overtake each other.
    void After(double seconds, std::function<void()> call) { _coming.emplace(_now + seconds, std::move(call)); }
    void End(Wire& wire)
    {
        // Both sides may end the same wire; only the first call finds it in the map, so Closed and
        // Ended come at most once.
        if (_wires.erase(wire.number) == 0) return;
        if (wire.isOpen) _relay.Closed(wire.number);
        // Cleared before the call, so a listener that reacts by dropping its line hears nothing
        // more.
        if (auto* listener = std::exchange(wire.listener, nullptr)) listener->Ended("The line is dead");
    }

    void FindPlayer(std::string session, std::function<void(std::optional<Player>)> then) override
    {
        // Without a space there is no player. The part before it has to be a number, or stoll
        // throws.
        const std::size_t space = session.find(' ');
        then(space == session.npos ? std::nullopt
                                   : std::optional(Player{std::stoll(session), session.substr(space + 1)}));
    }
    void Send(int line, std::string message) override
    {
        auto place = _wires.find(line);
        if (place == _wires.end()) return;
        After(delay, [this, wire = place->second, message = std::move(message)] {
            if (wire->listener && !_lost.contains(wire->device)) wire->listener->Received(message);
        });
    }
    void Close(int line) override
    {
        // Queued like the messages, so with an unchanged delay those sent before the closing still
        // arrive first.
        if (auto place = _wires.find(line); place != _wires.end())
            After(delay, [this, wire = place->second] { End(*wire); });
    }
    void SaveRoom(std::string_view, std::string) override {}
    void SaveEvent(std::string_view, const Player&, int code, std::string) override { savedEvents.insert(code); }

    Relay _relay{*this};
    double _now = 0;
    int _lastLine = 0;
    std::map<int, std::shared_ptr<Wire>> _wires;
    std::multimap<double, std::function<void()>> _coming;
    std::set<std::string> _lost;
};
