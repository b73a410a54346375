/*
 * Shows one wearable thing at full size on one of three parts: the character, the badge or the 3D
 * stage. Initialize() must run first, since it finds those parts. SetCategory() then has to match
 * the thing given to Refresh(), because the category decides both the part that is used and the
 * type that the thing is cast to. Unload() clears all three parts and forgets the thing, so that
 * the same one can be shown again later.
 */
#include "screens/store/looks/CustomizationContent.h"
#include "assets/DieAsset.h"
#include "assets/TroopPieceAsset.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "data/DAvatar.h"
#include "data/DDice.h"
#include "data/DFrame.h"
#include "data/DPlayerColor.h"
#include "data/DTranslation.h"
#include "data/DTroopPiece.h"
#include "engine/base/Log.h"
#include "engine/canvas/Label.h"
#include "screens/store/StoreTexts.h"
#include "ui/looks/Avatar.h"
#include "ui/looks/AvatarCharacter.h"
#include <fmt/format.h>

void CustomizationContent::Initialize()
{
    _character = Get<AvatarCharacter>("character");
    _avatar = Get<Avatar>("badge");
    _image3D = Get<Image3D>("stage/solid");
    _image3D->Initialize("Customization3D");
    _image3D->SetInteractable(true);
    for (const char* part : {"character", "badge", "stage"}) Get(part)->SetActive(false);
}

AvatarSkeleton* CustomizationContent::Character() const
{
    // The character is loaded for avatars alone, so other categories have no skeleton to give.
    return _category == CategoryType::Avatar ? _character->SkeletonView() : nullptr;
}

void CustomizationContent::SetCategory(CategoryType category)
{
    if (category == _category) return;
    // Clears the old category's part before the switch, or it would stay visible beside the new
    // one, as the Show methods only turn parts on.
    Unload();
    _category = category;
}

void CustomizationContent::Refresh(const DContent* data)
{
    // Showing the same thing twice does nothing, which spares a second load and leaves a running
    // animation alone.
    if (data == _data) return;
    _data = data;
    if (!data) return Unload();
    ShowTexts();
    switch (_category) {
    case CategoryType::Avatar:
        return ShowAvatar();
    case CategoryType::Frame:
    case CategoryType::Color:
        return ShowBadge();
    case CategoryType::Dice:
        return ShowDice();
    case CategoryType::Troop:
    case CategoryType::TroopConfirmPurchase:
        return ShowTroop();
    case CategoryType::None:
        return;
    }
}

void CustomizationContent::ShowTexts()
{
    Get<Label>("about/title")->SetText(_data->name ? _data->name->copy() : "");
    Get<Label>("about/description")->SetText(_data->description ? _data->description->copy() : "");
    StoreTexts::ShowCategory(*Get<Label>("about/rarity"), *_data);
    // Player colours show no rarity.
    Get("about/rarity")->SetActive(!dynamic_cast<const DPlayerColor*>(_data));
}

void CustomizationContent::ShowAvatar()
{
    _character->Self().SetActive(true);
    // The cast is unchecked and relies on the category being Avatar only while an avatar is shown.
    _character->Initialize(static_cast<const DAvatar*>(_data), AvatarCharacter::AnimationType::popup,
                           Zorv::User().Customization().Color().ui, true);
}

void CustomizationContent::ShowBadge()
{
    // The badge starts out with all that the player wears, and the lines below replace just the
    // frame or the colour that is being looked at.
    if (!_avatar->Initialized()) _avatar->Initialize(Zorv::User().Customization().Looks(), Avatar::AnimationType::idle);
    _avatar->Self().SetActive(true);
    if (const auto* frame = dynamic_cast<const DFrame*>(_data)) _avatar->LoadFrame(frame);
    if (const auto* color = dynamic_cast<const DPlayerColor*>(_data)) _avatar->SetColor(*color);
}

void CustomizationContent::ShowDice()
{
    Get("stage")->SetActive(true);
    _image3D->SetTurnsItself(false);
    _image3D->SetDragSensitivity({1, 1});
    _image3D->SetData(static_cast<const DDice*>(_data), Image3D::Camera3DSetting::StandardDice, [this](int code) {
        // An aborted load is no error, so it ends without a log entry.
        if (code == Image3D::loadAborted) return;
        DieAsset* die = _image3D->GetDieAsset();
        if (code == Image3D::success && die) return die->SetGlow(DieAsset::GlowType::Idle);
        Log::Error(fmt::format("[OnDiceLoaded] Could not load dice | ID: {}", _data ? _data->id : ""), &Self());
    });
}

void CustomizationContent::ShowTroop()
{
    using enum Image3D::Camera3DSetting;
    Get("stage")->SetActive(true);
    _image3D->SetTurnsItself(true);
    // Pieces can be dragged sideways only, while dice turn on both axes.
    _image3D->SetDragSensitivity({1, 0});
    _image3D->SetData(
        static_cast<const DTroopPiece*>(_data),
        _category == CategoryType::Troop ? StandardTroopPiece : ConfirmPurchaseTroopPiece, [this](int code) {
            if (code == Image3D::loadAborted) return;
            TroopPieceAsset* piece = _image3D->GetTroopPieceAsset();
            if (code == Image3D::success && piece) {
                piece->Self().SetLocalPosition(piece->Data()->posOffset); // or some would float over the stage
                return piece->SetColor(Zorv::User().Customization().Color().game);
            }
            // The callback reads the current thing, which may be none by the time it runs, hence
            // the empty ID.
            Log::Error(fmt::format("[OnTroopLoaded] Could not load troop | ID: {}", _data ? _data->id : ""), &Self());
        });
}

void CustomizationContent::Unload()
{
    _data = nullptr;
    _character->Unload();
    if (_avatar->Initialized()) _avatar->Unload();
    _image3D->Unload();
    for (const char* part : {"character", "badge", "stage"}) Get(part)->SetActive(false);
}
