/*
 * Finds the translation row for a key and writes its text to a label or field. Read only stores
 * the key; Check does the work, on enabling and after each change of key or parameter. The row and
 * the text component are remembered once found, so later checks just write the text again.
 */
#include "ui/elements/TranslationComponent.h"
#include "data/TranslationData.h"
#include "engine/base/Log.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/controls/Button.h"
#include "engine/controls/TextField.h"

void TranslationComponent::Read(const LayoutNode& settings)
{
    settings.Read("copy", _id);
}

const std::string& TranslationComponent::UpperID()
{
    // An empty _upperId means that it isn't worked out yet; SetID clears it so that the next call
    // derives it from the new key.
    if (_upperId.empty() && !_id.empty()) {
        DTranslation key;
        key.id = _id;
        _upperId = key.UpperID();
    }
    return _upperId;
}

void TranslationComponent::SetID(std::string_view id)
{
    _id = id;
    _upperId.clear();
    Check();
}

void TranslationComponent::Set(const DTranslation& copy)
{
    _id = copy.id;
    _upperId = copy.UpperID();
    // Only the address is kept, so the row must outlive its use here. Its key matches, so Check
    // skips the search.
    _row = &copy;
    Check();
}

void TranslationComponent::SetParam(int index, std::string value)
{
    if (std::size_t(index) < _parameters.size()) {
        _parameters[std::size_t(index)] = std::move(value);
    } else {
        // Gaps are filled with empty texts: SetParam(2, "x") on an empty list leaves 0 and 1
        // empty. The index must not be negative, as the cast would make it huge.
        if (_parameters.size() < std::size_t(index)) _parameters.resize(std::size_t(index));
        _parameters.push_back(std::move(value));
    }
    Check();
}

void TranslationComponent::ForceText(std::string_view text)
{
    // With the key empty, Check stops early, so the forced text isn't overwritten when the
    // component is enabled again.
    SetID("");
    SetValue(text);
}

void TranslationComponent::SetColor(const glm::vec4& color)
{
    EnsureTextComponent();
    if (_richText)
        _richText->SetColor(color);
    else if (_inputField && _inputField->TextLabel())
        _inputField->TextLabel()->SetColor(color);
}

void TranslationComponent::SetValue(std::string_view value)
{
    EnsureTextComponent();
    if (_richText)
        _richText->SetText(value);
    else if (_inputField)
        _inputField->SetValue(value);
}

void TranslationComponent::Check()
{
    _isValid = false;
    if (_id.empty()) return;
    if (!_row || _row->UpperID() != UpperID()) {
        // Of rows whose keys differ only in their letters' case, the last counts.
        auto isMeant = [this](const DTranslation& row) { return row.UpperID() == UpperID(); };
        _row = TranslationData::copy().FindLast(isMeant);
        if (!_row) _row = TranslationData::extra().FindLast(isMeant);
        // The text stays as it was, and IsValid is false.
        if (!_row) return Log::Error("Unable to find copy of ID: " + _id, &Self());
    }
    _isValid = true;
    SetValue(_parameters.empty() ? std::string(_row->copy()) : _row->Vars(_parameters));
}

// The label beside it, else a button's caption, else a field.
void TranslationComponent::EnsureTextComponent()
{
    if (_richText || _inputField) return;
    _richText = Self().Get<Label>();
    if (!_richText && Self().Get<Button>()) {
        // Hidden captions count too, so a button whose caption is switched off still gets its
        // text.
        auto captions = Self().GetBelow<Label>(Inactive::Include);
        if (!captions.empty()) _richText = captions.front();
    }
    if (!_richText) _inputField = Self().Get<TextField>();
}
