#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "engine/controls/Selectable.h"

// A text to write in: one line, or several that break by themselves and scroll.
class TextField : public Selectable,
                  public ClickHandler,
                  public SubmitHandler,
                  public CancelHandler,
                  public DragHandler {
public:
    Event<const std::string&> ValueChanged;
    // Once at the end of an edit; cancelled by Escape, which brings the former text back.
    Event<const std::string&, bool> EditEnded;

    const std::string& Value() const { return _value; }
    void SetValue(std::string_view text);         // raises the event if that changes it
    void SetValueSilently(std::string_view text); // never does
    const std::string& Placeholder() const { return _placeholderText; }
    void SetPlaceholder(std::string_view text); // seen while it is empty
    bool IsMasked() const { return _isMasked; }
    void SetMasked(bool masked); // shows dots
    bool IsReadOnly() const { return _isReadOnly; }
    void SetReadOnly(bool readOnly); // with a colour of its own
    int Limit() const { return _limit; }
    void SetLimit(int units) { _limit = units; } // of UTF-16; 0 is none
    bool HasFocus() const { return _hasFocus; }  // it is being edited
    void Edit();                                 // gives it the focus
    Label* TextLabel() const { return _text.Get(); }

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void Disabled() override;
    void Step() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnClick(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnSelect(const SelectEvent& event) override;
    void OnDeselect() override;
    void OnMove(Direction direction) override;
    void OnSubmit() override;
    void OnCancel() override;

private:
    void Set(std::string_view text, bool tells);
    void End(bool cancelled);
    void Write(std::string_view text); // in place of what is marked
    void Press(const Input::EditKey& key);
    void MoveCaret(uint32_t to, bool marks);
    uint32_t Beside(uint32_t at, int way, bool wholeWord = false) const;
    uint32_t ShownByte(uint32_t byte) const; // of the text that is seen, which may be dots
    uint32_t ByteAt(glm::vec2 place) const;  // in the text's own space
    uint32_t ByteUnder(glm::vec2 pixel) const;
    void Show();
    void Slide(glm::vec2 caret);
    void ShowCaret();
    void ShowMarked();
    Shape& AddBar(const char* name);
    std::string Fitting(std::string_view text, int room) const;

    std::string _value, _placeholderText;
    Fresh<std::string> _before;
    bool _isMasked = false, _isReadOnly = false;
    int _limit = 0, _lines = 1;
    Fresh<bool> _hasFocus;
    Fresh<uint32_t> _caret, _mark; // bytes; what lies between them is marked
    Fresh<double> _lastTouched;
    Ref<Label> _text, _placeholder;
    Ref<Shape> _caretLine;
    std::vector<Ref<Shape>> _marked; // a bar a line
    Ref<Object> _focusSign;          // seen while it has the focus
    std::string _style = "body";
    glm::vec4 _inset{18, 0, 18, 0};
};
