#pragma once
#include "engine/base/Log.h"
#include <map>
#include <string>

// What a player did and what broke meanwhile, one after the other in the log. What the game itself logs as an error
// counts, too.
class Findings {
public:
    explicit Findings(std::string player); // how to let the same one play again
    ~Findings();

    void Note(const std::string& press);
    // The same kind is told a few times only; the details can differ.
    void Tell(const std::string& kind, const std::string& details = {});
    int Count() const { return _count; }

private:
    void Write(const std::string& line) const;
    static std::string Place(); // where the game stands

    std::string _player;
    std::map<std::string, int> _told;
    int _count = 0;
    Log::Sink _formerSink;
};
