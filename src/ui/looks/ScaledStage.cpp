/*
 * Scales the linked stage by the smaller of the two ratios, so that it fits whole and keeps its
 * proportions.
 */
#include "ui/looks/ScaledStage.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/elements/UIExtension.h"

void ScaledStage::Enabled()
{
    RectChanged();
}

void ScaledStage::RectChanged()
{
    const glm::vec2 scale = Place().Size() / _stage->Size();
    UIExtension::SetScale(*_stage, std::min(scale.x, scale.y));
}

void ScaledStage::Read(const LayoutNode& settings)
{
    settings.Link("stage", _stage);
}
