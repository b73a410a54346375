#pragma once
#include "assets/DieAsset.h"
#include "assets/Image3D.h"
#include "ui/elements/PartFinder.h"

namespace Lab {
enum class SceneType {
    Nothing = 0,
    BlueBackground = 1,
    Shop = 2,
    Customization = 3,
    GameFooter = 4,
    GameBlitz = 5,
    GameAttack = 6,
};
enum class AssetType { Custom = 0, Dice = 1, TroopPiece = 2, MapPack = 3 };

// Shows a solid thing as the real screens do: in the store, where looks are chosen, and in a match.
class PreviewSceneManager final : public PartFinder {
public:
    void SetScene(SceneType scene, const Object* asset, AssetType type, bool autoRotate, DieAsset::GlowType glow,
                  const std::string& color);
    void SetScale(float scale);
    void AutoRotate(float rotateSpeedX, float rotateSpeedY); // degrees in this frame; not in a match
    void ClearInstanceList();

    void Created() override;
    void Step() override;
    void Destroyed() override { ClearInstanceList(); }

private:
    Image3D& View(std::string_view name) const;
    void CreateNewInstance(const Object& asset, Object* parent, int count);
    void ShowIn(Image3D& view, const Object& asset);
    void ArrangeAttack(const Object& asset);
    void ArrangeBlitz(const Object& asset);
    template <class T> std::vector<T*> Instances() const; // of this kind
    void SwayFooter();

    SceneType _scene = SceneType::Nothing;
    AssetType _type = AssetType::Custom;
    bool _autoRotate = false;
    std::vector<Image3D*> _image3Ds; // of all scenes
    std::vector<Ref<Object>> _assetInstanceList;
    std::vector<glm::quat> _diceBaseRotation; // of a blitz
    glm::vec2 _swayAngle{0}, _swaySpeed{0}, _swayDistance{0};
};
} // namespace Lab
