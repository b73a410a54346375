#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "engine/scene/Routine.h"
#include "screens/game/GameModule.h"
#include "screens/game/battle/GameAttack.h"
#include "screens/game/battle/GameDiceLabel.h"
#include "screens/game/battle/GameDiceShard.h"
#include <array>
#include <vector>

class DDice;
class DieAsset;
class Image3D;

// Shows a single throw: the dice of both sides fall, lie still and are compared pair by pair. The lost one of each pair
// goes dark and bursts, and with it a unit on the land. Then the attack tray finishes the attack.
class GameAttackDice final : public GameModule {
public:
    static constexpr int DicePerSideCount = 4;

    void ShowDice(GameAttack& attack);
    void ForceClose(); // at once to the end
    void UnloadDice();
    const GameBattleDiceInfo* BattleInfo() const;
    bool IsOpen() const;
    bool IsInSequence() const { return bool(_sequence); }

    void Init() override;
    void Exit() override;
    void Show() override;
    void Hide() override;

private:
    struct Side {
        bool isLeft = false;
        const DDice* skin = nullptr;
        std::vector<int> rolls; // faces from 0, highest first
        int losses = 0;
        Ref<Territory> country;
        Ref<Player> player;
        ZorvAddressableHandle<DieAsset> handle;
        std::vector<Ref<DieAsset>> dice;
        std::array<Ref<Object>, DicePerSideCount> containers;
        std::array<Ref<GameDiceShard>, DicePerSideCount> shards;
        std::array<Ref<GameDiceLabel>, DicePerSideCount> labels;
    };

    Routine PlaySequence();
    Routine WaitForDice();
    void FitView();
    void SetUpSide(Side& side, const GameBattleDiceInfo& battle);
    void Load(Side& side, const DDice& skin);
    void OnDieLoaded(Side& side, const DDice& skin, DieAsset& loaded);
    void Roll(Side& side);
    bool DoesLeftWin(int pair) const;
    void MarkPairs();  // winners glow, losers go dark
    void ThrowPairs(); // at each other
    void ThrowDice(Side& side, int index, bool explodes, double delay);
    void CreateExplosion(const Side& side, bool isLast, double delay);
    void ShowReactions();
    void SetupAttackDiceEnd();
    void HideShards();
    void ResetLabels();
    int PairCount() const;

    Ref<Image3D> _image3D;
    Ref<GameAttack> _attack;
    std::array<Side, 2> _sides; // left, right
    RoutineHandle _sequence;
};
