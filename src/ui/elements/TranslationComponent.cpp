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
    _lastValidIndex = TranslationData::copy().IndexOf(&copy);
    Check();
}

void TranslationComponent::SetParam(int index, std::string value)
{
    if (std::size_t(index) < _parameters.size()) {
        _parameters[std::size_t(index)] = std::move(value);
    } else {
        if (_parameters.size() < std::size_t(index)) _parameters.resize(std::size_t(index));
        _parameters.push_back(std::move(value));
    }
    Check();
}

void TranslationComponent::ForceText(std::string_view text)
{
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
    const auto& table = TranslationData::copy();
    const DTranslation* row = table.Item(_lastValidIndex);
    if (!row || row->UpperID() != UpperID()) { // of rows whose keys differ only in their letters' case, the last counts
        row = table.FindLast([this](const DTranslation& one) { return one.UpperID() == UpperID(); });
        if (!row) return Log::Error("Unable to find copy of ID: " + _id, &Self());
        _lastValidIndex = table.IndexOf(row);
    }
    _isValid = true;
    SetValue(_parameters.empty() ? std::string(row->copy()) : row->Vars(_parameters));
}

// The label beside it, else a button's caption, else a field.
void TranslationComponent::EnsureTextComponent()
{
    if (_richText || _inputField) return;
    _richText = Self().Get<Label>();
    if (!_richText && Self().Get<Button>()) {
        auto captions = Self().GetBelow<Label>(Inactive::Include);
        if (!captions.empty()) _richText = captions.front();
    }
    if (!_richText) _inputField = Self().Get<TextField>();
}
