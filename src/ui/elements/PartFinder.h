#pragma once
#include "engine/canvas/CanvasComponent.h"
#include "engine/canvas/Rectangle.h"
#include "engine/scene/Object.h"
#include <string>
#include <string_view>

// An element that finds the parts of its layout by path, once, when it is set up.
class PartFinder : public CanvasComponent {
public:
    // The child at the path below this element, or below the given object; a missing one fails with the layout's file.
    Object* Get(std::string_view path) const { return Get(Self(), path); }
    static Object* Get(const Object& base, std::string_view path);

    // The component there. Only a "btnClose" may be missing: not every tray has one.
    template <class T> T* Get(std::string_view path) const { return Get<T>(Self(), path); }
    template <class T> static T* Get(const Object& base, std::string_view path)
    {
        Object* found = FindFor(base, path);
        if (!found) return nullptr;
        T* part = found->Get<T>();
        if (!part) FailFor(*found, path, typeid(T));
        return part;
    }
    template <class T> bool Has(std::string_view path) const { return Has<T>(Self(), path); }
    template <class T> static bool Has(const Object& base, std::string_view path)
    {
        Object* found = base.Find(path);
        return found && found->Get<T>();
    }

private:
    static Object* FindFor(const Object& base, std::string_view path);
    [[noreturn]] static void FailFor(const Object& found, std::string_view path, const std::type_info& type);
    [[noreturn]] static void Fail(const Object& at, const std::string& why);
};
