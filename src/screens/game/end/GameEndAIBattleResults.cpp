#include "screens/game/end/GameEndAIBattleResults.h"
#include "ai/devtools/AIBattleSeries.h"
#include "engine/canvas/Label.h"

void GameEndAIBattleResults::Init()
{
    BaseModule::Init();
    _descriptionLabel = Get<Label>("Scroller/Description");
}

void GameEndAIBattleResults::OnOpenTray()
{
    BaseModule::OnOpenTray();
    _descriptionLabel->SetText(AIBattleSeries::resultsOutput());
}
