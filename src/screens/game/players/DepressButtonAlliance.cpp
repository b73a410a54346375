/*
 * Shows one of nine looks on an alliance button and lets it sink while it is pressed. SetState
 * swaps the looks and SetupPlayer colours them; either finds the parts first if it comes before
 * Created. CanPress decides from the state whether a press reaches HoverButton, and Depress moves
 * the container that holds all the looks.
 */
#include "screens/game/players/DepressButtonAlliance.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Label.h"
#include "match/players/Player.h"
#include "ui/elements/PartFinder.h"

using Look = DepressButtonAlliance::eAllianceButtonState;

void DepressButtonAlliance::Created()
{
    HoverButton::Created();
    Init();
}

void DepressButtonAlliance::Init()
{
    // Same order as eAllianceButtonState, whose values index _buttonStates: Blocked is 4 and finds
    // names[4]. A new state needs its place in both, and a larger array.
    constexpr std::array names = {"Default",   "Requested", "Pending",  "Accepted", "Blocked",
                                  "BlockedBy", "Inactive",  "Defeated", "Disabled"};
    _container = PartFinder::Get(Self(), "button");
    for (std::size_t i = 0; i < names.size(); ++i) {
        _buttonStates[i] = PartFinder::Get(*_container, names[i]);
        _buttonStates[i]->SetActive(i == std::size_t(*_buttonState));
    }
}

void DepressButtonAlliance::SetState(Look newState)
{
    if (!_container) Init();
    if (newState == *_buttonState) return;
    _buttonStates[std::size_t(*_buttonState)]->SetActive(false);
    _buttonState = newState;
    _buttonStates[std::size_t(newState)]->SetActive(true);
}

void DepressButtonAlliance::ResetState()
{
    _tween.Complete();
    SetState(Look::Default);
    // Completing a tween that was pressing down leaves the scale at 0.95, so the full size is set
    // here.
    _container->SetLocalScale(glm::vec3(1));
}

// What can be pressed has the player's colour, a little darker than the face beside it, so that the text stands out.
void DepressButtonAlliance::SetupPlayer(Player& player)
{
    constexpr float light = 0.82f;
    if (!_container) Init();
    for (Look state : {Look::Default, Look::Accepted}) {
        const Object& look = *_buttonStates[std::size_t(state)];
        look.Get<Graphic>()->SetColor({glm::vec3(player.PlayerColor().UI()) * light, 1});
        FontMaterial& material = PartFinder::Get<Label>(look, "Text")->OwnMaterial();
        // Read, changed and set back as a whole, so that everything but the outline stays as it
        // was.
        FontMaterial::Values values = material.Get();
        values.outlineColor = player.PlayerColor().FontOutline();
        material.Set(values);
    }
}

bool DepressButtonAlliance::CanPress() const
{
    using enum eAllianceButtonState;
    const Look state = *_buttonState;
    // Disabled passes too, so a click in that state still goes on to HoverButton.
    return state == Default || state == Pending || state == Accepted || state == Disabled;
}

void DepressButtonAlliance::OnPointerDown(const PointerEvent& event)
{
    if (!CanPress()) return;
    HoverButton::OnPointerDown(event);
    Depress(true);
}

void DepressButtonAlliance::OnPointerUp(const PointerEvent& event)
{
    // Not guarded by CanPress: the state may change while the button is held, and it still has to
    // rise.
    HoverButton::OnPointerUp(event);
    Depress(false);
}

void DepressButtonAlliance::OnClick(const PointerEvent& event)
{
    if (CanPress()) HoverButton::OnClick(event);
}

void DepressButtonAlliance::OnSubmit()
{
    if (CanPress()) HoverButton::OnSubmit();
}

void DepressButtonAlliance::Depress(bool isDown)
{
    constexpr float scaleDown = 0.95f;
    const DAnimationCurve& row = *GameData::ani().bouncingButtons();
    // The earlier move is finished before the next one starts. Going down takes a quarter of the
    // row's duration: with 0.4 it is 0.1 down and 0.4 up.
    _tween.Complete();
    _tween = TweenerExtentions::SetCurve(
        Tween::Scale(*_container, isDown ? scaleDown : 1, row.duration * (isDown ? 0.25f : 1)), row, "scale");
}

void DepressButtonAlliance::Destroyed()
{
    HoverButton::Destroyed();
    // The tweens run on the container, not on this object, so they are ended there.
    if (_container) Tween::KillAll(*_container);
}
