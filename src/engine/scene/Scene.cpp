/*
 * Builds a scene piece by piece below an inactive, hidden top object, one piece for each Step.
 * Once all pieces are built and the switch is allowed, a further Step destroys the old scene and
 * moves the new objects to the top.
 */
#include "engine/scene/Scene.h"
#include "engine/base/Clock.h"
#include "engine/base/Contain.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include <algorithm>
#include <map>

namespace {
std::map<std::string, std::vector<Scene::Piece>, std::less<>> scenes;

// The one being built; none when there are no pieces.
const std::vector<Scene::Piece>* pieces = nullptr;
std::size_t built = 0;
bool mayTakeOver = false;
Ref<Object> nursery;

void DestroyOld()
{
    // Collected as Refs first, since Destroy changes the list of tops and may take others with it.
    std::vector<Ref<Object>> old;
    for (const auto& top : Object::Tops())
        if (!top->IsKept()) old.push_back(*top);
    for (const Ref<Object>& top : old)
        if (top) top->Destroy();
    World::Now().FreeDestroyed(); // it has ended before the new one wakes
}

void TakeOver()
{
    DestroyOld();
    std::vector<Ref<Object>> tops;
    for (int i = 0; i < nursery->ChildCount(); ++i) tops.push_back(nursery->Child(i));
    for (const Ref<Object>& top : tops)
        if (top) top->SetParent(nullptr);
    nursery->Destroy();
}
} // namespace

void Scene::Add(std::string name, std::vector<Piece> pieces)
{
    scenes.insert_or_assign(std::move(name), std::move(pieces));
}

void Scene::Load(std::string_view name, Switch when)
{
    auto known = scenes.find(name);
    if (known == scenes.end()) {
        Log::Warning("There is no scene " + std::string(name));
        return;
    }
    if (nursery) nursery->Destroy();
    nursery = Object::New("next scene");
    nursery->SetActive(false);
    // Without this, DestroyOld would destroy the new scene along with the old one.
    nursery->KeepAcrossLoads();
    pieces = &known->second;
    built = 0;
    mayTakeOver = when == Switch::WhenBuilt;
}

double Scene::Progress()
{
    // With 2 of 4 pieces built this is 0.45; it stays at 0.9 until the switch. The max avoids
    // dividing by zero for a scene without pieces.
    return pieces ? 0.9 * (double(built) / double(std::max<std::size_t>(pieces->size(), 1))) : 1;
}

void Scene::AllowSwitch()
{
    mayTakeOver = true;
}

void Scene::Step()
{
    if (!pieces) return;
    if (built < pieces->size()) {
        // Copied and counted before the call, because a Load inside it resets both pieces and
        // built.
        Piece piece = (*pieces)[built++]; // it may ask for another scene
        Contain("Scene", nullptr, [&] { piece(*nursery); });
    } else if (mayTakeOver) {
        pieces = nullptr;
        TakeOver();
        Clock::SceneLoaded();
    }
}

void Scene::Reset()
{
    scenes.clear();
    pieces = nullptr;
}
