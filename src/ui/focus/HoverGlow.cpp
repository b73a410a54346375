#include "ui/focus/HoverGlow.h"
#include "core/values/ToolsColor.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/Shape.h"
#include "ui/elements/TextLabelExtentions.h"
#include "ui/focus/HoverSelectable.h"
#include "ui/screens/UIManager.h"

namespace {
constexpr float grown = 4; // pixels on each side

// Texts glow by their outline, and masks would cut the light.
bool CanGlow(const Graphic& graphic)
{
    const Object& object = graphic.Self();
    if (dynamic_cast<const Label*>(&graphic) || object.Get<Mask>() || (object.Parent() && object.Parent()->Get<Mask>()))
        return false;
    auto* shape = dynamic_cast<const Shape*>(&graphic);
    if (!shape && !dynamic_cast<const Image*>(&graphic)) return false;
    if (shape && shape->Style().fill[0].color.a == 0) return false; // only there for the pointer
    return graphic.Color().a > 0 && object.LocalScale() != glm::vec3(0);
}

Graphic& AddCopy(Object& object, const Graphic& source)
{
    if (auto* shape = dynamic_cast<const Shape*>(&source)) {
        Shape& copy = object.Add<Shape>();
        ShapeStyle style;
        style.corner = shape->CornerRadius() + grown;
        style.isRound = shape->Style().isRound;
        style.fill[0].color = {1, 1, 1, 0.5f};
        style.shadow = {1, 0.97f, 0.85f, 1};
        style.shadowSoftness = 26;
        copy.SetStyle(style);
        return copy;
    }
    Image& copy = object.Add<Image>();
    const auto& image = dynamic_cast<const Image&>(source);
    copy.SetSprite(image.GetSprite());
    copy.SetCorner(image.Corner());
    copy.SetKeepsAspect(image.KeepsAspect());
    return copy;
}
} // namespace

void HoverGlow::Set(Graphic* item, Graphic* extraItem)
{
    if (!_isEntered) return; // a screen that leaves may focus once more, and nobody would take that light away
    _normal.target = item;
    _extra.target = extraItem;
    Format(false);
    Format(true);
}

void HoverGlow::Update(bool isClearCache)
{
    if (isClearCache) _normal.built = _extra.built = nullptr;
    Format(false);
    Format(true);
}

void HoverGlow::Format(bool isExtraGlow)
{
    Slot& slot = isExtraGlow ? _extra : _normal;
    if (!UIManager::current) return;
    if (!slot.target) {
        if (slot.container) slot.container->SetActive(false);
        if (!isExtraGlow) StyleText(nullptr);
        return;
    }
    if (!slot.target->Self().IsActive()) {
        if (slot.container) slot.container->SetActive(false);
        return;
    }
    if (slot.built != slot.target || !slot.container) {
        Build(slot);
        if (!isExtraGlow) StyleText(dynamic_cast<Label*>(slot.target.Get()));
    }
    Place(slot);
}

void HoverGlow::Build(Slot& slot)
{
    slot.built = slot.target;
    Object* parent = slot.target->Self().Parent();
    if (!slot.container) {
        slot.container = Object::New(slot.name, parent);
        slot.container->Add<Rectangle>().SetInLayout(false);
    }
    slot.container->DestroyChildren();
    slot.sources.clear();
    slot.copies.clear();
    for (Graphic* source : slot.target->Self().GetBelow<Graphic>()) {
        if (!CanGlow(*source)) continue;
        Object& child = Object::New("glow of " + source->Self().Name(), &*slot.container);
        Graphic& copy = AddCopy(child, *source);
        copy.SetTakesPointer(false);
        slot.sources.emplace_back(*source);
        slot.copies.emplace_back(copy);
    }
}

// Just behind the control, wherever it moves.
void HoverGlow::Place(Slot& slot)
{
    Object& target = slot.target->Self();
    Object& container = *slot.container;
    if (container.Parent() != target.Parent()) container.SetParent(target.Parent());
    int index = target.Index() - (container.Index() < target.Index());
    if (container.Index() != index) container.SetIndex(index);
    container.SetActive(true);
    float alpha = (HoverSelectable::GetSin(1, 5) + 1) * 0.5f * 0.8f;
    for (std::size_t i = 0; i < slot.copies.size(); ++i) {
        if (!slot.copies[i]) continue;
        Rectangle& place = slot.copies[i]->Place();
        bool isSeen = slot.sources[i] && slot.sources[i]->IsEnabledInTree();
        place.Self().SetActive(isSeen);
        if (!isSeen) continue;
        const Rectangle& source = slot.sources[i]->Place();
        place.SetPivot({0.5f, 0.5f});
        place.SetSize(source.Size() + 2 * grown);
        place.Self().SetRotation(source.Self().Rotation());
        place.Self().SetPosition(glm::vec3(source.CenterPixel(), 0));
        place.Self().SetLocalScale(source.Self().Scale() / container.Scale());
        slot.copies[i]->SetColor({1, 1, 1, alpha * slot.sources[i]->Alpha()});
    }
}

// The label in focus, or none: the former one gets its look back.
void HoverGlow::StyleText(Label* label)
{
    if (_styledText == label) return;
    if (_styledText) {
        _styledText->SetColor(_textColor);
        TextLabelExtentions::SetFontOutlineEnabled(*_styledText, false);
    }
    _styledText = label;
    if (!label) return;
    _textColor = label->Color();
    label->SetColor(glm::vec4(1));
    TextLabelExtentions::SetFontOutlineEnabled(*label, true);
    TextLabelExtentions::SetFontOutline(*label, 0.5f, ToolsColor::HexToColor_24bit("4e79b5ff"));
}

void HoverGlow::Clear()
{
    for (Slot* slot : {&_normal, &_extra}) {
        slot->target = slot->built = nullptr;
        slot->sources.clear();
        slot->copies.clear();
        if (slot->container) slot->container->DestroyChildren();
    }
    StyleText(nullptr);
}

void HoverGlow::ShowContainers(bool visible)
{
    for (Slot* slot : {&_normal, &_extra})
        if (slot->container) slot->container->SetActive(visible);
}

void HoverGlow::Enter()
{
    _isEntered = true;
    Clear();
    ShowContainers(true);
}

void HoverGlow::Exit()
{
    _isEntered = false;
    Clear();
    ShowContainers(false);
}
