#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

namespace Lab {
// Shows one of its children at a time, or none.
class Switch : public Component {
protected:
    void ShowOnly(int place)
    {
        for (int i = 0; i < Self().ChildCount(); ++i) Self().Child(i).SetActive(i == place);
    }
};

// What lies behind all.
class BGPreviewer final : public Switch {
public:
    enum class BGType { None = 0, Spiral = 1, Solid = 2 };
    void SetBG(BGType bg) { ShowOnly(int(bg)); }
};

// The signs that stand beside a player in a match.
class InGamePreviewer final : public Switch {
public:
    enum class Icon {
        Cards = 0,
        Bubble = 1,
        Skull = 2,
        Mute = 3,
        Notification = 4,
        Alliance = 5,
        AI = 6,
        You = 7,
        None = 8,
    };
    void ToggleIcons(Icon icon) { ShowOnly(int(icon)); }
};
} // namespace Lab
