#pragma once
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/scene/Tween.h"
#include <string>

// Shows every control, kind of text and motion of the interface on a few pages, over the demo board.
class TestScene : public Component, public ListOwner {
public:
    void Created() override;
    void LateStep() override;

    int RowCount() override { return 500; }
    float RowHeight(int row) override { return row % 10 == 0 ? 72 : 54; }
    void ShowRow(int row, Object& cell) override;

private:
    void AddSign();
    void ShowPage(const std::string& name);
    void ShowStates(Object& page);
    void ShowMotion(Object& page);
    void Move();

    Ref<Object> _canvas, _page, _sign;
};
