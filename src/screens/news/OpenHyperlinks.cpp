/*
 * Finds the link under the clicked pixel and opens its id, or its text if the id is empty; a click
 * elsewhere on the text raises OnNonLinkClicked instead.
 */
#include "screens/news/OpenHyperlinks.h"
#include "engine/canvas/Label.h"
#include "ui/widgets/WebLink.h"

void OpenHyperlinks::Created()
{
    textComponent = Self().Get<Label>();
}

void OpenHyperlinks::OnClick(const PointerEvent& event)
{
    const auto link = textComponent->LinkAt(event.pixel);
    if (!link) return OnNonLinkClicked.Raise();
    WebLink::OpenUrl(link->id.empty() ? link->text : link->id);
}
