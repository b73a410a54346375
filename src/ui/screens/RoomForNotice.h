#pragma once
#include "ui/elements/UIComponent.h"
#include <string>
#include <vector>

// A page on which nothing is covered by a notice from a friend: one that hangs from the window's top presses the page
// together, as far as its pivot. Those of its parts that fill the window can stay as they are.
class RoomForNotice final : public CanvasComponent {
public:
    void Read(const LayoutNode& settings) override;
    void Step() override;

private:
    float Scale() const;
    float _top = 0;                  // so far below the page's upper edge its contents begin
    std::vector<std::string> _stays; // the names of these parts
};
