#pragma once
#include "engine/scene/Resources.h"

// Assets that stay in memory, by type and exact name. Each type has a folder of its own below assets.
class Library {
public:
    // From here on a missing asset of this type is a warning; before, there are none and nobody is told.
    template <class T> static void Open(std::string folder) { Open(typeid(T), std::move(folder)); }
    template <class T> static bool IsOpen() { return IsOpen(typeid(T)); }
    template <class T> static T* Get(std::string_view name) { return dynamic_cast<T*>(Get(typeid(T), name)); }

private:
    friend class Loop;
    static void Open(std::type_index type, std::string folder);
    static bool IsOpen(std::type_index type);
    static Referable* Get(std::type_index type, std::string_view name);
    static void Reset();
};
