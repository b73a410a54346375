/*
 * Lets a TV remote drive the map viewer: the focus look sits on the viewer's current card, up and
 * down are passed on to the viewer, and a submit presses that card. Without a viewer, moves fall
 * back to plain focus travel and submits do nothing.
 */
#include "screens/setup/HoverMapSelect.h"
#include "core/device/Platform.h"
#include "engine/canvas/Shape.h"
#include "screens/setup/MapViewerBaseModule.h"
#include "ui/elements/SubmitGate.h"
#include "ui/focus/HoverManager.h"

void HoverMapSelect::Created()
{
    Selectable::Created();
    SetMarksSelection(false);
    if (!hover) hover = std::make_unique<HoverSelectable>(*this);
}

void HoverMapSelect::Started()
{
    if (!Platform::isTvOS()) SetEnabled(false);
}

void HoverMapSelect::SetMapViewer(MapViewerBaseModule& viewer)
{
    mapViewer = viewer;
    // Created makes one as well, so whichever of the two runs first creates the hover and the
    // other keeps it.
    if (!hover) hover = std::make_unique<HoverSelectable>(*this);
    hover->isRotateEffect = false;
}

void HoverMapSelect::GetGraphicForSelection()
{
    if (!mapViewer || !mapViewer->GetCurrent()) return;
    hover->selectedGraphic = mapViewer->GetCurrent()->ImageFlipContainerHack();
    hover->scaleHover = 1;
    hover->scalePulse = 0.75f;
    if (HoverManager* manager = hover->hoverManager()) {
        manager->Glow().Clear();
        manager->Glow().Set(hover->selectedGraphic.Get(), nullptr);
    }
    hover->SetFocus(true, false); // the card may still turn
}

void HoverMapSelect::OnSelect(const SelectEvent& event)
{
    Selectable::OnSelect(event);
    if (Platform::isTvOS()) GetGraphicForSelection();
}

void HoverMapSelect::OnDeselect()
{
    Selectable::OnDeselect();
    if (Platform::isTvOS()) hover->SetFocus(false);
}

void HoverMapSelect::OnMove(Direction direction)
{
    // Up and down don't reach the base, so the focus stays here whatever the viewer does with
    // them. The look is fetched after the move, as another card may be current by then.
    if (!mapViewer || (direction != Direction::Up && direction != Direction::Down))
        return Selectable::OnMove(direction);
    direction == Direction::Up ? mapViewer->OnUp() : mapViewer->OnDown();
    if (Platform::isTvOS()) GetGraphicForSelection();
}

void HoverMapSelect::OnSubmit()
{
    if (SubmitGate::IsOpenTo(Self()) && mapViewer && mapViewer->GetCurrent()) mapViewer->GetCurrent()->MapPressed();
}
