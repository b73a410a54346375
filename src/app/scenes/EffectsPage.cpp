/*
 * Fills a page with recoloured figures, two dice drawn by cameras of their own, and a playing
 * sprite sheet. Created makes the shared mesh and the pips first, then the two views that point to
 * them, and Step turns the dice and decides which camera draws. Each camera renders to a texture
 * that an image on the page shows. Meshes, textures and materials are used through plain pointers,
 * so the page owns them and has to outlive that use. The views stand outside the page's tree and
 * are removed in Destroyed.
 */
#include "app/scenes/EffectsPage.h"
#include "core/objects/Layer.h"
#include "engine/base/Clock.h"
#include "engine/base/Color.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Shapes.h"
#include "engine/canvas/Skeleton.h"
#include "engine/canvas/SpriteSheet.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/scene/Library.h"

// The faces of a die side by side, as RoundedBox lays them out.
// Right 3, left 4, top 1, bottom 6, back 5, front 2.
static Picture DrawPips()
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
            // A face is 128 pixels wide with its middle at 64, so pip (-1, -1) has its centre at
            // (34, 34). The cover is 1 up to 11.5 pixels from the centre and falls to 0 at 12.5,
            // which gives a soft edge one pixel wide. The maximum joins the pips of a face.
            for (const glm::vec2& pip : pips[x / side])
                cover =
                    std::max(cover, glm::clamp(12.5f - glm::distance(glm::vec2(x % side, y), pip * 30.0f + side / 2.0f),
                                               0.0f, 1.0f));
            // Alpha is scaled along with the colour, so a pixel outside the pips is 0 in all four
            // channels.
            picture.At(x, y) = glm::u8vec4(glm::vec4(1, 0.97f, 0.88f, 1) * cover * 255.0f);
        }
    }
    return picture;
}

EffectsPage::~EffectsPage() = default;

void EffectsPage::Created()
{
    ColorFigures();
    _mesh = Shapes::RoundedBox(glm::vec3(46), 9);
    _pips = std::make_unique<Texture>(DrawPips(), Texture::Filter::Mipmaps);
    // Comes after the mesh and the pips, whose pointers AddView hands to the renderer and the
    // material.
    for (int i = 0; i < 2; ++i) AddView(i);
    SpriteSheet& sheet = *Self().Find("rows/things/sparks/sheet")->Get<SpriteSheet>();
    sheet.SetFrames({Library::Get<Sprite>("heart"), Library::Get<Sprite>("gear"), Library::Get<Sprite>("globe")});
    sheet.Play(3, -1);
}

// Each in the colour of another player, by one material each.
void EffectsPage::ColorFigures()
{
    // One entry for each figure, taken in order, so the layout may hold four figures at most.
    const char* colors[] = {"#DC4B38", "#3B82D6", "#43A35A", "#9A5CC0"};
    int number = 0;
    for (Skeleton* figure : Self().GetBelow<Skeleton>(Inactive::Include)) {
        auto material = std::make_unique<Material>("Zorv/UI/Avatar");
        glm::vec3 hsv = Color::ToHsv(*Color::Read(colors[number++]));
        material->SetFloat("_Hue", hsv.x);
        material->SetFloat("_Sat", hsv.y);
        material->SetFloat("_Val", hsv.z);
        material->SetTexture("_Mask", &figure->Data()->MaskTexture());
        figure->SetMaterial(material.get());
        // Moving the pointer leaves the material where it is, so the figure's plain pointer stays
        // good for as long as the page keeps the list.
        _materials.push_back(std::move(material));
    }
}

// A die far away from everything else, with a camera and light of its own.
void EffectsPage::AddView(int number)
{
    Object& spot = Object::New("view");
    // The views stand 1000 units apart, at x -25000 and -24000, so that neither camera has the
    // other die in its picture.
    spot.SetPosition({-25000 + 1000 * number, -25000, 5000});
    Object& die = Object::New("die", &spot);
    MeshRenderer& renderer = die.Add<MeshRenderer>();
    auto material = std::make_unique<Material>("solid");
    material->SetKeyword("PICTURE_ON_COLOR", true);
    material->SetTexture("_MainTex", _pips.get());
    material->SetColor("_Color", *Color::Read(number ? "#3B82D6" : "#DC4B38"));
    renderer.SetMesh(_mesh.get());
    renderer.SetMaterial(material.get());
    _materials.push_back(std::move(material));
    Camera& camera = Object::New("camera", &spot).Add<Camera>();
    camera.Self().SetLocalPosition({0, 46, -110});
    // The camera looks straight at the die: from 46 up and 110 back the angle down is atan(46 /
    // 110), about 22.7 degrees.
    camera.Self().SetLocalEuler({22.7f, 0, 0});
    camera.fieldOfView = 36;
    camera.layers = Layer::UI3D_Mask();
    camera.light.from = {-0.6f, 0.7f, -0.6f};
    camera.light.turnsWithCamera = true;
    camera.UseTexture({512, 512}, 4);
    // Has to follow the creation of the die and the camera, as it reaches the objects that are
    // below the spot by then. The camera draws this layer only.
    spot.SetLayerBelow(Layer::UI3D_ID());
    Self().Find("rows/things/views/die" + std::to_string(number))->Get<Image>()->SetTexture(camera.Result());
    _views.emplace_back(spot);
}

// One turns all the time, the other is drawn twice a second.
void EffectsPage::Step()
{
    for (std::size_t i = 0; i < _views.size(); ++i) {
        // The angles come from the time itself, not from a sum of steps, so a die that is drawn
        // rarely is still at the right angle. Both dice turn in each step, and only the drawing
        // differs.
        _views[i]->Find("die")->SetLocalEuler({20 * float(Clock::Unscaled()), 50 * float(Clock::Unscaled()), 0});
        // Twice a second holds at 60 frames per second, as the test counts frames: 60 / 30 = 2.
        _views[i]->Find("camera")->Get<Camera>()->SetEnabled(i == 0 || Clock::Frame() % 30 == 0);
    }
}

void EffectsPage::Destroyed()
{
    // The views were created without a parent, so they don't go away with the page. One that is
    // already gone is skipped.
    for (Ref<Object>& view : _views)
        if (view) view->Destroy();
}
