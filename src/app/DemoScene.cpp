/*
 * Builds a small board scene in code: camera, islands, pieces and dice, in that order, since the
 * pieces read the islands that AddBoard makes. Renderers are handed plain pointers, so the scene
 * owns meshes, materials and textures itself, each behind a unique_ptr whose target stays put
 * while the lists grow. Lands, pieces and dice share one material per kind, and each object's
 * colour goes into its renderer's overrides. The eye drifts by a tween while Step tilts its
 * parent, so neither motion overwrites the other.
 */
#include "app/DemoScene.h"
#include "app/DemoIslands.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Color.h"
#include "engine/Graphics.h"
#include "engine/MeshRenderer.h"
#include "engine/Noise.h"
#include "engine/Shapes.h"
#include "engine/Tween.h"
#include "engine/Window.h"

namespace {
const glm::vec4 owners[] = {Color::FromRgb(0xDC4B38), Color::FromRgb(0x3B82D6), Color::FromRgb(0x43A35A),
                            Color::FromRgb(0xF0B02E), Color::FromRgb(0x9A5CC0)};

} // namespace

// Right 3, left 4, top 1, bottom 6, back 5, front 2.
Picture DemoScene::DicePips()
{
    const int side = 128;
    const std::vector<glm::vec2> pips[] = {{{-1, -1}, {0, 0}, {1, 1}},
                                           {{-1, -1}, {-1, 1}, {1, -1}, {1, 1}},
                                           {{0, 0}},
                                           {{-1, -1}, {-1, 0}, {-1, 1}, {1, -1}, {1, 0}, {1, 1}},
                                           {{-1, -1}, {-1, 1}, {1, -1}, {1, 1}, {0, 0}},
                                           {{-1, 1}, {1, -1}}};
    Picture picture({side * 6, side});
    for (int x = 0; x < side * 6; ++x) {
        for (int y = 0; y < side; ++y) {
            float cover = 0;
            // Pips sit at 34, 64 or 94 of a face's 128 pixels. Cover is full up to 11.5 from a
            // centre and fades to 0 at 12.5, which smooths the edge.
            for (const glm::vec2& pip : pips[x / side])
                cover =
                    std::max(cover, glm::clamp(12.5f - glm::distance(glm::vec2(x % side, y), pip * 30.0f + side / 2.0f),
                                               0.0f, 1.0f));
            picture.At(x, y) = glm::u8vec4(glm::vec4(1, 0.97f, 0.88f, 1) * cover * 255.0f);
        }
    }
    return picture;
}

// Both stand here because the header only declares DemoIslands, and destroying a unique_ptr needs
// the complete type.
DemoScene::DemoScene() = default;
DemoScene::~DemoScene() = default;

Material& DemoScene::NewMaterial(const char* shader)
{
    _materials.push_back(std::make_unique<Material>(shader));
    return *_materials.back();
}

Mesh& DemoScene::Keep(std::unique_ptr<Mesh> mesh)
{
    _meshes.push_back(std::move(mesh));
    return *_meshes.back();
}

Object& DemoScene::Show(const char* name, Mesh& mesh, Material& material, const glm::vec3& place)
{
    Object& object = Object::New(name, &Self());
    object.SetLocalPosition(place);
    MeshRenderer& renderer = object.Add<MeshRenderer>();
    renderer.SetMesh(&mesh);
    renderer.SetMaterial(&material);
    return object;
}

void DemoScene::Created()
{
    AddCamera();
    AddBoard();
    AddPieces();
    AddDice();
}

void DemoScene::AddCamera()
{
    // The eye hangs 760 behind the pivot, so turning the pivot swings the eye round the board
    // instead of just turning its view.
    Object& pivot = Object::New("pivot", &Self());
    pivot.SetLocalPosition({0, 0, -60});
    pivot.SetLocalEuler({68, 0, 0});
    Object& eye = Object::New("camera", &pivot);
    eye.SetLocalPosition({0, 0, -760});
    _camera = eye.Add<Camera>();
    _camera->nearClip = 10;
    _camera->farClip = 2000;
    _camera->sorting = Camera::Sorting::Height;
    _camera->light.from = {-0.55f, 0.75f, 0.5f};
    _camera->light.shadow = 0.55f;
    Tween::LocalPosition(eye, {0, 0, -700}, 20).SetEase(Ease::SineInOut).SetLoops(-1, Repeat::BackAndForth);
}

void DemoScene::AddBoard()
{
    _islands = std::make_unique<DemoIslands>();
    _textures.push_back(std::make_unique<Texture>(_islands->relief));
    _textures.push_back(std::make_unique<Texture>(Noise::Tile(256, 6, 4), Texture::Filter::Mipmaps));
    _textures.back()->SetRepeating(true);
    Material& water = NewMaterial("water");
    Material& land = NewMaterial("land");
    for (Material* material : {&water, &land}) {
        // 0 and 1 hold because AddBoard fills the list first; AddDice appends later.
        material->SetTexture("_Relief", _textures[0].get());
        material->SetTexture("_Noise", _textures[1].get());
        material->SetVector("_Board", glm::vec4(DemoIslands::low, DemoIslands::size));
    }
    Show("sea", Keep(Shapes::Plane({4000, 3000})), water, {0, 0, 0});

    Material& outline = NewMaterial("flat");
    int number = 0;
    for (DemoIslands::Land& one : _islands->lands) {
        Object& object = Show("land", *one.ground, land, {0, 0, 0});
        // 0.93, 1 and 1.07 in turn, so lands of one owner can differ. number has gone up by the
        // time it is compared below, so 7 is the land at index 6.
        float tone = 1 + 0.07f * (number++ % 3 - 1);
        object.Get<MeshRenderer>()->Overrides().SetColor("_Color", owners[one.owner] * tone);
        // The ground's top and the outline both lie at height 4, so without the lift of 0.01 they
        // would fight for the same depth.
        Object& line = Show("outline", *one.outline, outline, {0, 0.01f, 0});
        line.Get<MeshRenderer>()->Overrides().SetColor("_Color",
                                                       owners[one.owner] * glm::vec4(0.35f, 0.35f, 0.35f, 0.45f));
        line.SetParent(&object);
        if (number == 7) _chosen = object;
        if (number == 5) Conquer(object, owners[2]);
    }
    Tween::LocalY(*_chosen, 12, 1.2).SetEase(Ease::SineInOut).SetLoops(-1, Repeat::BackAndForth);
}

// The new owner's colour spreads from the attacker's side, again and again.
void DemoScene::Conquer(Object& land, const glm::vec4& color)
{
    MeshRenderer& renderer = *land.Get<MeshRenderer>();
    // The land material is shared, so the keyword and the sphere go to this renderer's own one.
    Material& transition = renderer.OwnMaterial();
    transition.SetKeyword("TRANSITION", true);
    transition.SetVector("_SphereCenter", {20, 0, -190, 0});
    // Copied before _Color changes: the other way round both colours would be the new owner's.
    renderer.Overrides().SetColor("_BaseColor", renderer.Overrides().Color("_Color"));
    renderer.Overrides().SetColor("_Color", color);
    Tween::Value(0, 620, 4,
                 [&transition](float size) {
                     transition.SetVector("_SphereSize", {size, 50, size, 0});
                 })
        .SetOwner(renderer)
        .SetLoops(-1, Repeat::BackAndForth);
}

void DemoScene::AddPieces()
{
    const glm::vec2 side[] = {{0, 0},     {17.5f, 0}, {19, 1},       {19, 1},       {19, 4.5f}, {18, 6},
                              {16, 6.6f}, {14.5f, 6}, {13.5f, 5.2f}, {13.5f, 5.2f}, {0, 5.2f}};
    Mesh& piece = Keep(Shapes::Turned(side));
    Material& look = NewMaterial("solid");
    for (const DemoIslands::Land& land : _islands->lands) {
        // 4 is the height of the ground's top in DemoIslands.cpp; change both together.
        Object& object = Show("piece", piece, look, {land.middle.x, 4, land.middle.y});
        object.Get<MeshRenderer>()->Overrides().SetColor("_Color", owners[land.owner] * glm::vec4(0.8f, 0.8f, 0.8f, 1));
    }
}

void DemoScene::AddDice()
{
    Mesh& die = Keep(Shapes::RoundedBox(glm::vec3(46), 9));
    Material& look = NewMaterial("solid");
    _textures.push_back(std::make_unique<Texture>(DicePips(), Texture::Filter::Mipmaps));
    look.SetKeyword("PICTURE_ON_COLOR", true);
    look.SetTexture("_MainTex", _textures.back().get());
    const glm::vec3 turns[] = {{0, 12, 0}, {90, -20, 0}, {0, 35, 90}, {-90, 10, 0}, {180, -8, 0}};
    for (int i = 0; i < 5; ++i) {
        // x is -150, -88, -26, then 76 and 138: the extra 40 parts three dice from two. Half of 46
        // below 27 puts their lower faces at 4, level with the ground.
        Object& object = Show("die", die, look, {-150 + 62 * i + (i > 2 ? 40 : 0), 27, -395 + 8 * (i % 2)});
        object.SetLocalEuler(turns[i]);
        object.Get<MeshRenderer>()->Overrides().SetColor("_Color", owners[i > 2 ? 4 : 0]);
    }
}

void DemoScene::Step()
{
    // Starts from the 68 of AddCamera, as the sine of 0 is 0, and swings between 66 and 70 once in
    // about 44 units of game time.
    _camera->Self().Parent()->SetLocalEuler({68 + 2 * std::sin(Clock::Game() / 7), 0, 0});
}
