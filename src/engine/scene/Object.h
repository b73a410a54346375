#pragma once
#include "engine/scene/Component.h"
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Rectangle;

enum class Keep { Local, World }; // which place stays when the parent changes
enum class Inactive { Skip, Include };

// The number of a named layer ("Default" is 0, "UI", "UI3D"…); cameras and picking choose by layer.
int LayerNumber(std::string_view name);

// A thing in the world or on a canvas: a place in the tree, a position and its components.
class Object final : public Referable {
public:
    // Without a parent it stands at the top of the scene.
    static Object& New(std::string name, Object* parent = nullptr);
    static Object* FindAnywhere(std::string_view path); // begins with a top object's name
    static const std::vector<std::unique_ptr<Object>>& Tops();

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    std::string Path() const;

    Object* Parent() const { return _parent; }
    int ChildCount() const { return int(_children.size()); }
    Object& Child(int place) const { return *_children.at(place); }
    Object* Find(std::string_view path) const; // "Safe Area/list/row0"; inactive ones too
    void SetParent(Object* parent, Keep keep = Keep::Local);
    int Index() const;        // its place among its siblings
    void SetIndex(int place); // -1 is last

    void SetActive(bool active);
    bool IsActive() const { return _isActive; }                         // its own flag
    bool IsActiveInTree() const { return _isActiveInTree && !_isGone; } // and all parents'
    void KeepAcrossLoads() { _isKept = true; }
    bool IsKept() const { return _isKept; }

    template <class T> T& Add() { return static_cast<T&>(Add(ComponentKind::Of<T>(), new T())); }
    Component& Add(const ComponentKind& kind) { return Add(kind, kind.make()); }
    void Remove(Component& component);
    template <class T> T* Get() const;                                                     // also by base class
    template <class T> T* GetAbove() const;                                                // itself, then its parents
    template <class T> std::vector<T*> GetBelow(Inactive inactive = Inactive::Skip) const; // depth first, itself first
    template <class T> void GetBelow(std::vector<T*>& into, Inactive inactive = Inactive::Skip) const;
    const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }
    Rectangle* OwnRectangle() const { return _rectangle; } // its place on a canvas, or none

    // A copy of the whole subtree, as last child of the parent.
    Object& Clone(Object* parent) const;
    // Leaves the tree at once, with everything below; the memory goes at the end of the frame.
    void Destroy();
    void DestroyChildren();

    int LayerIndex() const { return _layer; }
    void SetLayer(int layer) { _layer = layer; }
    void SetLayerBelow(int layer); // and of the whole subtree, inactive ones included

    const glm::vec3& LocalPosition() const;
    const glm::quat& LocalRotation() const { return _rotation; }
    const glm::vec3& LocalScale() const { return _scale; }
    void SetLocalPosition(const glm::vec3& position);
    void SetLocalRotation(const glm::quat& rotation);
    void SetLocalScale(const glm::vec3& scale);
    glm::vec3 LocalEuler() const; // degrees; turned around z, then x, then y
    void SetLocalEuler(const glm::vec3& degrees);

    const glm::mat4& ToWorld() const;
    glm::vec3 Position() const { return glm::vec3(ToWorld()[3]); }
    glm::quat Rotation() const;
    glm::vec3 Scale() const; // of the whole chain, without skew
    void SetPosition(const glm::vec3& position);
    void SetRotation(const glm::quat& rotation);
    unsigned PlaceVersion() const; // changes whenever ToWorld may have changed

    Object(const Object&) = delete;
    ~Object();

private:
    friend class World;
    friend class Component;
    friend class Rectangle;
    explicit Object(std::string name) : _name(std::move(name)) {}
    Component& Add(const ComponentKind& kind, Component* component);
    std::vector<std::unique_ptr<Object>>& Siblings() const;
    std::unique_ptr<Object> Detach();
    void Attach(std::unique_ptr<Object> child, Object* parent);
    std::unique_ptr<Object> Copy(class CloneScope& scope) const;
    void ShowInTree(bool active);
    void MarkGone();
    void Moved();
    void SettlePlace() const;

    std::string _name;
    Object* _parent = nullptr;
    std::vector<std::unique_ptr<Object>> _children;
    std::vector<std::unique_ptr<Component>> _components;
    Rectangle* _rectangle = nullptr;
    glm::vec3 _position{0}, _scale{1};
    glm::quat _rotation{1, 0, 0, 0};
    mutable glm::mat4 _toWorld{1};
    mutable bool _isPlaceKnown = false;
    unsigned _placeVersion = 0;
    int _layer = 0;
    bool _isActive = true, _isActiveInTree = false, _isGone = false, _isKept = false;
};

template <class T> T* Object::Get() const
{
    for (const auto& component : _components)
        if (T* found = dynamic_cast<T*>(component.get())) return found;
    return nullptr;
}

template <class T> T* Object::GetAbove() const
{
    for (const Object* object = this; object; object = object->_parent)
        if (T* found = object->Get<T>()) return found;
    return nullptr;
}

template <class T> void Object::GetBelow(std::vector<T*>& into, Inactive inactive) const
{
    if (inactive == Inactive::Skip && !_isActiveInTree) return;
    for (const auto& component : _components)
        if (T* found = dynamic_cast<T*>(component.get())) into.push_back(found);
    for (const auto& child : _children) child->GetBelow(into, inactive);
}

template <class T> std::vector<T*> Object::GetBelow(Inactive inactive) const
{
    std::vector<T*> found;
    GetBelow(found, inactive);
    return found;
}
