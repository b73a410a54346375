#include "ui/elements/UIElementMatrix.h"
#include "core/objects/ExtentionsTransform.h"

UIElementMatrix::UIElementMatrix(Object& target)
    : _target(target), _inactiveContainer(ExtentionsTransform::GetEditorContainer("Runtime/InactiveScreens"))
{
    _placeholder = Object::New("[" + target.Name() + "]", _inactiveContainer.Get());
    _placeholder->Add<Rectangle>().SetInLayout(false);
    Swap(target, *_placeholder);
}

void UIElementMatrix::SetActive(bool active)
{
    if (active == _isActive) return;
    _isActive = active;
    if (active)
        Swap(*_placeholder, *_target);
    else
        Swap(*_target, *_placeholder);
}

void UIElementMatrix::Swap(Object& parked, Object& shown)
{
    int index = parked.Index();
    shown.SetActive(true);
    shown.SetParent(parked.Parent());
    shown.SetLocalRotation(parked.LocalRotation());
    shown.SetLocalScale(parked.LocalScale());
    if (Rectangle* from = parked.OwnRectangle(), *to = shown.OwnRectangle(); from && to) {
        to->SetAnchors(from->LowerAnchor(), from->UpperAnchor());
        to->SetPivot(from->Pivot());
        to->SetOffsets(from->LowerOffset(), from->UpperOffset());
    } else {
        shown.SetLocalPosition(parked.LocalPosition());
    }
    parked.SetParent(_inactiveContainer.Get());
    parked.SetActive(false);
    shown.SetIndex(index);
}
