#include "ui/elements/UIExtension.h"

void UIExtension::SetParentVisible(const Component& element, bool visible)
{
    element.Self().Parent()->SetActive(visible);
}

void UIExtension::SetParent(const Component& element, Rectangle& parent)
{
    if (element.Self().Parent() == &parent.Self())
        element.Self().SetIndex(-1);
    else
        element.Self().SetParent(&parent.Self());
}

glm::vec2 UIExtension::GetRelativeAnchoredPosition(const Rectangle& rect, const Rectangle& toPos)
{
    return toPos.AnchoredPosition() + toPos.FromPixel(glm::vec2(rect.Self().Position()));
}

void UIExtension::SetScale(const Component& element, glm::vec2 scale)
{
    element.Self().SetLocalScale({scale, element.Self().LocalScale().z});
}

void UIExtension::SetAlpha(const Rectangle& element, float alpha)
{
    for (Graphic* graphic = element.FirstGraphic(); graphic; graphic = graphic->Next())
        graphic->SetTint({glm::vec3(graphic->Tint()), alpha});
}
