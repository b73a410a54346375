/*
 * Holds waiting calls in order of arrival and sorts the urgent ones forward only when Next takes
 * one. _last remembers the newest accepted call even after it has left, so its repeat is dropped
 * until ForgetLast or Clear.
 */
#include "screens/game/announcements/GameAnnouncementQueue.h"
#include <algorithm>

using eType = GameAnnouncementCall::eType;

void GameAnnouncementQueue::Add(GameAnnouncementCall call)
{
    const auto isOlder = [](const GameAnnouncementCall& other) { return other.type == eType::unitsReceived; };
    // If a waiting call was erased, _last may describe it, and the new one would be refused as its
    // repeat.
    if (call.type == eType::unitsReceived && std::erase_if(_calls, isOlder)) _last.reset();
    if (_last && _last->type == call.type && _last->player == call.player.Get()) return;
    _last = {call.type, call.player.Get()};
    _calls.push_back(std::move(call));
}

std::optional<GameAnnouncementCall> GameAnnouncementQueue::Next()
{
    if (isFrozen || _calls.empty()) return {};
    Reorder();
    GameAnnouncementCall call = std::move(_calls.front());
    _calls.pop_front();
    return call;
}

// Who seized cards is told after everyone has heard whose they were.
void GameAnnouncementQueue::Reorder()
{
    // Each move goes before the previous one, so the last named wins: getReady, then capital, then
    // zombieOutbreak.
    for (eType type : {eType::zombieOutbreak, eType::capital, eType::getReady}) MoveToFront(type);
    if (_calls.size() < 2 || _calls[1].type != eType::defeated) return;
    if (_calls[0].type == eType::cardsSeized || _calls[0].type == eType::cardsSeizedLimit)
        std::swap(_calls[0], _calls[1]);
}

void GameAnnouncementQueue::MoveToFront(eType type)
{
    auto found = std::ranges::find(_calls, type, &GameAnnouncementCall::type);
    if (found != _calls.end()) std::rotate(_calls.begin(), found, found + 1);
}

void GameAnnouncementQueue::Clear()
{
    _calls.clear();
    _last.reset();
}

bool GameAnnouncementQueue::Has(eType type) const
{
    return std::ranges::find(_calls, type, &GameAnnouncementCall::type) != _calls.end();
}
