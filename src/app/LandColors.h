#pragma once
#include "engine/base/Event.h"
#include "map/BoardLabels.h"

class BoardScene;

// Shows on the sample board whose land is whose and how many units stand there, until the board in play does.
class LandColors final : public Component {
public:
    void Created() override;
    void Step() override;

private:
    void Refresh(BoardView& board);

    Ref<BoardScene> _scene;
    Ref<BoardLabels> _labels;
    std::vector<glm::vec4> _ground; // by the territories' ids
    bool _isChanged = true;
    EventToken _token;
};
