#pragma once
#include "engine/scene/Tween.h"
#include "ui/elements/UIComponent.h"

class AvatarCharacter;
class Button;
class CountryFlag;
class DAnimationCurve;
class DepressButtonScale;
class Image;
class FontMaterial;
class Label;
class PlayerSelectInfo;
class PlayerSelectScreen;
class VerifiedBadge;

// One of the six seats on the screen of the players: empty, waiting for somebody, or taken.
class PlayerSelectItem final : public UIComponent {
public:
    enum class eState { Empty = 0, Waiting = 1, Active = 2 };

    void Init(PlayerSelectScreen& screen);
    // Shows who sits there, or nobody. True when a taken seat looks other than before.
    bool Setup(bool canRemove, bool canRandomise, int idx, const PlayerSelectInfo* player);
    eState state() const { return _state; }
    void SetState(eState state);                                    // taken again, it comes up again
    bool IsShown() const { return StateObject(_state).IsActive(); } // not since the screen was left
    void UpdateSpinner();
    void Exit();

    Label* NameLabel() const { return _nameLabel.Get(); }
    DepressButtonScale& RemoveButton() const { return *btnRemove; }
    bool IsRemoveEnabled() const { return removeEnabled; }

private:
    Object& StateObject(eState state) const { return *goStates[std::size_t(state)]; }
    void ActivateState(eState state);
    void DeactivateState(eState state);
    void ActivateRemoveButton(bool isOn);
    void ShowLooks(const PlayerSelectInfo& player);
    void ShowSecondLine(const PlayerSelectInfo& player);
    void OnClickRandomise();

    FontMaterial* _plainName = nullptr; // how names look that aren't golden
    Ref<PlayerSelectScreen> _screen;
    std::array<Ref<Object>, 3> goStates; // by eState
    Ref<AvatarCharacter> _avatar;
    Ref<Button> _avatarButton;
    int64_t _userId = 0; // whose profile it opens
    Ref<CountryFlag> _country;
    Ref<VerifiedBadge> _verifiedBadge;
    Ref<Graphic> _goldGround;          // of a golden name, which no seat's colour suits
    Ref<Label> _nameLabel, _rankLabel; // the second says how good a computer player is, or where a person comes from
    Ref<DepressButtonScale> btnRemove, btnRandom;
    Ref<Image> imgRobot;
    Ref<Object> randomIcon, spinner;
    Ref<Graphic> imgBkg, _plate, _light;
    glm::vec2 activeRestPos{0};
    Tween removeBtnTween;
    std::vector<Tween> activeTween;

    bool removeEnabled = false, initialSetup = true;
    std::string currentName, currentColorID, currentAvatarID; // as last shown
    eState _state = eState::Empty;
};
