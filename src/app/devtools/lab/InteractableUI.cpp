/*
 * Prepares the Interactables below this object for their nearest canvas, and lets one switch
 * choose between layout and dragging.
 */
#include "app/devtools/lab/InteractableUI.h"
#include "engine/canvas/LayoutGroup.h"
#include "ui/widgets/Interactable.h"

using namespace Lab;

void InteractableUI::Created()
{
    for (Interactable* element : Self().GetBelow<Interactable>(Inactive::Include))
        element->Initialize(*Place().NearestCanvas());
}

void InteractableUI::ShowPanel(LabPanel& panel)
{
    panel.AddSwitch("Locked", _isLocked, [this] { OnInteractableToggle(_isLocked); });
}

void InteractableUI::OnInteractableToggle(bool isLocked)
{
    // Inactive ones are included, so that elements shown later agree with the switch, which has
    // already changed _isLocked.
    for (LayoutGroup* group : Self().GetBelow<LayoutGroup>(Inactive::Include)) group->SetEnabled(isLocked);
    for (Interactable* element : Self().GetBelow<Interactable>(Inactive::Include)) element->SetInteractable(!isLocked);
}
