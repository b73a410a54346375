#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "engine/controls/Selectable.h"
#include <array>

// One line of text to write in, or one that wraps.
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
    void SetReadOnly(bool readOnly);            // with a colour of its own
    bool HasFocus() const { return _hasFocus; } // it is being edited
    void Edit();                                // gives it the focus
    Label* TextLabel() const { return _text.Get(); }

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void Disabled() override;
    void RectChanged() override { ShowCaret(); }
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
    uint32_t ByteAt(glm::vec2 pixel) const;
    uint32_t ByteAtPlace(glm::vec2 place) const; // of the text's own space
    glm::vec2 PlaceOf(uint32_t byte) const;
    bool MoveByLine(int way); // false: there is none
    void Show();
    void ShowCaret();
    glm::vec2 Slide(glm::vec2 caret, float height) const;
    void ShowMarked(glm::vec2 from, glm::vec2 to, float height);
    std::string Fitting(std::string_view text, int room) const;

    std::string _value, _placeholderText;
    Fresh<std::string> _before;
    bool _isMasked = false; // shows dots
    bool _isReadOnly = false, _wraps = false;
    int _limit = 0; // of UTF-16 units; 0 is none
    Fresh<bool> _hasFocus;
    Fresh<uint32_t> _caret, _mark; // bytes; what lies between them is marked
    Fresh<double> _lastTouched;
    Ref<Label> _text, _placeholder;
    Ref<Shape> _caretLine;
    std::array<Ref<Shape>, 3> _marked; // on the first line, on those between, and on the last
    Ref<Object> _focusSign;            // seen while it has the focus
    std::string _style = "body";
    glm::vec4 _inset{18, 0, 18, 0};
    glm::vec2 _alignment{0, 0.5f}; // of a single line
};
