/*
 * Draws one picture with 36 faces, a row for each colour and a column for each value, and builds
 * two kinds of dice that share it. Body makes one mesh whose sides all show the same face, and the
 * materials in Looks shift that face to another column or row. Mesh, texture and materials are
 * made at first use and kept until the program ends, because renderers hold pointers to them.
 */
#include "app/devtools/lab/LabDice.h"
#include "app/devtools/lab/GameDice.h"
#include "engine/canvas/Shapes.h"
#include "engine/drawing/Drawing.h"
#include <fmt/format.h>

namespace {
constexpr float edge = 24;

// All six values in six colours, as GameDie wants them.
Picture Faces()
{
    constexpr const char* colors[] = {"#C8322B", "#2A62B8", "#2F8F45", "#D9A520", "#7440A8", "#3A3F47"};
    // Each row is a grid of three by three, read line by line; places left out are 0. The two has
    // places 0 and 8, its upper left and lower right corners.
    constexpr int pips[][9] = {{0, 0, 0, 0, 1},
                               {1, 0, 0, 0, 0, 0, 0, 0, 1},
                               {1, 0, 0, 0, 1, 0, 0, 0, 1},
                               {1, 0, 1, 0, 0, 0, 1, 0, 1},
                               {1, 0, 1, 0, 1, 0, 1, 0, 1},
                               {1, 0, 1, 1, 0, 1, 1, 0, 1}};
    std::string drawing = R"svg(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1024 1024">)svg";
    for (int row = 0; row < 6; ++row) {
        for (int value = 0; value < 6; ++value) {
            // A column is 170.67 wide and its rectangle 171, so no gap shows between neighbours.
            const float x = float(value) * 1024 / 6;
            const int y = row * 160;
            drawing +=
                fmt::format(R"svg(<rect x="{}" y="{}" width="171" height="160" fill="{}"/>)svg", x, y, colors[row]);
            for (int place = 0; place < 9; ++place)
                if (pips[value][place])
                    drawing += fmt::format(R"svg(<ellipse cx="{}" cy="{}" rx="17" ry="16" fill="#FFF"/>)svg",
                                           x + 40 + float(place % 3) * 45, y + 38 + place / 3 * 42);
        }
    }
    return Drawing(drawing + "</svg>").Render({1024, 1024});
}

// Each side shows the same part of the picture: that which GameDie moves.
Mesh& Body()
{
    static Mesh& mesh = *[] {
        auto body = Shapes::RoundedBox(glm::vec3(edge), 3);
        std::vector<glm::vec2> uvs = body->Uvs();
        for (std::size_t i = 0; i < uvs.size(); ++i) {
            // The vertices are taken as six equal runs, one for each side, with u running through
            // a sixth of the width in each. On side 2, u = 0.5 gives (3 - 2) / 8 + 0.25 = 0.375.
            // The heights 0 to 1 become 0.84 to 1, which is one row of 160 in 1024.
            const float side = float(i * 6 / uvs.size());
            uvs[i] = {0.25f + (uvs[i].x * 6 - side) / 8, 1 - (1 - uvs[i].y) * 160 / 1024};
        }
        body->SetUvs(std::move(uvs));
        return body.release();
    }();
    return mesh;
}

// The materials hold the address of faces, so a Surfaces must stay where it was made.
struct Surfaces {
    Surfaces() : faces(Faces(), Texture::Filter::Mipmaps), die("older-die"), glow("older-die")
    {
        faces.SetRepeating(true);
        die.SetTexture("_MainTex", &faces);
        glow.SetTexture("_MainTex", &faces);
        // Scaled by 4/3 and moved by 0.5, u from 0.25 to 0.375 becomes 0.83 to 1: the last of six
        // columns.
        die.SetVector("_MainTex_ST", {4 / 3.0f, 1, 0.5f, 0}); // a six
        GameDie::SetTextureIntensity(glow, 0.25f);
    }
    Texture faces;
    Material die, glow;
};

Surfaces& Looks()
{
    static Surfaces& looks = *new Surfaces;
    return looks;
}

MeshRenderer& AddBody(const char* name, Object& parent, Material& material)
{
    MeshRenderer& body = Object::New(name, &parent).Add<MeshRenderer>();
    body.SetMesh(&Body());
    body.SetMaterial(&material);
    return body;
}
} // namespace

Object& Lab::MakeGameDice(Object& parent)
{
    Object& dice = Object::New("GameDice", &parent);
    GameDice& glowing = dice.Add<GameDice>();
    glowing.Setup(AddBody("body", dice, Looks().die));
    glowing.SetAnimateGlow(true);
    return dice;
}

Object& Lab::MakeGameDie(Object& parent)
{
    Object& holder = Object::New("GameDie", &parent);
    Object& container = Object::New("container", &holder);
    MeshRenderer& glow = AddBody("glow", container, Looks().glow);
    glow.Self().SetLocalPosition({0, -edge / 2, 0});
    // The same box, pressed flat at the foot of the die and 12 percent wider, so that it stands
    // out as a rim.
    glow.Self().SetLocalScale({1.12f, 0.04f, 1.12f});
    GameDie die;
    die.Initialize(container, glow.Self(), AddBody("body", container, Looks().die), glow, Looks().die, Looks().glow);
    die.SetTextures(Looks().faces, Looks().faces);
    // Both count from 0: value 4 is the five, and row 1 is the blue one.
    die.SetTextureIndex(4, 1, true);
    die.SetScale(glm::vec3(1));
    die.Show();
    return holder;
}
