#pragma once
#include "engine/scene/Tween.h"
#include "ui/elements/UIComponent.h"

class Label;
class Player;

// Slides out beside a player's face: name, troops and territories.
class GameChatSidebarPlayerStats final : public UIComponent {
public:
    void Initialize(Player& data);
    void UpdateStats();              // of a rival in the fog nothing is known
    void SetShownWidth(float width); // beside the plate
    void Open();
    void Close();
    void SetTransparent(bool isTransparent); // while something is said in front of it

    void Read(const LayoutNode& settings) override;

private:
    Ref<Group> _group;
    Ref<Label> _nameLabel, _troopsLabel, _territoriesLabel;
    Ref<Player> _data;
};
