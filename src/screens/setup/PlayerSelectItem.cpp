/*
 * Shows one seat of the lobby as empty, waiting or active, each with an object of its own.
 * SetState animates from one to the other; Setup then fills in the player, and must come after it
 * because it reads the state. initialSetup is set whenever the seat has no player to show, and
 * makes the next avatar pop up instead of idling. Clicks on the remove and random buttons are
 * handed to the screen, which must therefore outlive the seat's use.
 */
#include "screens/setup/PlayerSelectItem.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "data/DAvatar.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "data/TweenerExtentions.h"
#include "data/ZorvUserVip.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/controls/EventSystem.h"
#include "match/MatchHost.h"
#include "match/host/MatchAccount.h"
#include "screens/profile/OverlayProfile.h"
#include "screens/setup/PlayerSelectScreen.h"
#include "ui/elements/PartFinder.h"
#include "ui/elements/PremiumUserNameUtilities.h"
#include "ui/elements/TextLabelExtentions.h"
#include "ui/elements/UICopy.h"
#include "ui/looks/AvatarCharacter.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/DepressButtonScale.h"
#include "ui/widgets/VerifiedBadge.h"

namespace {
// With its colours chosen for the player's eyes, a seat doesn't show the colour that was picked.
bool HasFixedColors()
{
    // Both are needed: a mode with an intensity of 0 changes no colours.
    const MatchAccount& account = MatchHost::Account();
    return account.ColorblindMode() != ColorblindMode::None && account.ColorblindIntensity() > 0;
}

// None for computer players and for whoever hasn't told.
const DCountry* CountryOf(const PlayerSelectInfo& player)
{
    const bool isRobot = player.type == PlayerSelectInfo::eType::Robot;
    const DCountry* country = isRobot || player.country.empty() ? nullptr : DCountry::GetCountry(player.country);
    // The entry country_XX stands for no country, so callers need to test only for null.
    return country == TranslationData::country().Item("country_XX") ? nullptr : country;
}

glm::vec4 Darker(const glm::vec4& color, float share)
{
    // Alpha stays as it is: with a share of 0.62, (1, 0.5, 0, 1) becomes (0.62, 0.31, 0, 1).
    return {glm::vec3(color) * share, color.a};
}
} // namespace

void PlayerSelectItem::Init(PlayerSelectScreen& screen)
{
    _screen = screen;
    auto part = [this]<class T>(Ref<T>& into, std::string_view path) { into = PartFinder::Get<T>(Self(), path); };
    // In the order of goStates, whose first entry, the empty state, is the one left visible at the
    // end of Init.
    const char* names[] = {"stateEmpty", "stateWaiting", "stateActive"};
    for (std::size_t i = 0; i < goStates.size(); ++i) goStates[i] = PartFinder::Get(Self(), names[i]);
    // Read before the first pop-in, which moves the object away from this position and back to it.
    activeRestPos = StateObject(eState::Active).OwnRectangle()->AnchoredPosition();
    part(imgBkg, "stateActive");
    part(_light, "stateActive/room/light");
    part(_plate, "stateActive/plate");
    part(_avatar, "stateActive/room/avatar");
    part(_avatarButton, "stateActive/btnAvatar");
    part(_nameLabel, "stateActive/plate/name");
    part(_goldGround, "stateActive/plate/gold");
    // The look to return to after a golden name, so it is noted before ShowLooks changes the
    // material.
    _plainName = FontMaterial::Find(_nameLabel->Material().Name());
    part(_rankLabel, "stateActive/plate/row/rank");
    part(_country, "stateActive/plate/row/country");
    part(_verifiedBadge, "stateActive/plate/row/badge");
    part(btnRandom, "stateActive/btnRandom");
    part(btnRemove, "btnRemove");
    part(imgRobot, "stateActive/plate/row/iconRobot");
    randomIcon = PartFinder::Get(Self(), "stateActive/btnRandom/icon");
    spinner = PartFinder::Get(Self(), "stateWaiting/iconSpinner");
    btnRemove->Clicked.Add(*this, [this] {
        // Whoever takes the seat next is new to it, and the avatar pops up.
        initialSetup = true;
        _screen->Remove(*this);
        EventSystem::EndPress(); // the next seat is here now
        GameData::audio().sfx_UiLobbyRemovePlayer()->Play();
    });
    btnRandom->Clicked.Add(*this, [this] { OnClickRandomise(); });
    _avatarButton->Clicked.Add(*this, [this] { UIManager::overlay()->Module<OverlayProfile>()->Open(_userId, false); });
    btnRemove->Self().SetActive(false);
    for (const auto& one : goStates) one->SetActive(one == goStates.front());
}

// Returns whether the seat shows someone else than at the last call with a player, by name, avatar
// or colour. For a seat that isn't active or has no player it is false, and the remembered values
// stay.
bool PlayerSelectItem::Setup(bool canRemove, bool canRandomise, int idx, const PlayerSelectInfo* player)
{
    const eGameSetupType type = Config::setupGameType();
    // A player on a locked seat lifts the lock, except in a localGroup match, where it holds
    // either way. The first seat can never be removed.
    const bool isLocked = Config::IsPlayerSlotLocked(type, idx) && (!player || type == eGameSetupType::localGroup);
    ActivateRemoveButton(_state != eState::Empty && canRemove && !isLocked && idx != 0);
    btnRandom->Self().SetActive(!Platform::isTvOS() && canRandomise && _state == eState::Active);
    if (_state != eState::Active || !player) {
        initialSetup = true;
        return false;
    }
    // Has to be compared before the three fields below are overwritten. A change of colour alone
    // doesn't count while fixed colours hide it.
    const bool isOther = player->DisplayName() != currentName || player->avatarID != currentAvatarID ||
                         (player->colorID != currentColorID && !HasFixedColors());
    currentName = player->DisplayName();
    currentAvatarID = player->avatarID;
    currentColorID = player->colorID;
    ShowLooks(*player);
    ShowSecondLine(*player);
    // Id 0 disables the avatar button, so no profile opens for computer players.
    _userId = player->type == PlayerSelectInfo::eType::Robot ? 0 : player->userId;
    _avatarButton->SetInteractable(_userId > 0);
    initialSetup = false;
    return isOther;
}

void PlayerSelectItem::ShowLooks(const PlayerSelectInfo& player)
{
    using enum AvatarCharacter::AnimationType;
    const glm::vec4 color = player.Color(), outline = player.PlayerColor().FontOutline();
    const DAvatar* avatar = DAvatar::GetAvatar(player.avatarID, true);
    // The avatar is loaded only if it is another one or the seat was just filled. Otherwise it is
    // only recoloured, and its animation isn't started anew.
    if (_avatar->Data() != avatar || initialSetup)
        _avatar->Initialize(avatar, initialSetup ? popup : idle, color);
    else
        _avatar->SetColor(color);
    imgBkg->SetColor(Darker(color, 0.62f));
    _light->SetColor(Darker(color, 1));
    _plate->SetColor(color);
    _nameLabel->SetText(player.DisplayName());
    _goldGround->Self().SetActive(player.hasGoldName);
    if (player.hasGoldName) {
        PremiumUserNameUtilities::MakeGolden(*_nameLabel, outline);
    } else {
        // The same label may have shown a golden name before, so the plain material is restored
        // before the outline is coloured.
        PremiumUserNameUtilities::RevertToDefault(*_nameLabel, *_plainName);
        _nameLabel->OwnMaterial();
        TextLabelExtentions::SetNameOutlineColor(*_nameLabel, outline);
    }
    _country->Initialize(CountryOf(player));
    _country->SetBorderColor(outline);
}

void PlayerSelectItem::ShowSecondLine(const PlayerSelectInfo& player)
{
    const bool isRobot = player.type == PlayerSelectInfo::eType::Robot;
    const auto& colors = GameData::playerColor();
    const DPlayerColor* dark[] = {colors.color_black(), colors.color_azure(), colors.color_royale(),
                                  colors.color_brown()};
    // On these four colours the text is white and the icon light; on the others the text is a dark
    // grey, 30 of 255.
    const bool isDark = std::ranges::find(dark, player.colorID, &DPlayerColor::id) != std::end(dark);
    _rankLabel->SetColor(isDark ? glm::vec4(1) : glm::vec4(30, 30, 30, 255) / 255.0f);
    imgRobot->Self().SetActive(isRobot);
    imgRobot->SetSprite(isDark ? "opt_robot" : "opt_robot_dark");
    ZorvUserVip vip;
    vip.Parse(player.vipFlag, player.vipPlatform, player.vipID, true);
    _verifiedBadge->Initialize(isRobot || vip.Flag() == ZorvUserVip::FlagType::None ? nullptr : &vip);
    if (isRobot)
        _rankLabel->SetText(UICopy::GetDifficulty(player.botSkill)->copy());
    else
        _rankLabel->SetText(CountryOf(player) ? CountryOf(player)->copy() : std::string_view());
    constexpr float aboveIt = -8, alone = -28; // the name
    // Reads the badge's active state, so it must follow the badge's Initialize. With a robot,
    // country or badge below it the name sits at -8, alone at -28. The gold ground moves along.
    const float y = isRobot || CountryOf(player) || _verifiedBadge->Self().IsActive() ? aboveIt : alone;
    _nameLabel->Place().SetAnchoredY(y);
    _goldGround->Place().SetAnchoredY(y);
}

// Only the state that is left animates out; the third one is switched off at once. Setting the
// same state again plays its entrance once more.
void PlayerSelectItem::SetState(eState state)
{
    const eState before = _state;
    _state = state;
    for (eState other : {eState::Empty, eState::Waiting, eState::Active})
        if (other != state) other == before ? DeactivateState(other) : StateObject(other).SetActive(false);
    ActivateState(state);
}

void PlayerSelectItem::ActivateState(eState state)
{
    Object& shown = StateObject(state);
    shown.SetActive(true);
    // A fade-out that is still running would switch the object off at its end. Tweens are bound to
    // what they move, so the object, its rectangle and, for the empty state, its graphic are
    // cleared separately.
    Tween::KillAll(shown);
    Tween::KillAll(*shown.OwnRectangle());
    if (state == eState::Empty) {
        Graphic& image = *shown.Get<Graphic>();
        Tween::KillAll(image);
        return image.SetColor(glm::vec4(1));
    }
    shown.SetLocalScale({0, 0, 1});
    if (state == eState::Waiting) {
        const DAnimationCurve& curve = *GameData::ani().lobbyWaitingPopIn();
        TweenerExtentions::SetCurve(Tween::Scale(shown, glm::vec3(1), curve.duration), curve, "scale");
        return;
    }
    const DAnimationCurve& curve = *GameData::ani().lobbyActivePopIn();
    // Starts 50 below the resting place and rises to it while the scale grows.
    shown.OwnRectangle()->SetAnchoredPosition(activeRestPos - glm::vec2(0, 50));
    TweenerExtentions::SetCurve(Tween::AnchoredPosition(*shown.OwnRectangle(), activeRestPos, curve.duration), curve,
                                "posY");
    TweenerExtentions::SetCurve(Tween::ScaleY(shown, 1, curve.duration), curve, "scaleY");
    TweenerExtentions::SetCurve(Tween::ScaleX(shown, 1, curve.duration), curve, "scaleX");
}

void PlayerSelectItem::DeactivateState(eState state)
{
    Object& hidden = StateObject(state);
    if (!hidden.IsActive()) return;
    Tween::KillAll(hidden);
    // Holds the object itself and not the seat, as it runs only when the animation is over.
    const auto hide = [object = Ref<Object>(hidden)] { object->SetActive(false); };
    if (state == eState::Empty) {
        Tween::Alpha(*hidden.Get<Graphic>(), 0, 0.3).OnDone(hide);
        return;
    }
    hidden.SetLocalScale(glm::vec3(1));
    if (state == eState::Waiting) {
        const DAnimationCurve& curve = *GameData::ani().lobbyWaitingPopOut();
        TweenerExtentions::SetCurve(Tween::Scale(hidden, {0, 0, 1}, curve.duration), curve, "scale").OnDone(hide);
        return;
    }
    const DAnimationCurve& curve = *GameData::ani().lobbyActivePopOut();
    TweenerExtentions::SetCurve(Tween::ScaleY(hidden, 0, curve.duration), curve, "scaleY");
    // Both scales take equally long, so one of them is enough to hide the object.
    TweenerExtentions::SetCurve(Tween::ScaleX(hidden, 0, curve.duration), curve, "scaleX").OnDone(hide);
}

void PlayerSelectItem::ActivateRemoveButton(bool isOn)
{
    removeEnabled = isOn;
    // The running animation is ended before IsActive is read, since a button popping out stays
    // active until it is done. If nothing changes, the method returns, so that repeated calls of
    // Setup don't replay the pop.
    removeBtnTween.Complete();
    Object& button = btnRemove->Self();
    if (isOn == button.IsActive()) return;
    const DAnimationCurve& curve = *GameData::ani().lobbyRemoveBtnPopIn();
    button.SetActive(true);
    button.SetLocalScale(isOn ? glm::vec3(0, 0, 1) : glm::vec3(1));
    removeBtnTween =
        TweenerExtentions::SetCurve(Tween::Scale(button, isOn ? glm::vec3(1) : glm::vec3(0, 0, 1), curve.duration),
                                    curve, isOn ? "scaleOn" : "scaleOff");
    if (!isOn) removeBtnTween.OnDone([object = Ref<Object>(button)] { object->SetActive(false); });
}

void PlayerSelectItem::OnClickRandomise()
{
    constexpr double pause = 1.25; // until the others have heard of it
    _screen->Randomise(*this);
    if (Config::SetupIsOnline()) {
        btnRandom->SetInteractable(false);
        // Bound to the button, with a reference of its own, so it doesn't depend on this seat.
        Delay(*btnRandom, pause, [button = btnRandom] { button->SetInteractable(true); });
    }
    GameData::audio().sfx_UiLobbyRefreshPlayer()->Play();
    const DAnimationCurve& curve = *GameData::ani().nameRandomiseButton();
    // The old turn is dropped and the angle reset, so that fast clicks don't leave the icon askew.
    Tween::KillAll(*randomIcon);
    randomIcon->SetLocalEuler({0, 0, 0.1f});
    TweenerExtentions::SetCurve(Tween::Turn(*randomIcon, {0, 0, 360}, curve.duration), curve, "rot");
    _avatar->SkeletonView()->PlayRandomAnimation(AvatarCharacter::AnimationType::popup, true);
}

void PlayerSelectItem::UpdateSpinner()
{
    // One turn a second, taken from the clock, so all spinners stand alike. The remainder is
    // formed in double before it is narrowed to float: 12.25 s gives -4410, and so -90 degrees.
    spinner->SetLocalEuler({0, 0, float(std::fmod(-360 * Clock::Unscaled(), 360))});
}

// Hides all three states, also the empty one that Init leaves visible, so SetState is needed
// before the seat can be seen again. Tweens are killed first, so that none goes on with a hidden
// object.
void PlayerSelectItem::Exit()
{
    for (const auto& one : goStates) {
        Tween::KillAll(*one);
        one->SetActive(false);
    }
    _state = eState::Empty;
    initialSetup = true;
    _avatar->Unload();
}
