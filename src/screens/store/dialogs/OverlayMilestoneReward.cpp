/*
 * Stages the handing over of a reward, dice or a map pack, and confirms it with the server when
 * the player leaves. Open stores the content, OnOpenModule holds the timeline at its start, and
 * Load fetches the model or picture. Then FlyIn, Hover and RewardJump follow one another through
 * tween callbacks, and Hover sets the timeline going, whose marks call the remaining steps by way
 * of OnMark. _3DReward chooses between dice and map throughout, and _rewardContainer is whatever
 * has flown in, null until then.
 */
#include "screens/store/dialogs/OverlayMilestoneReward.h"
#include "assets/DieAsset.h"
#include "assets/Image3D.h"
#include "assets/ZorvAddressable.h"
#include "backend/Zorv.h"
#include "backend/inventory/ZorvInventory.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Telemetry.h"
#include "data/DCustom.h"
#include "data/DDice.h"
#include "data/DMap.h"
#include "data/DMapPack.h"
#include "data/DPlayerColor.h"
#include "data/DTranslation.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include "engine/canvas/Animator.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Particles.h"
#include "match/board/MapInfo.h"
#include "screens/store/looks/CustomizationScreen.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/elements/UICopy.h"
#include "ui/elements/WideOrTall.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/looks/AvatarCharacter.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"
#include <fmt/format.h>

namespace {
constexpr double flySeconds = 0.7, secondsATurn = 9, secondsBetweenHops = 5;
constexpr float revealFrom = 1; // of the timeline

// A single golden pixel, made at the first call and never freed, so its address stays good for
// materials that are given it.
const Texture& Blank()
{
    static const Texture& blank = *[] {
        Picture picture({1, 1});
        picture.At(0, 0) = {204, 138, 48, 255};
        return new Texture(std::move(picture));
    }();
    return blank;
}

// It rests in the middle of the place that the layout gives it.
Tween Hop(Object& reward, float height, double seconds)
{
    reward.SetLocalPosition({0, 0, 0}); // though the former hop isn't quite over
    return Tween::Jump(reward, {0, 0, 0}, height, seconds);
}
} // namespace

void OverlayMilestoneReward::Init()
{
    OverlayModule::Init();
    _image3D = Get<Image3D>("all/die/solid");
    _image3D->Initialize("MilestoneReward3D");
    _sequence = Get<Animator>("all");
    _character = Get<AvatarCharacter>("all/presenter");
    _sequence->Marked.Add(*this, [this](const std::string& mark) { OnMark(mark); });
    Get<HoverButton>("all/close")->Clicked.Add(*this, [this] { OnCloseClicked(); });
    Get<GenericButton>("all/button")->OnClick.Add(*this, [this] { OnButtonClicked(); });
}

// A call while it is already open is ignored, and its onClosed is never called. The unconfirmed
// item is copied, but data is kept as a pointer and must outlive the time the module is open.
void OverlayMilestoneReward::Open(const DContent& data, const ZorvStoreUnconfirmedContentItem* unconfirmedItem,
                                  Closed onClosed)
{
    if (IsModuleOpen()) return;
    _data = &data;
    _unconfirmedItem = unconfirmedItem ? std::optional(*unconfirmedItem) : std::nullopt;
    _onClosed = std::move(onClosed);
    OpenModule();
}

// Null when the reward is only being shown, so each caller needs a text, or a silence, for that
// case.
const ZorvMilestones::Item* OverlayMilestoneReward::Milestone() const
{
    return _unconfirmedItem ? Zorv::Milestones().GetMilestone(_unconfirmedItem->SourceRef()) : nullptr;
}

void OverlayMilestoneReward::OnOpenModule()
{
    _isClosing = false;
    _3DReward = dynamic_cast<const DDice*>(_data);
    _sequence->Play(_3DReward ? "dice" : "map");
    // Play picks the animation; paused at 0 it waits while the reward loads and flies in. It goes
    // on from revealFrom, either after the first hop or when a map's picture is missing.
    _sequence->Pause();
    _sequence->SetTime(0);
    const ZorvMilestones::Item* milestone = Milestone();
    Get<Label>(_3DReward ? "all/about/description" : "all/mapAbout/description")
        ->SetText(milestone ? milestone->description : "");
    for (const char* part : {"all/case", "all/caseFront", "all/die"}) Get(part)->SetActive(_3DReward);
    Get("all/map/board")->SetActive(false);
    // OnCloseModule lifts the freeze under the same name, so the two have to match.
    UIManager::current->hoverManager->EnableFreeze(Self().Name(), &Self());
    Telemetry::Get().SendEvent("MilestoneRewardOpen", {{"Reward", std::string(_data->id)}});
    Load();
}

void OverlayMilestoneReward::Load()
{
    const ZorvMilestones::Item* milestone = Milestone();
    Get<TranslationComponent>("all/button")->SetID(_3DReward ? "ui_milestone_equip" : "ui_milestone_awesome");
    if (!_3DReward) return LoadMap();
    const auto* dice = static_cast<const DDice*>(_data);
    // A milestone's own title comes first. If it is empty or there is no milestone, the name of
    // the dice is put into a general phrase.
    Get<Label>("all/about/title")
        ->SetText(milestone && !milestone->title.empty()
                      ? milestone->title
                      : UICopy::Row("ui_customization_dice_itemName")->Vars({std::string(dice->name->copy())}));
    _image3D->SetData(dice, Image3D::Camera3DSetting::StandardDice, [this](int code) { OnDiceLoaded(code); });
}

// A board without a picture isn't flown in: its name and the buttons come at once.
void OverlayMilestoneReward::LoadMap()
{
    // Only the first map of the pack gives the name and the picture. Without a map, or without
    // info for its id, the title is the pack's own name, or nothing if it has none.
    const std::vector<const DMap*> maps = static_cast<const DMapPack*>(_data)->GetMaps();
    const MapInfo* info = maps.empty() ? nullptr : MapsInfo::GetMapInfo(maps.front()->id);
    const DCustom* board = maps.empty() ? nullptr : maps.front()->Custom();
    Get<Label>("all/mapAbout/title")
        ->SetText(info ? info->GetName(Zorv::Language()) : std::string(_data->name ? _data->name->copy() : ""));
    _mapThumbnailHandle = ZorvAddressable::Load<Texture>(board ? std::string(board->thumbnail) : "");
    _mapThumbnailHandle.AddLoadListener([this](Texture* picture) {
        if (!picture) {
            _sequence->SetTime(revealFrom);
            return _sequence->Play();
        }
        Get<Image>("all/map/board/hole/picture")->SetTexture(picture);
        // Shut for now, so the board arrives without its picture; SwapBackToNormal widens it
        // later.
        Get<Rectangle>("all/map/board/hole")->SetSize({0, 0});
        Object& board = *Get("all/map/board");
        // This tilt is also one end of the rocking in AmbientAnimation, which goes from -2 to 2
        // degrees and back.
        board.SetLocalEuler({0, 0, -2});
        FlyIn(board, WideOrTall::IsTall(UIManager::Width()) ? 0.82f : 1);
    });
}

Object& OverlayMilestoneReward::Die() const
{
    return _image3D->GetDieAsset()->Transform();
}

void OverlayMilestoneReward::OnDiceLoaded(int code)
{
    if (code == Image3D::loadAborted) return; // the program ends
    DieAsset* die = code == Image3D::success ? _image3D->GetDieAsset() : nullptr;
    if (!die) {
        Log::Error(fmt::format("[OnDiceLoaded] Error loading the dice for Milestone Reward | Error: {}", code),
                   &Self());
        // Nothing is confirmed on this path; the caller only hears the code.
        return End(code);
    }
    // The copy must be taken before the next lines change the material, for SwapBackToNormal puts
    // it back.
    _material.emplace(die->GetMaterial());
    die->GetMaterial().SetTexture("_MainTex", &Blank()); // of gold, until it is revealed
    die->GetMaterial().SetFloat("_Metal", 0.8f);
    die->GetMaterial().SetFloat("_Gloss", 0.9f);
    Die().SetLocalEuler(Die().LocalEuler() + glm::vec3(0, 0, 90));
    // It lasts as long as the flight and the first hop together, 0.7 + 2 = 2.7 seconds, so the
    // faster turn in RewardJump takes over where this one ends.
    Tween::Turn(Die(), {0, 0, 540}, 2.7).SetEase(Ease::SineIn);
    _image3D->SetInteractable(false);
    FlyIn(_image3D->Self(), 1.2f);
}

// Shrinks the reward from twelve times its size to endScale and remembers it for the hops that
// follow. Both kinds of reward pass through here: for dice the container is the whole 3D view, for
// a map it is the board.
void OverlayMilestoneReward::FlyIn(Object& container, float endScale)
{
    constexpr float startScale = 12;
    _rewardContainer = container;
    container.SetActive(true);
    container.SetLocalScale({startScale, startScale, 1});
    Tween::Scale(container, endScale, flySeconds).SetEase(Ease::SineOut).OnDone([this] { Hover(); });
    Group& look = *container.Get<Group>(); // as long as it is larger than the window, it is but a gleam
    look.SetAlpha(0);
    Tween::Alpha(look, 1, flySeconds).SetEase(Ease::SineIn);
    // Half a second into the flight, 0.7 - 0.2, just before the reward reaches its final size.
    Delay(*this, flySeconds - 0.2, [this] { Get<Particles>("all/stars")->Burst(); });
}

// One calm hop with the reward still blank. When it is done, the timeline skips to revealFrom and
// runs on its own from there, while the reward makes its big jump.
void OverlayMilestoneReward::Hover()
{
    Hop(*_rewardContainer, 100, 2).SetEase(Ease::SineInOut).OnDone([this] {
        _sequence->SetTime(revealFrom);
        _sequence->Play();
        RewardJump();
    });
}

void OverlayMilestoneReward::RewardJump()
{
    if (_3DReward) Tween::Turn(Die(), {0, 0, 790}, 1).SetEase(Ease::SineInOut);
    Hop(*_rewardContainer, 300, 1.2).SetEase(Ease::BounceOut);
}

void OverlayMilestoneReward::OnMark(const std::string& mark)
{
    if (mark == "ShowCharacter") ShowCharacter();
    if (mark == "ShowDialog") ShowDialog();
    if (mark == "SwapBackToNormal") SwapBackToNormal();
    if (mark == "AmbientAnimation") AmbientAnimation();
    // Until this mark the die can't be turned by hand, and the button doesn't get the focus. A
    // map's view stays locked even now.
    if (mark == "AllowRewardInteraction") {
        _image3D->SetInteractable(_3DReward);
        UIManager::current->hoverManager->SetFocus(Get<GenericButton>("all/button"));
    }
}

void OverlayMilestoneReward::ShowCharacter()
{
    _character->Initialize(GameData::avatars().Item("AVATAR 3-M-GB"), AvatarCharacter::AnimationType::popup,
                           GameData::playerColor().color_red()->ui);
}

void OverlayMilestoneReward::ShowDialog()
{
    const ZorvMilestones::Item* milestone = Milestone();
    Object& bubble = *Get("all/banter");
    bubble.SetActive(milestone && !milestone->banter.empty());
    // The bubble is active only if there is a milestone with words, so the pointer may be used
    // below.
    if (!bubble.IsActive()) return;
    Get<Label>("all/banter/text")->SetText(milestone->banter);
    bubble.SetLocalScale({0, 0, 1});
    Tween::Scale(bubble, 1, 0.25).SetEase(Ease::BackOut);
}

// Reveals the reward: a die gets its kept material back, and a board's picture opens from 0 to
// 1100 within half a second. The kept copy is dropped either way, so a second call leaves the die
// alone.
void OverlayMilestoneReward::SwapBackToNormal()
{
    if (_3DReward && _material) _image3D->GetDieAsset()->GetMaterial() = *_material;
    _material.reset();
    if (!_3DReward) Tween::Size(*Get<Rectangle>("all/map/board/hole"), {1100, 1100}, 0.5); // from its middle outward
}

// Dice turn slowly and hop now and then; a board rocks.
void OverlayMilestoneReward::AmbientAnimation()
{
    // Nothing has flown in when a map's picture was missing, so there is nothing to move.
    if (!_rewardContainer) return;
    if (!_3DReward) {
        Tween::Rotation(*_rewardContainer, {0, 0, 2}, 2).SetEase(Ease::SineInOut).SetLoops(-1, Repeat::BackAndForth);
        Hop(*_rewardContainer, 30, 3).SetEase(Ease::SineInOut).SetLoops(-1);
        return;
    }
    // The first turn starts gently from rest, and the endless ones after it run evenly at 360 / 9
    // = 40 degrees a second. The handle also tells OnUpdate that the die is still moving by
    // itself.
    _ambientAnimation = Tween::Turn(Die(), {0, 0, 360}, secondsATurn).SetEase(Ease::SineIn).OnDone([this] {
        _ambientAnimation = Tween::Turn(Die(), {0, 0, 360}, secondsATurn).SetEase(Ease::Linear).SetLoops(-1);
    });
    Bounce();
}

// Each round waits five seconds, starts a hop and arms the next round. As a hop takes 1.2 seconds,
// the die rests about 3.8 seconds between two of them. Killing _bouncer breaks the chain.
void OverlayMilestoneReward::Bounce()
{
    _bouncer = Delay(*this, secondsBetweenHops, [this] {
        Hop(*_rewardContainer, 70, 1.2).SetEase(Ease::BounceOut);
        Bounce();
    });
}

// A hand stops the die for good.
void OverlayMilestoneReward::OnUpdate()
{
    if (!_image3D->IsDragging() || !_ambientAnimation) return;
    // Emptying the handle makes the check above fail from the next frame on, so this is done once
    // for each reveal. The bouncer has to go as well, or it would start another hop.
    _ambientAnimation = {};
    _bouncer.Kill();
    Tween::KillAll(Die());
    Tween::KillAll(_image3D->Self());
}

void OverlayMilestoneReward::OnCloseClicked()
{
    // The back key and the close button both end here, and a second press must not confirm the
    // item twice.
    if (std::exchange(_isClosing, true)) return;
    if (!_unconfirmedItem) return End(SUCCESS);
    // The module closes without waiting for the answer. The callback therefore moves into the
    // lambda, which doesn't touch this object, and the caller hears the server's result once it is
    // there.
    Zorv::Inventory().Confirm(
        [onClosed = std::exchange(_onClosed, {})](const DServerApi&, int error) {
            if (onClosed) onClosed(error);
        },
        *_unconfirmedItem);
    CloseModule();
}

void OverlayMilestoneReward::OnButtonClicked()
{
    if (_3DReward) Telemetry::Get().SendEvent("MilestoneRewardEquip", {{"Reward", std::string(_data->id)}});
    if (!_unconfirmedItem) return OnConfirmed(SUCCESS);
    // Here the module stays open behind a spinner until the server has answered, since OnConfirmed
    // still needs it.
    OverlaySpinner& spinner = *UIManager::overlay()->Spinner();
    spinner.Open(false, true, false, UICopy::Row("ui_settings_spinner_processing"));
    Zorv::Inventory().Confirm(
        [this, &spinner](const DServerApi&, int error) {
            spinner.Close();
            OnConfirmed(error);
        },
        *_unconfirmedItem);
}

// On an error a popup shows the code and the reward stays open, so the player can press again.
// After success a map simply ends, while dice lead on to the screen where they can be put on.
void OverlayMilestoneReward::OnConfirmed(int error)
{
    if (error != SUCCESS)
        return UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, false, false, {},
                                                   UICopy::Row("error_unhandled"), {std::to_string(error)});
    if (!_3DReward) return End(SUCCESS);
    CloseModule(); // home looks again when one comes back
    UIManager::Customization()->Open(CustomizationScreen::CategoryType::Dice, _data, false);
}

// The callback is taken out before closing and called last, so if it opens this module again, the
// new callback isn't overwritten or lost.
void OverlayMilestoneReward::End(int error)
{
    auto onClosed = std::exchange(_onClosed, {});
    CloseModule();
    if (onClosed) onClosed(error);
}

void OverlayMilestoneReward::OnCloseModule()
{
    _sequence->Stop();
    _ambientAnimation = {};
    _bouncer.Kill();
    _material.reset();
    if (_rewardContainer) {
        // Tweens go first, or one still running would move the container away from the pose set
        // below. Its scale is left alone, because FlyIn sets that anew.
        Tween::KillAll(*_rewardContainer);
        _rewardContainer->SetLocalRotation({1, 0, 0, 0});
        _rewardContainer->SetLocalPosition({0, 0, 0});
    }
    _rewardContainer = nullptr;
    _image3D->Unload();
    _character->Unload();
    _mapThumbnailHandle.Release();
    UIManager::current->hoverManager->DisableFreeze(Self().Name());
}
