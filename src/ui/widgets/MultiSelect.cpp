/*
 * Counts a value up or down from two arrow buttons, wraps it at the ends, then raises OnPressed
 * and plays a sound. The owner answers with SetCurrentText. Created needs both buttons linked by
 * Read.
 */
#include "ui/widgets/MultiSelect.h"
#include "core/values/ArrayUtil.h"
#include "data/GameData.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include <algorithm>

void MultiSelect::Created()
{
    _leftButton->OnClick.Add(*this, [this] { Press(-1); });
    _rightButton->OnClick.Add(*this, [this] { Press(1); });
    // However far apart they are, one leads to the other.
    _leftButton->Button()->SetNavigation({.right = _rightButton->Button()});
    _rightButton->Button()->SetNavigation({.left = _leftButton->Button()});
}

void MultiSelect::Setup(int currentValue, int collectionSize, std::string_view text)
{
    _currentValue = currentValue;
    _collectionSize = collectionSize;
    SetCurrentText(text);
}

bool MultiSelect::IsCurrentValueLegal() const
{
    // Without an enumeration every number is legal.
    return _members.empty() || ArrayUtil::Contains(_members, _currentValue);
}

void MultiSelect::Press(int way)
{
    _currentValue += way;
    // With a size of 5, a step on from 4 gives 0 and a step back from 0 gives 4.
    if (_collectionSize != 0) {
        if (way > 0 && _currentValue >= _collectionSize) _currentValue = 0;
        if (way < 0 && _currentValue < 0) _currentValue = _collectionSize - 1;
    }
    // For an enumeration with members 0 to 3, stepping back from 0 gives -1, which becomes 3;
    // stepping on from 3 gives 4, which becomes 0.
    if (!IsCurrentValueLegal()) _currentValue = way > 0 ? 0 : *std::max_element(_members.begin(), _members.end());
    OnPressed.Raise(way);
    GameData::audio().sfx_UiSettingsButtonToggle()->Play();
}

void MultiSelect::SetCurrentText(std::string_view text)
{
    _currentText->SetText(text);
}

void MultiSelect::SetInteractable(bool interactable)
{
    for (GenericButton* arrow : {_leftButton.Get(), _rightButton.Get()}) {
        arrow->Button()->SetInteractable(interactable);
        // The arrows are switched through their pressable parts, which leaves the icons as they
        // were, so they are faded here.
        if (arrow->Icon()) arrow->Icon()->SetAlpha(interactable ? 1 : 0.3f);
    }
}

void MultiSelect::Read(const LayoutNode& settings)
{
    settings.Link("left-button", _leftButton);
    settings.Link("right-button", _rightButton);
    settings.Link("value-text", _currentText);
}
