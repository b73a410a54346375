#include "core/objects/TransformUtil.h"
#include "core/values/StringUtil.h"
#include "engine/canvas/Canvas.h"

glm::vec3 TransformUtil::GetGlobalScale(const Object* object)
{
    glm::vec3 scale(1);
    for (; object; object = object->Parent()) scale *= object->LocalScale();
    return scale;
}

glm::vec3 TransformUtil::GetGlobalUIScale(const Object* object, float minAbsThreshold)
{
    glm::vec3 scale(1);
    for (; object && !object->Get<Canvas>(); object = object->Parent()) {
        glm::vec3 own = object->LocalScale();
        if (minAbsThreshold == 0 || glm::all(glm::greaterThan(glm::abs(own), glm::vec3(minAbsThreshold)))) scale *= own;
    }
    return scale;
}

void TransformUtil::SetOffsetMinX(Rectangle& rectangle, float x)
{
    rectangle.SetLowerOffset({x, rectangle.LowerOffset().y});
}

std::string TransformUtil::GetPath(const Object& object, const Object* root)
{
    std::string path = object.Name();
    for (const Object* above = object.Parent(); above && above != root; above = above->Parent())
        path = above->Name() + "/" + path;
    return path;
}

Object* TransformUtil::GetChild(Object& object, std::string_view path, bool createIfMissing)
{
    Object* current = &object;
    for (std::string_view name : StringUtil::SplitAt(path, "/")) {
        if (name.empty()) continue;
        Object* child = nullptr;
        for (int i = 0; i < current->ChildCount() && !child; ++i)
            if (current->Child(i).Name() == name) child = &current->Child(i);
        if (!child && createIfMissing) child = &Object::New(std::string(name), current);
        if (!child) return nullptr;
        current = child;
    }
    return current;
}

void TransformUtil::Reset(Object* object)
{
    if (!object) return;
    object->SetPosition(glm::vec3(0));
    object->SetRotation(glm::quat(1, 0, 0, 0));
    object->SetLocalScale(glm::vec3(1));
}
