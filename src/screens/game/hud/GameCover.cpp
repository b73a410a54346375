/*
 * Tints the cover's background in the map's own colour on entering, if there is a map, and turns
 * its glow a little every frame.
 */
#include "screens/game/hud/GameCover.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Graphic.h"
#include "match/board/MapManager.h"

void GameCover::Enter()
{
    GameModule::Enter();
    if (const Map* map = MapManager::Map()) Get<Graphic>("background")->SetColor(map->MapInfo().backgroundColor);
}

void GameCover::OnUpdate()
{
    GameModule::OnUpdate();
    constexpr float speed = -7.5f; // degrees a second
    // Scaled by the frame's time, so a full turn takes 48 seconds at any frame rate.
    Object& glow = *Get("glow");
    glow.SetLocalRotation(glow.LocalRotation() *
                          glm::angleAxis(glm::radians(speed * float(Clock::Delta())), glm::vec3(0, 0, 1)));
}
