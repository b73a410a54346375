#pragma once
#include "assets/Image3D.h"
#include "backend/inventory/ZorvCustomization.h"
#include "ui/elements/PartFinder.h"

class Avatar;
class AvatarCharacter;
class AvatarSkeleton;
class DContent;

// Shows one thing to wear as large as it can be, with its name and a few words: the figure of an avatar, the player's
// own portrait in a frame or colour, dice and pieces to be turned by hand.
class CustomizationContent final : public PartFinder {
public:
    using CategoryType = ZorvCustomization::CategoryType;

    void Initialize();
    void SetCategory(CategoryType category);
    void Refresh(const DContent* data); // none shows nothing
    void Unload();

    const DContent* Data() const { return _data; }
    Image3D& View() const { return *_image3D; }
    AvatarSkeleton* Character() const; // or none

private:
    void ShowTexts();
    void ShowAvatar();
    void ShowBadge();
    void ShowDice();
    void ShowTroop();

    CategoryType _category = CategoryType::None;
    Ref<AvatarCharacter> _character;
    Ref<Avatar> _avatar;
    Ref<Image3D> _image3D;
    const DContent* _data = nullptr;
};
