#pragma once
#include "ui/looks/Avatar.h"

// A portrait that says when its player is an AI.
class GameChatBaseAvatar final : public Avatar {
public:
    using Avatar::Initialize;
    using Avatar::SetColor;
    void Initialize(const AvatarData& data, AnimationType animation, bool isAI);
    void SetColor(const glm::vec4& color) override;

    void Read(const LayoutNode& settings) override;

private:
    Ref<Graphic> _aiPanel;
};
