/*
 * Puts copies of one asset into the views of a chosen scene and keeps them moving. Created
 * collects the views once, hidden ones too. SetScene then removes the former copies, switches the
 * scene and fills the views that are visible; for attack and blitz it adds more copies and
 * arranges them. Step moves dice in the footer and in a blitz, while AutoRotate serves the scenes
 * outside a match. They share _assetInstanceList, whose order counts, as spots and base rotations
 * are matched by index.
 */
#include "app/devtools/lab/PreviewSceneManager.h"
#include "assets/TroopPieceAsset.h"
#include "core/objects/Layer.h"
#include "core/values/StringUtil.h"
#include "data/GameData.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "screens/game/battle/DiceGroup.h"
#include <algorithm>

using namespace Lab;

namespace {
void Enlarge(const Image3D& view, float scale)
{
    // The parent is scaled and not the view, whose own scale belongs to SetScale.
    view.Self().Parent()->SetLocalScale({scale, scale, 1});
}
} // namespace

void PreviewSceneManager::Created()
{
    _image3Ds = Self().GetBelow<Image3D>(Inactive::Include);
    for (Image3D* view : _image3Ds) view->Initialize(view->Self().Name());
}

Image3D& PreviewSceneManager::View(std::string_view name) const
{
    // The name must be that of a view found in Created, as the result is dereferenced without a
    // test.
    return **std::ranges::find_if(_image3Ds, [name](const Image3D* view) { return view->Self().Name() == name; });
}

void PreviewSceneManager::CreateNewInstance(const Object& asset, Object* parent, int count)
{
    for (int i = 0; i < count; ++i) {
        Object& copy = asset.Clone(parent);
        copy.SetActive(true);
        copy.SetLayerBelow(Layer::UI3D_ID());
        _assetInstanceList.emplace_back(copy);
    }
}

void PreviewSceneManager::ClearInstanceList()
{
    // A copy may be gone before its turn, for instance along with its parent, so each reference is
    // tested.
    for (const Ref<Object>& copy : _assetInstanceList)
        if (copy) copy->Destroy();
    _assetInstanceList.clear();
}

template <class T> std::vector<T*> PreviewSceneManager::Instances() const
{
    std::vector<T*> found;
    for (const Ref<Object>& copy : _assetInstanceList)
        if (T* part = copy ? copy->Get<T>() : nullptr) found.push_back(part);
    return found;
}

void PreviewSceneManager::SetScene(SceneType scene, const Object* asset, AssetType type, bool autoRotate,
                                   DieAsset::GlowType glow, const std::string& color)
{
    _scene = scene;
    _type = type;
    _autoRotate = autoRotate;
    ClearInstanceList();
    // The numbers in SceneType are the places of the children, so both must be kept in the same
    // order.
    for (int i = 0; i < Self().ChildCount(); ++i) Self().Child(i).SetActive(i == int(scene));
    if (!asset) return;
    // Needs the switch of scenes above: a view counts as visible only once its scene is active.
    for (Image3D* view : _image3Ds)
        if (view->IsEnabledInTree()) ShowIn(*view, *asset);

    Image3D& smallCustomization = View("Small Customization");
    if (type == AssetType::Dice) smallCustomization.SetPivot({-70, 46, 37});
    if (type == AssetType::TroopPiece) {
        smallCustomization.SetPivot({-112, 73, 0});
        smallCustomization.SetOffset({0, 24.5f, 0});
        View("Game Footer").SetOffset({0, 23, 0});
    }
    // As the real screens do with what fills little of its picture.
    const bool isPiece = type == AssetType::TroopPiece;
    // The views outlast a change of asset, so everything but a piece sets the scale back to 1.
    Enlarge(smallCustomization, isPiece ? 1.5f : 1);
    Enlarge(View("Shop"), isPiece ? 1.39f : 1);
    Enlarge(View("Game Footer"), isPiece ? 1.2f : 1);
    if (scene == SceneType::GameFooter) {
        _swayAngle = {0, 0};
        // Each axis draws its own speed and distance, so the two swings don't run in step.
        for (int axis = 0; axis < 2; ++axis) {
            _swaySpeed[axis] = Random::Range(0.2f, 0.6f);
            _swayDistance[axis] = Random::Range(10.0f, 15.0f);
        }
    }
    if (scene == SceneType::GameAttack) ArrangeAttack(*asset);
    if (scene == SceneType::GameBlitz) ArrangeBlitz(*asset);

    // Comes after the arranging, so that the copies added there get the glow and the colour as
    // well.
    for (DieAsset* die : Instances<DieAsset>()) die->SetGlow(glow);
    // "Red" is looked up as "color_red". A colour without a row leaves the pieces as they are.
    if (const DPlayerColor* row = GameData::playerColor().Item("color_" + StringUtil::ToLower(color)))
        for (TroopPieceAsset* piece : Instances<TroopPieceAsset>()) piece->SetColor(row->game);
}

void PreviewSceneManager::ShowIn(Image3D& view, const Object& asset)
{
    using enum Image3D::Camera3DSetting;
    view.SetCustom(None);
    CreateNewInstance(asset, view.Container(), 1);
    // Leaves before the settings for turning and dragging, which therefore stay as they were for a
    // custom asset.
    if (_type == AssetType::Custom) return view.SetCameraSetting(StandardDice);
    view.SetTurnsItself(_type != AssetType::Dice);
    // Dice can be dragged in both directions; for the others, the 0 takes out the second.
    view.SetDragSensitivity({1, _type == AssetType::Dice ? 1 : 0});
    view.SetCameraSetting(_type == AssetType::Dice         ? StandardDice
                          : _type == AssetType::TroopPiece ? StandardTroopPiece
                                                           : StandardMapPack);
}

// Five lie on the table, two of them the defender's.
void PreviewSceneManager::ArrangeAttack(const Object& asset)
{
    struct Spot {
        float turn;
        glm::vec3 position;
    };
    static constexpr Spot spots[] = {
        {-190, {-40, 0, -10}}, {170, {-75, 0, -40}}, {-180, {-50, 0, -70}}, {-10, {40, 0, -10}}, {10, {75, 0, -40}}};
    Image3D& view = View("Game Attack");
    view.SetCustom(Image3D::Camera3DSetting::GameAttackDice);
    // ShowIn has already put one copy into this view, so four more make the five that spots needs.
    CreateNewInstance(asset, view.Container(), 4);
    for (std::size_t i = 0; i < std::size(spots); ++i) {
        Object& holder = Object::New(std::to_string(i + 1), view.Container()); // a roll moves the die in it
        holder.SetLocalPosition(spots[i].position);
        holder.SetLocalEuler({0, spots[i].turn, 0});
        _assetInstanceList[i]->SetParent(&holder);
        // Goes to the end, so the dice keep indexes 0 to 4 and the holders follow from 5. Being in
        // the list, the holders are removed with the dice.
        _assetInstanceList.emplace_back(holder);
        DieAsset* die = _assetInstanceList[i]->Get<DieAsset>();
        if (!die) continue;
        die->SetValueIndex(ZorvRandom::GetInt(0, 6));
        die->PlayAnimation(DieAsset::AnimationType::Roll);
    }
}

void PreviewSceneManager::ArrangeBlitz(const Object& asset)
{
    struct Spot {
        float turn;
        glm::vec3 position;
        int face;
    };
    static constexpr Spot spots[] = {{0, {0, 0, 0}, 5}, {-50, {15, 0, -25}, 4}, {50, {-15, 0, -25}, 3}};
    Image3D& view = View("Game Blitz");
    // With the copy from ShowIn, these make three, one for each spot.
    CreateNewInstance(asset, view.Container(), 2);
    _diceBaseRotation.clear();
    for (std::size_t i = 0; i < std::size(spots); ++i) {
        Object& copy = *_assetInstanceList[i];
        copy.SetLocalPosition(spots[i].position);
        copy.SetLocalEuler({0, spots[i].turn, 0});
        DieAsset* die = copy.Get<DieAsset>();
        if (!die) continue;
        die->SetValueIndex(spots[i].face);
        // Copies without a DieAsset add nothing here, and Instances leaves them out too, so the
        // index in Step fits this list.
        _diceBaseRotation.push_back(die->Transform().LocalRotation());
    }
    // Replaces the camera setting that ShowIn chose for the same view.
    view.SetCameraSetting(Image3D::Camera3DSetting::GameAttackTrayDice);
}

void PreviewSceneManager::Step()
{
    if (_type != AssetType::Dice) return;
    if (_scene == SceneType::GameFooter) SwayFooter();
    if (_scene != SceneType::GameBlitz) return;
    for (int i = 0; DieAsset * die : Instances<DieAsset>()) {
        DiceGroup::SwingDie(*die, i, _diceBaseRotation[std::size_t(i)], Clock::SceneGame() * 5);
        ++i;
    }
}

// The speeds are for 60 frames a second.
void PreviewSceneManager::SwayFooter()
{
    for (const Ref<Object>& copy : _assetInstanceList) {
        // A speed of 0.5 means 30 degrees a second at any frame rate, so a full swing takes 12 s.
        // The remainder keeps the angle below 360.
        _swayAngle = glm::mod(_swayAngle + _swaySpeed * float(Clock::Delta() * 60), 360.0f);
        // The sine lies between -1 and 1, so a distance of 12 swings from -12 to 12 degrees.
        const glm::vec2 turn = glm::sin(glm::radians(_swayAngle)) * _swayDistance;
        copy->SetLocalEuler({copy->LocalEuler().x, turn.x, turn.y});
    }
}

void PreviewSceneManager::AutoRotate(float rotateSpeedX, float rotateSpeedY)
{
    // The scenes of a match have the highest numbers, so this one comparison leaves out footer,
    // blitz and attack.
    if (_scene >= SceneType::GameFooter) return;
    for (Image3D* view : _image3Ds) {
        if (!view->IsEnabledInTree() || view->IsDragging()) continue;
        Object& container = *view->Container();
        if (!_autoRotate) {
            // The quaternion without any turn, with w first.
            container.SetLocalRotation({1, 0, 0, 0});
            continue;
        }
        const glm::quat now = container.LocalRotation();
        glm::quat turn = glm::angleAxis(glm::radians(rotateSpeedX), glm::vec3(0, 1, 0));
        if (_type == AssetType::Dice || _type == AssetType::Custom) {
            // now * turn takes its axis in the container's own space, so the camera's up and right
            // are brought there first. Otherwise a die that has tipped over would turn about its
            // own tilted axes. After a half turn about x, with the camera level, up becomes (0,
            // -1, 0).
            const glm::quat toLocal = glm::inverse(now) * view->GetCamera()->Self().Rotation();
            turn = glm::angleAxis(glm::radians(rotateSpeedX), toLocal * glm::vec3(0, 1, 0)) *
                   glm::angleAxis(glm::radians(rotateSpeedY), toLocal * glm::vec3(1, 0, 0));
        }
        container.SetLocalRotation(now * turn);
    }
}

void PreviewSceneManager::SetScale(float scale)
{
    for (Image3D* view : _image3Ds)
        if (view->IsEnabledInTree()) view->Self().SetLocalScale({scale, scale, 1});
}
