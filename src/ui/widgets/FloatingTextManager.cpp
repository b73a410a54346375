/*
 * Keeps the live notices in one shared list and hands out either a new one or, while the id is
 * still listed, the old one started again. Create looks the id up, moves or builds the element,
 * lifts its canvas above the parent's and starts the notice; CreateAt first turns a world point
 * into an offset in canvas units. A notice leaves the list through its OnDestroyed event.
 */
#include "ui/widgets/FloatingTextManager.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Layout.h"
#include "engine/drawing/Camera.h"

// Entries can become empty when their notice goes, so they are tested before use.
static std::vector<Ref<FloatingText>> items;

FloatingText* FloatingTextManager::HasCreated(std::string_view id)
{
    for (const Ref<FloatingText>& item : items)
        if (item && item->ID() == id) return item.Get();
    return nullptr;
}

FloatingText& FloatingTextManager::Create(std::string_view id, std::string_view text, const glm::vec3& position,
                                          Rectangle& parent, glm::vec2 size, glm::vec2 anchoredOffset,
                                          glm::vec2 alignment)
{
    if (FloatingText* live = HasCreated(id)) {
        live->Self().SetParent(&parent.Self()); // the screen that it was on may have gone
        live->Self().Get<Canvas>()->RiseAbove(*parent.NearestCanvas());
        live->Reset(text, position, anchoredOffset, alignment);
        return *live;
    }
    FloatingText& made = *Layout::New("FloatingNotice", &parent.Self()).Get<FloatingText>();
    made.Self().Get<Canvas>()->RiseAbove(*parent.NearestCanvas());
    // Drops empty entries left behind, so the list doesn't grow with them.
    std::erase_if(items, [](const Ref<FloatingText>& item) { return !item; });
    items.push_back(made);
    made.OnDestroyed.Add(made, [](FloatingText& gone) {
        std::erase_if(items, [&gone](const Ref<FloatingText>& item) { return item == &gone; });
    });
    made.Show(id, text, position, size, anchoredOffset, alignment);
    return made;
}

FloatingText& FloatingTextManager::CreateAt(std::string_view id, std::string_view text, const glm::vec3& worldPoint,
                                            const Camera& camera, Rectangle& parent, glm::vec2 size,
                                            glm::vec2 alignment)
{
    return Create(id, text, parent.Self().Position(), parent, size, Canvas::UnitsAt(camera.ToPixel(worldPoint)),
                  alignment);
}
