/*
 * Keeps the tree of objects: each owns its components and children, and the World owns the tops.
 * New, Clone and SetParent all put an object in place through Attach, which links it first and
 * then lets activity spread down by ShowInTree. SetParent and Destroy take it out through Detach,
 * and a destroyed object passes to the World instead of being freed at once. Places are worked out
 * lazily: setters store local values and call Moved, which marks matrices as stale, and ToWorld
 * computes them when asked, after any pending canvas layout.
 */
#include "engine/scene/Object.h"
#include "engine/base/CloneScope.h"
#include "engine/base/Log.h"
#include "engine/base/ObjectPath.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"
#include "engine/scene/World.h"
#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

// The assignment is what counts; the bool only makes it run while statics are initialised. Through
// objectPath, code in the base can name an object without knowing its class.
[[maybe_unused]] static const bool isNamedInLog = (objectPath = [](const Object& object) { return object.Path(); });

int LayerNumber(std::string_view name)
{
    static std::vector<std::string> names{"Default", "UI", "UIC", "UI3D", "Map"};
    auto found = std::find(names.begin(), names.end(), name);
    if (found != names.end()) return int(found - names.begin());
    // A new name takes the next number, 5 for the first after the five built in, and keeps it as
    // long as the program runs.
    names.emplace_back(name);
    if (names.size() > 32) throw std::length_error("more than 32 layers");
    return int(names.size()) - 1;
}

Object& Object::New(std::string name, Object* parent)
{
    std::unique_ptr<Object> made(new Object(std::move(name)));
    Object& object = *made;
    object.Attach(std::move(made), parent);
    return object;
}

Object::~Object() = default;

const std::vector<std::unique_ptr<Object>>& Object::Tops()
{
    return World::Now().tops;
}

Object* Object::FindAnywhere(std::string_view path)
{
    std::size_t slash = path.find('/');
    std::string_view first = path.substr(0, slash);
    for (const auto& top : Tops()) {
        if (top->_name != first) continue;
        if (slash == path.npos) return top.get();
        // Names needn't be unique. If the first top called "A" has no "B", the search for "A/B"
        // goes on with the next "A".
        if (Object* found = top->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

std::string Object::Path() const
{
    return _parent ? _parent->Path() + "/" + _name : _name;
}

Object* Object::Find(std::string_view path) const
{
    std::size_t slash = path.find('/');
    std::string_view first = path.substr(0, slash);
    for (const auto& child : _children) {
        if (child->_name != first) continue;
        if (slash == path.npos) return child.get();
        if (Object* found = child->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

std::vector<std::unique_ptr<Object>>& Object::Siblings() const
{
    // Goes by _parent alone, so _parent and the list that really holds the object must change
    // together.
    return _parent ? _parent->_children : World::Now().tops;
}

std::unique_ptr<Object> Object::Detach()
{
    auto& siblings = Siblings();
    auto place = siblings.begin() + Index();
    std::unique_ptr<Object> self = std::move(*place);
    siblings.erase(place);
    // Told while _parent still names the old parent.
    Rectangle::TreeChanged(*this);
    _parent = nullptr;
    return self;
}

// The child is in its new place before anybody hears of it.
void Object::Attach(std::unique_ptr<Object> child, Object* parent)
{
    // Checked before anything is linked, so a parent that is gone never gets a new child.
    if (parent && parent->_isGone) throw NoneError();
    // Must come before the next line, as Siblings picks the list by it.
    _parent = parent;
    Siblings().push_back(std::move(child));
    Moved();
    Rectangle::TreeChanged(*this);
    // Does nothing when the activity stays the same, so an object moved from one active parent to
    // another isn't switched off and on.
    ShowInTree(_isActive && (!parent || parent->_isActiveInTree));
}

void Object::SetParent(Object* parent, Keep keep)
{
    if (_isGone || parent == _parent) return;
    // Starts with the new parent itself, so an object is refused as its own parent too. A loop in
    // the tree would make every walk upwards endless.
    for (Object* above = parent; above; above = above->_parent)
        if (above == this) throw std::logic_error("an object can't stand below itself: " + Path());
    // Taken before the move and by value, since ToWorld returns a reference to a matrix that is
    // computed anew later.
    glm::mat4 place = ToWorld();
    glm::quat rotation = Rotation();
    Attach(Detach(), parent);
    if (keep == Keep::World) {
        SetPosition(glm::vec3(place[3]));
        SetRotation(rotation);
        glm::vec3 size(glm::length(glm::vec3(place[0])), glm::length(glm::vec3(place[1])),
                       glm::length(glm::vec3(place[2])));
        // The lengths of the matrix's columns are the size in the world. A size of 2 below a
        // parent of scale 4 becomes a local scale of 0.5.
        glm::vec3 above = parent ? parent->Scale() : glm::vec3(1);
        SetLocalScale(size / above);
    }
}

int Object::Index() const
{
    auto& siblings = Siblings();
    auto place = std::find_if(siblings.begin(), siblings.end(), [this](auto& one) { return one.get() == this; });
    return int(place - siblings.begin());
}

void Object::SetIndex(int place)
{
    // A destroyed object is no longer in the list that Siblings gives, so it has no index to start
    // from.
    if (_isGone) return;
    auto& siblings = Siblings();
    int from = Index();
    // A negative or too large place means the last. Among A B C D, moving A to 2 gives B C A D,
    // and moving D to 1 gives A D B C: the ones between shift by one and keep their order.
    int to = place < 0 ? int(siblings.size()) - 1 : std::min(place, int(siblings.size()) - 1);
    if (from < to)
        std::rotate(siblings.begin() + from, siblings.begin() + from + 1, siblings.begin() + to + 1);
    else
        std::rotate(siblings.begin() + to, siblings.begin() + from, siblings.begin() + from + 1);
    Rectangle::TreeChanged(*this);
}

void Object::SetActive(bool active)
{
    if (_isGone || active == _isActive) return;
    _isActive = active;
    Rectangle::TreeChanged(*this);
    // Below an inactive parent only the object's own wish changes; it takes effect when the parent
    // becomes active.
    ShowInTree(active && (!_parent || _parent->_isActiveInTree));
}

// Callbacks may change the tree, so nothing here relies on a place staying what it was.
void Object::ShowInTree(bool active)
{
    if (_isGone || active == _isActiveInTree) return;
    // Set before the callbacks, so that a nested change of activity compares with the new state.
    _isActiveInTree = active;
    // Size and flag are checked in every round. If a callback switches the object back, the nested
    // call flips the flag and tells the components, and this loop stops instead of going on with
    // the outdated state.
    for (std::size_t i = 0; i < _components.size() && _isActiveInTree == active; ++i)
        World::Now().Show(*_components[i], active);
    // Children follow after the object's own components, and one that is switched off itself stays
    // off.
    for (std::size_t i = 0; i < _children.size() && _isActiveInTree == active; ++i)
        _children[i]->ShowInTree(active && _children[i]->_isActive);
}

Component& Object::Add(const ComponentKind& kind, Component* component)
{
    // The rectangle comes first in the list, so Copy meets it before the component that needs it
    // and no second one is added.
    if (kind.standsOnCanvas && !_rectangle) Add<Rectangle>();
    // There is one ComponentKind for each class, so its address tells the class.
    if (&kind == &ComponentKind::Of<Rectangle>()) _rectangle = static_cast<Rectangle*>(component);
    if (_rectangle) _rectangle->_arePartsKnown = false;
    _components.emplace_back(component);
    component->_self = this;
    component->_kind = &kind;
    component->_number = ++World::Now()._count;
    if (_isActiveInTree) World::Now().Show(*component, true);
    return *component;
}

void Object::Remove(Component& component)
{
    auto place =
        std::find_if(_components.begin(), _components.end(), [&](auto& one) { return one.get() == &component; });
    if (place == _components.end()) return;
    World& world = World::Now();
    // Out of the list before it is switched off, so a callback that removes it again finds
    // nothing. The World keeps the memory for now, because the component may be removing itself.
    std::unique_ptr<Component> gone = std::move(*place);
    _components.erase(place);
    if (_rectangle) _rectangle->_arePartsKnown = false;
    if (&component == _rectangle) _rectangle = nullptr;
    world.Run(component, false);
    component.Forget();
    Tween::KillAll(component);
    world._removed.push_back(std::move(gone));
}

std::unique_ptr<Object> Object::Copy(CloneScope& scope) const
{
    std::unique_ptr<Object> copy(new Object(_name));
    // Each original is noted with its copy as soon as that exists, parents before their children.
    scope.Note(*this, *copy);
    copy->_position = _position;
    copy->_rotation = _rotation;
    copy->_scale = _scale;
    copy->_layer = _layer;
    copy->_isActive = _isActive;
    for (const auto& component : _components) {
        // A class that can't be copied throws here, and the unfinished copy is freed by its
        // unique_ptr.
        Component& made = copy->Add(*component->_kind, component->_kind->copy(*component));
        scope.Note(*component, made);
    }
    for (const auto& child : _children) {
        // Linked directly, without Attach: nobody is to hear of a branch that is still incomplete.
        copy->_children.push_back(child->Copy(scope));
        copy->_children.back()->_parent = copy.get();
    }
    return copy;
}

Object& Object::Clone(Object* parent) const
{
    std::unique_ptr<Object> copy;
    {
        // The scope ends before Attach, so callbacks of the new components already run outside the
        // cloning.
        CloneScope scope;
        copy = Copy(scope);
    }
    Object& made = *copy;
    made.Attach(std::move(copy), parent);
    return made;
}

void Object::Destroy()
{
    if (_isGone) return;
    // Out of the tree first, so searches no longer find it. The World then owns it, which lets a
    // component destroy its own object and still return from the call.
    auto self = Detach();
    MarkGone();
    World::Now()._destroyed.push_back(std::move(self));
}

void Object::DestroyChildren()
{
    while (!_children.empty()) _children.back()->Destroy();
}

void Object::MarkGone()
{
    _isGone = true;
    Tween::KillAll(*this);
    Forget();
    for (auto& component : _components) {
        if (component->_hostsRoutines) RoutineHandle::StopAll(*component);
        component->Forget();
    }
    // The children stay linked to their parent, so the single entry in the World's list holds the
    // whole branch.
    for (auto& child : _children) child->MarkGone();
}

void Object::SetLayerBelow(int layer)
{
    // The object itself is included, despite the name.
    _layer = layer;
    for (auto& child : _children) child->SetLayerBelow(layer);
}

void Object::Moved()
{
    // The version rises at each move, but the walk down stops at a stale matrix: ToWorld computes
    // a parent's before a child's, so those below are stale already. Ten moves without a ToWorld
    // between them cost one walk.
    ++_placeVersion;
    if (_rectangle) Canvas::Redraw();
    if (!_isPlaceKnown) return; // then nobody below knows either
    _isPlaceKnown = false;
    for (auto& child : _children) child->Moved();
}

// What stands on a canvas may still have to be laid out before its place is known.
void Object::SettlePlace() const
{
    // Settles the nearest rectangle, its own or one above, and stops there; without one there is
    // nothing to do.
    for (const Object* object = this; object; object = object->_parent)
        if (object->_rectangle) return object->_rectangle->SettleBoth();
}

const glm::vec3& Object::LocalPosition() const
{
    if (_rectangle) _rectangle->SettleBoth();
    return _position;
}

unsigned Object::PlaceVersion() const
{
    // A pending layout can move the object, so it is settled before the version is read.
    SettlePlace();
    return _placeVersion;
}

void Object::SetLocalPosition(const glm::vec3& position)
{
    if (_rectangle) _rectangle->PlaceAt(position);
    _position = position;
    Moved();
}

void Object::SetLocalRotation(const glm::quat& rotation)
{
    _rotation = rotation;
    Moved();
}

void Object::SetLocalScale(const glm::vec3& scale)
{
    _scale = scale;
    Moved();
}

glm::vec3 Object::LocalEuler() const
{
    glm::mat3 turn = glm::mat3_cast(_rotation); // y * x * z
    // Rounding can push the value slightly beyond 1, for which asin has no result.
    float x = std::asin(std::clamp(-turn[2][1], -1.0f, 1.0f));
    // Within about a quarter of a degree of x = 90 or -90, y and z turn about the same axis and
    // can't be told apart. Then z is taken as 0 and y carries the whole turn, read from the first
    // column.
    bool isUpright = std::abs(turn[2][1]) < 0.99999f;
    float y = isUpright ? std::atan2(turn[2][0], turn[2][2]) : std::atan2(-turn[0][2], turn[0][0]);
    float z = isUpright ? std::atan2(turn[0][1], turn[1][1]) : 0;
    return glm::degrees(glm::vec3(x, y, z));
}

void Object::SetLocalEuler(const glm::vec3& degrees)
{
    glm::vec3 angle = glm::radians(degrees);
    // Turns about z first, then x, then y. LocalEuler takes the matrix apart in this same order,
    // so the two must change together.
    SetLocalRotation(glm::angleAxis(angle.y, glm::vec3(0, 1, 0)) * glm::angleAxis(angle.x, glm::vec3(1, 0, 0)) *
                     glm::angleAxis(angle.z, glm::vec3(0, 0, 1)));
}

const glm::mat4& Object::ToWorld() const
{
    SettlePlace();
    if (!_isPlaceKnown) {
        // Scaling the columns applies scale before rotation, and the position comes last. Without
        // rotation, scale 2 and position (5, 0, 0) take the point (1, 0, 0) to (7, 0, 0).
        glm::mat4 local = glm::mat4_cast(_rotation);
        local[0] *= _scale.x;
        local[1] *= _scale.y;
        local[2] *= _scale.z;
        local[3] = glm::vec4(_position, 1);
        _toWorld = _parent ? _parent->ToWorld() * local : local;
        _isPlaceKnown = true;
    }
    return _toWorld;
}

glm::quat Object::Rotation() const
{
    // Multiplied up from the quaternions rather than taken from the matrix, where scale is mixed
    // in.
    return _parent ? _parent->Rotation() * _rotation : _rotation;
}

glm::vec3 Object::Scale() const
{
    // Multiplied axis by axis; rotations between the levels aren't considered.
    return _parent ? _parent->Scale() * _scale : _scale;
}

void Object::SetPosition(const glm::vec3& position)
{
    // Brought into the parent's space: below a parent at (10, 0, 0) with scale 2, the world
    // position (14, 0, 0) becomes the local (2, 0, 0).
    SetLocalPosition(_parent ? glm::vec3(glm::inverse(_parent->ToWorld()) * glm::vec4(position, 1)) : position);
}

void Object::SetRotation(const glm::quat& rotation)
{
    // Rotation puts the parent's turn on the left, so its inverse must stand on the left as well.
    SetLocalRotation(_parent ? glm::inverse(_parent->Rotation()) * rotation : rotation);
}
