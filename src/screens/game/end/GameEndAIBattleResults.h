#pragma once
#include "ui/screens/BaseModule.h"

class Label;

// Tells developers how AI players did against each other, after each match and after the last one.
class GameEndAIBattleResults final : public BaseModule {
public:
    void Init() override;
    void OnOpenTray() override;

private:
    Ref<Label> _descriptionLabel;
};
