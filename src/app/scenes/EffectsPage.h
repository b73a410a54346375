#pragma once
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/scene/Component.h"
#include <memory>
#include <vector>

class Camera;

// The test scene's page of figures, 3D views, sparks and small players.
class EffectsPage : public Component {
public:
    ~EffectsPage();
    void Created() override;
    void Step() override;
    void Destroyed() override;

private:
    void ColorFigures();
    void AddView(int number);

    std::vector<std::unique_ptr<Material>> _materials;
    std::unique_ptr<Mesh> _mesh;
    std::unique_ptr<Texture> _pips;
    std::vector<Ref<Object>> _views;
};
