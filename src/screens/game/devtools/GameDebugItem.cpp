#include "screens/game/devtools/GameDebugItem.h"
#include "core/values/IntUtil.h"
#include "core/values/MathUtil.h"
#include "engine/base/NumberText.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "map/MapDisplay.h"
#include "match/board/Territory.h"
#include "ui/elements/UITools.h"

void GameDebugItem::Initialize(Territory& country)
{
    _country = &country;
    _stats = Get<GameDebugStats>("stats");
    Get<Button>("score")->Clicked.Add(*this, [this] { ToggleStats(); });
    Disable();
}

void GameDebugItem::UpdatePosition(const Camera& camera, float scale)
{
    const Canvas* canvas = Place().NearestCanvas();
    if (!canvas) return;
    const glm::vec3 position = MapDisplay::RestPosition(*_country);
    Place().SetAnchoredPosition(UITools::GetWorldPosViaWorldCamToGuiCam(camera, *canvas, position));
    Self().SetLocalScale(glm::vec3(scale));
}

void GameDebugItem::Disable()
{
    Self().SetActive(false);
    _stats->Self().SetActive(false);
}

void GameDebugItem::SetStats(const AIDebuggerStats& stats)
{
    Self().SetActive(true);
    Get<Label>("score/units")->SetText(IntUtil::ToString(_country->Units()));
    Get<Label>("score/value")->SetText(NumberText::Write(MathUtil::RoundToNearest(stats.Score(), 0.01f)));
    _stats->UpdateStats(stats);
}

void GameDebugItem::ToggleStats()
{
    _stats->Self().SetActive(!_stats->Self().IsActive());
    if (_stats->Self().IsActive()) Self().SetIndex(-1);
}
