#pragma once
#include "core/values/EnumUtil.h"
#include "data/DTranslation.h"
#include "ui/widgets/GenericButton.h"

// Steps through values with an arrow on either side. It counts; its owner hears of each step and sets the text.
class MultiSelect final : public UIComponent {
public:
    Event<int> OnPressed; // -1 or 1; the new value is there already

    // Steps through the members of an enumeration, whatever numbers they have.
    template <class E>
        requires std::is_enum_v<E>
    void Setup(E currentValue, std::string_view text);
    void Setup(int currentValue, int collectionSize, std::string_view text); // from 0; a size of 0 has no ends

    int CurrentValue() const { return _currentValue; }
    void SetCurrentValue(int value) { _currentValue = value; }
    int CollectionSize() const { return _collectionSize; }
    bool IsCurrentValueLegal() const; // a member of the enumeration, if there is one
    GenericButton* LeftButton() const { return _leftButton.Get(); }
    GenericButton* RightButton() const { return _rightButton.Get(); }
    void SetCurrentText(const DTranslation& text) { SetCurrentText(text.copy()); }
    void SetCurrentText(std::string_view text);
    void SetInteractable(bool interactable);

    void Read(const LayoutNode& settings) override;
    void Created() override;

private:
    void Press(int way);

    Ref<GenericButton> _leftButton, _rightButton;
    Ref<Label> _currentText;
    int _currentValue = 0, _collectionSize = 0;
    std::vector<int> _members; // of the enumeration
};

template <class E>
    requires std::is_enum_v<E>
void MultiSelect::Setup(E currentValue, std::string_view text)
{
    _members.clear();
    for (const auto& name : EnumNames<E>) _members.push_back(int(name.value));
    _currentValue = int(currentValue);
    SetCurrentText(text);
}
