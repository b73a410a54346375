#pragma once
#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Material.h"
#include "engine/Mesh.h"
#include <memory>
#include <vector>

class Camera;
class DemoIslands;

// A piece of board with sea, lands, pieces and dice: shows what the drawing can do until there are screens.
class DemoScene : public Component {
public:
    DemoScene();
    ~DemoScene();
    static Picture DicePips(); // the faces of a die side by side, as RoundedBox lays them out
    void Created() override;
    void Step() override;

private:
    Material& NewMaterial(const char* shader);
    Mesh& Keep(std::unique_ptr<Mesh> mesh);
    Object& Show(const char* name, Mesh& mesh, Material& material, const glm::vec3& place);
    void AddCamera();
    void AddBoard();
    void Conquer(Object& land, const glm::vec4& color);
    void AddPieces();
    void AddDice();

    std::unique_ptr<DemoIslands> _islands;
    std::vector<std::unique_ptr<Material>> _materials;
    std::vector<std::unique_ptr<Mesh>> _meshes;
    std::vector<std::unique_ptr<Texture>> _textures;
    Ref<Camera> _camera;
    Ref<Object> _chosen;
};
