#pragma once
#include "ui/elements/UIComponent.h"
#include <string>
#include <vector>

class DTranslation;
class Label;
class TextField;

// Shows a row of the interface texts on the label, button or field beside it, again whenever its screen is entered, so
// that a change of language reaches every text. In layouts: <Label copy="ui_home_btnSinglePlayer"/>.
class TranslationComponent final : public UIComponent {
public:
    const std::string& ID() const { return _id; }
    bool IsValid() const { return _isValid; } // the last Check found the key
    const std::string& UpperID();
    Label* RichText() const { return _richText.Get(); }
    TextField* InputField() const { return _inputField.Get(); }

    void SetID(std::string_view id); // keys match in any letter case
    void Set(const DTranslation& copy);
    void SetParam(int index, std::string value); // for {0}, {1}…; what people wrote goes through Literal first
    void ForceText(std::string_view text);       // without a key
    void SetColor(const glm::vec4& color);

    void Check();
    void SetValue(std::string_view value);

    void Read(const LayoutNode& settings) override;
    void Enabled() override { Check(); }

private:
    void EnsureTextComponent();

    std::string _id, _upperId;
    bool _isValid = false;
    std::vector<std::string> _parameters;
    const DTranslation* _row = nullptr; // found last
    Ref<Label> _richText;
    Ref<TextField> _inputField;
};
