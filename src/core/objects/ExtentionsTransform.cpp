#include "core/objects/ExtentionsTransform.h"
#include "core/device/Platform.h"
#include "core/objects/TransformUtil.h"
#include "core/values/StringUtil.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"

namespace {
Object& TopObject(std::string_view name)
{
    for (const auto& top : Object::Tops())
        if (top->Name() == StringUtil::Trim(name)) return *top;
    return Object::New(std::string(name));
}

Object* FindContainer(std::string_view path, bool isUnique)
{
    if (!Platform::isEditor()) return nullptr;
    std::string slashed = StringUtil::Replace(std::string(path), "\\", "/");
    auto parts = StringUtil::SplitAt(slashed, "/");
    std::erase(parts, "");
    if (parts.empty()) return nullptr;
    Object* current = &TopObject(parts.front());
    for (std::size_t i = 1; i < parts.size(); ++i) {
        std::string_view name = StringUtil::Trim(parts[i]);
        if (name.empty()) continue;
        bool isNew = isUnique && i + 1 == parts.size();
        current = isNew ? &Object::New(std::string(name), current) : TransformUtil::GetChild(*current, name, true);
    }
    return current;
}
} // namespace

void ExtentionsTransform::width(Rectangle& rectangle, float value)
{
    rectangle.SetSizeDifference({value, height(rectangle)});
}

void ExtentionsTransform::height(Rectangle& rectangle, float value)
{
    rectangle.SetSizeDifference({width(rectangle), value});
}

void ExtentionsTransform::SetRect(Rectangle& rectangle, float x, float y, float width, float height)
{
    rectangle.SetOffsets({x, -height}, {width, y});
}

void ExtentionsTransform::SetAnchors(Rectangle& rectangle, float minX, float minY, float maxX, float maxY)
{
    rectangle.SetAnchors({minX, minY}, {maxX, maxY});
}

void ExtentionsTransform::SetPivotAndAnchors(Rectangle& rectangle, glm::vec2 point)
{
    rectangle.SetPivot(point);
    rectangle.SetAnchors(point);
}

void ExtentionsTransform::SetColor(Button& button, const glm::vec4& color)
{
    if (Graphic* image = button.TargetGraphic()) image->SetColor(color);
}

Rect ExtentionsTransform::TransformRectTransform(const Rectangle& rectangle)
{
    if (!rectangle.NearestCanvas()) return {};
    Rect pixels = rectangle.Pixels();
    return {{pixels.low.x, pixels.high.y}, {pixels.high.x, pixels.low.y}};
}

void ExtentionsTransform::InverseTransformRectTransform(Rectangle* rectangle, const Rect& pixels)
{
    if (!rectangle) return;
    Object& object = rectangle->Self();
    object.SetLocalRotation({1, 0, 0, 0});
    object.SetLocalScale(glm::vec3(1));
    object.SetLocalPosition(glm::vec3(0));
    Rectangle* above = rectangle->Above();
    if (!above || !rectangle->NearestCanvas()) return;
    glm::vec2 low = above->FromPixel(glm::min(pixels.low, pixels.high));
    glm::vec2 high = above->FromPixel(glm::max(pixels.low, pixels.high));
    SetPivotAndAnchors(*rectangle, glm::vec2(0));
    rectangle->SetSizeDifference(high - low);
    rectangle->SetAnchoredPosition(low - above->Inside().low);
}

float ExtentionsTransform::TransformLength(const Object& object, float length)
{
    return glm::length(glm::vec3(object.ToWorld()[0])) * std::abs(length);
}

float ExtentionsTransform::InverseTransformLength(const Object& object, float length)
{
    return glm::length(glm::vec3(glm::inverse(object.ToWorld())[0])) * std::abs(length);
}

Object* ExtentionsTransform::GetEditorContainer(std::string_view path)
{
    return FindContainer(path, false);
}

Object* ExtentionsTransform::GetUniqueEditorContainer(std::string_view path)
{
    return FindContainer(path, true);
}

Object& ExtentionsTransform::GetContainer(std::string_view path)
{
    Object* container = GetEditorContainer(path);
    return container ? *container : Object::New(std::string(path));
}

Object& ExtentionsTransform::GetUniqueContainer(std::string_view path)
{
    Object* container = GetUniqueEditorContainer(path);
    return container ? *container : Object::New(std::string(path));
}
