#pragma once
#include "dice/WinChanceInfo.h"
#include "engine/scene/Routine.h"
#include <functional>
#include <memory>

// How likely an attack is to succeed, as the attack tray tells it. What nobody has calculated yet takes a few frames.
class GameWinChance final : public Referable {
public:
    static constexpr int unknown = -1;
    using RoundConfig = Qel::Dice::RoundConfig;
    using BalanceConfig = std::optional<Qel::Dice::BalanceConfig>;

    explicit GameWinChance(std::function<void()> onKnown) : _onKnown(std::move(onKnown)) {}

    // In percent. While it is being calculated it is unknown; onKnown says when to ask again.
    int Percentage(int attackers, int defenders, const RoundConfig& round, const BalanceConfig& balance);
    void Clear() { Keep(nullptr); } // nobody waits for it any more

private:
    using Info = std::shared_ptr<Qel::Dice::WinChanceInfo>;
    void Keep(Info info);
    static Routine Calculate(Ref<GameWinChance> chance, Info info);

    std::function<void()> _onKnown;
    Info _info; // told last, or being calculated
    RoutineHandle _calculation;
};
