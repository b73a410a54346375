#pragma once
#include "engine/controls/Input.h"
#include "engine/scene/Component.h"
#include "engine/scene/Loop.h"

// Ends the program when Escape is pressed: for scenes without a router, whose back key that is.
class QuitOnEscapeOrBack final : public Component {
public:
    void Step() override
    {
        if (Input::IsPressed(KeyCode::Escape)) Loop::Quit();
    }
};
