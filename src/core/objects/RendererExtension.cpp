#include "core/objects/RendererExtension.h"
#include "engine/drawing/Window.h"

int RendererExtension::CountCornersVisibleFrom(const Rectangle& rectangle, const Camera* camera)
{
    Rect screen{glm::vec2(0), glm::vec2(Window::Size())};
    int count = 0;
    for (const glm::vec3& corner : rectangle.Corners())
        count += screen.Contains(glm::vec2(camera ? camera->ToPixel(corner) : corner));
    return count;
}

bool RendererExtension::IsFullyVisibleFrom(const Rectangle& rectangle, const Camera* camera)
{
    return CountCornersVisibleFrom(rectangle, camera) == 4;
}

bool RendererExtension::IsVisibleFrom(const Rectangle& rectangle, const Camera* camera)
{
    return CountCornersVisibleFrom(rectangle, camera) > 0;
}

glm::vec2 RendererExtension::GetNormalizedPosition(const Object& object, const Camera* camera)
{
    return glm::vec2(object.Position()) / glm::vec2(camera ? camera->Size() : Window::Size());
}
