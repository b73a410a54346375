#pragma once
#include "engine/scene/Object.h"
#include "map/GameMapBaseInfo.h"
#include <array>
#include <glm/glm.hpp>

class Graphic;
class Label;
class Region;

// What stands over a continent in the view of the continents: its bonus and its name.
class GameMapContinentInfo final : public GameMapBaseInfo {
public:
    GameMapContinentInfo(const Region& continent, Graphic& bonusIcon, Label& bonusLabel, Graphic& nameIcon,
                         Label& nameLabel);
    ~GameMapContinentInfo() override;

    void Update() override;
    void SetVisible(bool isVisible) override;

private:
    std::array<Ref<Object>, 4> _elements;
    glm::vec3 _center;
};
