/*
 * Adds a panel for AIs to the common portrait: the base class does its own part first, then the
 * panel is shown or hidden, or takes the same colour.
 */
#include "screens/game/players/GameChatBaseAvatar.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/elements/UIExtension.h"

void GameChatBaseAvatar::Initialize(const AvatarData& data, AnimationType animation, bool isAI)
{
    Avatar::Initialize(data, animation);
    UIExtension::SetVisible(*_aiPanel, isAI);
}

void GameChatBaseAvatar::SetColor(const glm::vec4& color)
{
    Avatar::SetColor(color);
    _aiPanel->SetColor(color);
}

void GameChatBaseAvatar::Read(const LayoutNode& settings)
{
    Avatar::Read(settings);
    settings.Link("ai", _aiPanel);
}
