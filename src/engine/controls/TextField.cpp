/*
 * Edits a UTF-8 text with a caret and a mark, both byte offsets into the value, and draws it with
 * labels and bars that slide inside a masked view. Edit begins and End finishes; between them Step
 * feeds keys to Press and typed text to Write. Text from outside passes through Fitting in Set or
 * Write. ShowCaret then lays out text, caret and marked bars, while PlaceOf and ByteAtPlace
 * translate between bytes of the value and places on the label, also when dots are shown instead.
 */
#include "engine/controls/TextField.h"
#include "engine/base/Clock.h"
#include "engine/base/Device.h"
#include "engine/base/Maths.h"
#include "engine/base/Utf8.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Mask.h"
#include "engine/controls/EventSystem.h"
#include <algorithm>
#include <unicode/ubrk.h>
#include <unicode/utext.h>

namespace {
constexpr std::string_view dot = "\u2022";
constexpr glm::vec4 readOnlyColor{1, 1, 1, 0.55f};

// The nearest edge of a character as people see it, or of a word, on one side of a byte.
uint32_t Edge(std::string_view text, uint32_t at, int way, bool wholeWord)
{
    UErrorCode error = U_ZERO_ERROR;
    // The iterators and the text handle are kept between calls and shared by all fields, so two
    // calls must not run at once.
    static UBreakIterator* const characters = ubrk_open(UBRK_CHARACTER, "en", nullptr, 0, &error);
    static UBreakIterator* const words = ubrk_open(UBRK_WORD, "en", nullptr, 0, &error);
    static UText* source = nullptr;
    // The handle is reused and refers to the text without copying it. Over UTF-8 its positions are
    // bytes, so the edges fit the caret directly.
    source = utext_openUTF8(source, text.data(), int64_t(text.size()), &error);
    UBreakIterator* breaks = wholeWord ? words : characters;
    ubrk_setUText(breaks, source, &error);
    if (U_FAILURE(error)) return at;
    int32_t edge = way < 0 ? ubrk_preceding(breaks, int32_t(at)) : ubrk_following(breaks, int32_t(at));
    // Past the last edge the answer is the start or the end of the text.
    return edge == UBRK_DONE ? (way < 0 ? 0 : uint32_t(text.size())) : uint32_t(edge);
}
} // namespace

void TextField::SetValue(std::string_view text)
{
    Set(text, true);
}

void TextField::SetValueSilently(std::string_view text)
{
    Set(text, false);
}

void TextField::Set(std::string_view text, bool tells)
{
    std::string fitting = Fitting(text, _limit);
    if (fitting == _value) return;
    _value = std::move(fitting);
    // A shorter text pulls the caret back to its end, and nothing stays marked.
    _caret = std::min(*_caret, uint32_t(_value.size()));
    _mark = _caret;
    Show();
    // Listeners get a copy, so one that sets the value again doesn't change the string under the
    // others.
    if (tells) ValueChanged.Raise(std::string(_value));
}

// No controls, and never half a character.
std::string TextField::Fitting(std::string_view text, int room) const
{
    std::string fitting;
    int units = 0;
    for (uint32_t at = 0; at < text.size();) {
        uint32_t begin = at;
        char32_t character = Utf8::Next(text, at);
        const bool isBreak = _wraps && character == '\n'; // between paragraphs that were copied
        if ((character < 0x20 && !isBreak) || character == 0x7f) continue;
        // Counts as UTF-16 does: with a limit of 5, two letters, an emoji and two letters make 1,
        // 2, 4, 5, 6, so the last letter is dropped. Room is what the limit leaves; without a
        // limit it isn't looked at.
        units += character > 0xffff ? 2 : 1;
        if (_limit > 0 && units > room) break;
        // A line break becomes a blank, and what decodes to U+FFFD is written with that
        // character's own bytes instead of being copied.
        fitting += isBreak ? " " : character == 0xfffd ? "\ufffd" : text.substr(begin, at - begin);
    }
    return fitting;
}

void TextField::SetPlaceholder(std::string_view text)
{
    _placeholderText = text;
    Show();
}

void TextField::SetReadOnly(bool readOnly)
{
    _isReadOnly = readOnly;
    Show();
}

void TextField::Read(const LayoutNode& settings)
{
    Selectable::Read(settings);
    settings.Read("value", _value);
    settings.Read("placeholder", _placeholderText);
    settings.Read("masked", _isMasked);
    settings.Read("read-only", _isReadOnly);
    settings.Read("limit", _limit);
    settings.Read("wraps", _wraps);
    // Created builds the parts from style, inset and wraps, so these must be read before it to
    // show there.
    settings.Read("style", _style);
    settings.Read("inset", _inset);
    settings.ReadAlignment("align", _alignment);
    settings.Link("focus-sign", _focusSign);
}

void TextField::Created()
{
    Selectable::Created();
    if (_text) return; // a copy
    Object& view = Object::New("view", &Self());
    Rectangle& room = view.Add<Rectangle>();
    room.Fill();
    // The view reaches 2 units past the inset at left and right and the text starts 2 inside it.
    // With an inset of 18 the text still begins at 18, and the caret has room at the ends.
    room.SetOffsets({_inset.x - 2, _inset.w}, {-_inset.z + 2, -_inset.y});
    view.Add<Mask>();
    const glm::vec2 origin{0, _wraps ? 1 : 0.5f}; // of all that slides
    auto bar = [&](const char* name) -> Shape& {
        Shape& shape = Object::New(name, &view).Add<Shape>();
        shape.SetTakesPointer(false);
        shape.Place().SetAnchors(origin);
        shape.Place().SetPivot({0, 0.5f});
        return shape;
    };
    auto label = [&](const char* name) -> Label& {
        Label& made = Object::New(name, &view).Add<Label>();
        // PlaceOf hands byte offsets to the label, so its text must stay byte for byte what was
        // set; tags taken out would shift the caret.
        made.SetReadsTags(false);
        made.SetStyle(_style);
        made.SetWraps(_wraps);
        if (_wraps) made.SetAlignment(origin);
        made.Place().SetAnchors(_wraps ? origin : glm::vec2(0), {0, 1});
        made.Place().SetPivot(origin);
        made.Place().SetAnchoredPosition({2, 0});
        return made;
    };
    for (auto& marked : _marked) {
        marked = bar("marked");
        marked->SetColor({0.25f, 0.6f, 0.85f, 0.6f});
    }
    _placeholder = label("placeholder");
    _placeholder->SetAlpha(0.5f);
    _placeholder->Place().Fill(2); // it shrinks where a language needs more room
    _placeholder->SetSmallestSize(18);
    if (!_wraps) _placeholder->SetAlignment(_alignment);
    _text = label("text");
    _caretLine = bar("caret");
    _caretLine->SetColor(_text->Color());
    Show();
}

void TextField::Disabled()
{
    Selectable::Disabled();
    // Ends without cancelling: what was typed stays, and the input leaves its writing mode.
    if (_hasFocus) End(false);
}

void TextField::Show()
{
    // Setters may come before Created has made the labels; it calls this again at its end.
    if (!_text) return;
    std::string shown = _value;
    if (_isMasked) {
        shown.clear();
        for (uint32_t at = 0; at < _value.size(); Utf8::Next(_value, at)) shown += dot;
    }
    _text->SetText(shown);
    _text->SetTint(_isReadOnly ? readOnlyColor : glm::vec4(1));
    _placeholder->SetText(_placeholderText);
    _placeholder->Self().SetActive(_value.empty());
    ShowCaret();
}

glm::vec2 TextField::PlaceOf(uint32_t byte) const
{
    if (!_isMasked) return _text->CaretPlace(byte);
    // A dot takes 3 bytes. In a masked "aé" the caret at byte 3 stands after two characters, so
    // the label is asked for byte 6; ByteAtPlace goes the other way, from 6 to 2 characters to
    // byte 3.
    uint32_t dots = 0;
    for (uint32_t at = 0; at < byte; Utf8::Next(_value, at)) dots += uint32_t(dot.size());
    return _text->CaretPlace(dots);
}

uint32_t TextField::ByteAt(glm::vec2 pixel) const
{
    return ByteAtPlace(_text->Place().FromPixel(pixel));
}

uint32_t TextField::ByteAtPlace(glm::vec2 place) const
{
    uint32_t shown = _text->CaretAt(place), at = 0;
    if (!_isMasked) return shown;
    for (shown /= uint32_t(dot.size()); shown > 0; --shown) Utf8::Next(_value, at);
    return at;
}

void TextField::ShowCaret()
{
    if (!_text || !_caretLine) return;
    Rectangle& text = _text->Place();
    // The size comes first because Slide reads it, and the new position before caret and bars,
    // which add it to their own.
    if (_wraps)
        text.SetSize({text.Above()->Width() - 4, _text->PreferredSize(text.Above()->Width() - 4).y});
    else
        text.SetWidth(_text->PreferredSize().x + 1);
    const glm::vec2 caret = PlaceOf(_caret), mark = PlaceOf(_mark);
    const float height = _text->FontSize() * 1.15f;
    text.SetAnchoredPosition(Slide(caret, height));
    if (_focusSign) _focusSign->SetActive(_hasFocus);
    _caretLine->Place().SetSize({std::max(2.0f, height * 0.06f), height});
    _caretLine->Place().SetAnchoredPosition(caret + text.AnchoredPosition() - glm::vec2(1, 0));
    // Blinks once a second, seen for the first 0.55 of it. Counting from the last touch keeps the
    // caret visible right after a key.
    bool isSeen = std::fmod(Clock::Unscaled() - *_lastTouched, 1.0) < 0.55;
    _caretLine->Self().SetActive(_hasFocus && !_isReadOnly && isSeen);
    *_caret < *_mark ? ShowMarked(caret, mark, height) : ShowMarked(mark, caret, height);
}

// The text slides so that the caret stays in view.
glm::vec2 TextField::Slide(glm::vec2 caret, float height) const
{
    const Rectangle& text = _text->Place();
    const glm::vec2 room = text.Above()->Size() - glm::vec2(4, 0);
    if (_wraps) {
        // Bounds that keep the whole caret in view, with y growing upwards. In a view 100 high, a
        // caret 20 high at -130 needs a position from 40 to 120, so a text at 0 slides to 40. The
        // next clamp keeps it from sliding past its own ends.
        const float lowest = height / 2 - caret.y - room.y, highest = -height / 2 - caret.y;
        const float top = _hasFocus ? Maths::Clamp(text.AnchoredPosition().y, lowest, highest) : 0;
        return {2, Maths::Clamp(top, 0.0f, std::max(text.Height() - room.y, 0.0f))};
    }
    const float left = room.x - text.Width();
    // A text that fits is placed by its alignment; a longer one without focus goes back to its
    // start.
    if (!_hasFocus || left >= 0) return {2 + std::max(left, 0.0f) * _alignment.x, 0};
    // With a room of 200 and the caret at 260, a text at 2 moves to -60, just far enough to bring
    // the caret to the right edge.
    return {Maths::Clamp(text.AnchoredPosition().x, 2 - caret.x, room.x - caret.x), 0};
}

void TextField::ShowMarked(glm::vec2 from, glm::vec2 to, float height)
{
    const Rectangle& text = _text->Place();
    const auto show = [&](Shape& bar, float left, float right, float top, float bottom) {
        bar.Self().SetActive(_hasFocus && right > left && top > bottom);
        bar.Place().SetSize({right - left, top - bottom});
        bar.Place().SetAnchoredPosition(glm::vec2(left, (top + bottom) / 2) + text.AnchoredPosition());
    };
    // With a height of 20, a mark from the line at -10 to the one at -50 gives bars from 0 to -20,
    // -20 to -40 and -40 to -60. On one line the last two have no width and are hidden.
    const bool isOneLine = from.y == to.y;
    const float half = height / 2, end = text.Width();
    show(*_marked[0], from.x, isOneLine ? to.x : end, from.y + half, from.y - half);
    show(*_marked[1], 0, isOneLine ? 0 : end, from.y - half, to.y + half);
    show(*_marked[2], 0, isOneLine ? 0 : to.x, to.y + half, to.y - half);
}

void TextField::Edit()
{
    // A second call during an edit stops here, so the text to go back to isn't overwritten.
    if (_hasFocus || !IsEnabledInTree() || !IsInteractable()) return;
    Select();
    _hasFocus = true;
    _before = _value;
    _lastTouched = Clock::Unscaled();
    // The whole text starts out marked, so the first thing typed replaces it.
    _mark = 0;
    _caret = uint32_t(_value.size());
    Input::SetWriting(true);
    ShowCaret();
}

void TextField::End(bool cancelled)
{
    if (!_hasFocus) return;
    // Cleared before anything is raised, so an End called from a listener returns at once and
    // EditEnded isn't raised twice.
    _hasFocus = false;
    Input::SetWriting(false);
    _mark = _caret;
    // Set may raise ValueChanged, and a listener may destroy the field; after that no member may
    // be touched.
    Ref<TextField> self = this;
    if (cancelled) Set(*_before, true);
    if (!self) return;
    ShowCaret();
    EditEnded.Raise(std::string(_value), cancelled);
}

void TextField::Step()
{
    if (!_hasFocus) return;
    for (const Input::EditKey& key : Input::EditKeys()) Press(key);
    if (!Input::Written().empty() && !_isReadOnly) Write(Input::Written());
    // Needed even without a key, for the blinking.
    ShowCaret();
}

uint32_t TextField::Beside(uint32_t at, int way, bool wholeWord) const
{
    // Behind dots, steps by word become steps by character, as they would show where the hidden
    // words end.
    return Edge(_value, at, way, wholeWord && !_isMasked);
}

void TextField::MoveCaret(uint32_t to, bool marks)
{
    _caret = to;
    // Without marking, the mark follows the caret and the marked range is empty.
    if (!marks) _mark = to;
    _lastTouched = Clock::Unscaled();
}

void TextField::Write(std::string_view text)
{
    auto [from, to] = std::minmax(*_caret, *_mark);
    std::string kept = _value.substr(0, from) + _value.substr(to);
    // The marked part doesn't count, as it goes: with a limit of 10 and 7 units kept, 3 may be
    // added.
    std::string added = Fitting(text, _limit - Utf8::CountUtf16(kept));
    std::string changed = _value.substr(0, from) + added + _value.substr(to);
    // The new text must be complete by now, since minmax returns references and this moves caret
    // and mark. Writing "XY" over bytes 1 to 3 of "hello" gives "hXYlo" and a caret at 3.
    _caret = _mark = from + uint32_t(added.size());
    _lastTouched = Clock::Unscaled();
    if (changed == _value) return;
    _value = std::move(changed);
    Show();
    ValueChanged.Raise(std::string(_value));
}

void TextField::Press(const Input::EditKey& key)
{
    bool isMarked = *_caret != *_mark;
    auto [from, to] = std::minmax(*_caret, *_mark);
    std::string marked = _value.substr(from, to - from);
    switch (key.key) {
    case KeyCode::Left:
        // With something marked and no shift, the arrow goes to that side of the mark instead of
        // stepping on.
        return MoveCaret(isMarked && !key.withShift ? from : Beside(_caret, -1, key.withControl), key.withShift);
    case KeyCode::Right:
        return MoveCaret(isMarked && !key.withShift ? to : Beside(_caret, 1, key.withControl), key.withShift);
    case KeyCode::Home:
    case KeyCode::End: // of the line
        // Asks for a place far to the side at the caret's height, which finds the end of the shown
        // line in a wrapped text too.
        return MoveCaret(ByteAtPlace({key.key == KeyCode::Home ? -1e6f : 1e6f, PlaceOf(_caret).y}), key.withShift);
    case KeyCode::A:
        if (!key.withControl) return;
        _mark = 0;
        return MoveCaret(uint32_t(_value.size()), true);
    case KeyCode::C:
    case KeyCode::X:
        if (!key.withControl || !isMarked || _isMasked) return;
        Device::SetClipboardText(marked);
        if (key.key == KeyCode::X && !_isReadOnly) Write("");
        return;
    case KeyCode::V:
        if (key.withControl && !_isReadOnly) Write(Device::ClipboardText());
        return;
    case KeyCode::Backspace:
    case KeyCode::Delete:
        if (_isReadOnly) return;
        // With nothing marked, the piece up to the next edge is marked and then written over with
        // nothing. At the start, Backspace finds an empty piece and changes nothing.
        if (!isMarked) _mark = Beside(_caret, key.key == KeyCode::Delete ? 1 : -1, key.withControl);
        return Write("");
    default:
        return;
    }
}

void TextField::OnPointerDown(const PointerEvent& event)
{
    // Read before the base handles the press, as being selected there would already begin the edit
    // through OnSelect.
    bool hadFocus = _hasFocus;
    Selectable::OnPointerDown(event);
    if (event.button != PointerButton::Left) return;
    Edit();
    if (hadFocus) MoveCaret(ByteAt(event.pixel), false); // the first press marks it all
}

void TextField::OnClick(const PointerEvent& event) {}

void TextField::OnDragBegin(const PointerEvent& event)
{
    // Puts the mark where the button went down, not where the drag was noticed; OnDrag then moves
    // the caret alone.
    if (_hasFocus) MoveCaret(ByteAt(event.pressedAt), false);
}

void TextField::OnDrag(const PointerEvent& event)
{
    if (_hasFocus) MoveCaret(ByteAt(event.pixel), true);
}

void TextField::OnSelect(const SelectEvent& event)
{
    Selectable::OnSelect(event);
    Edit();
}

void TextField::OnDeselect()
{
    Selectable::OnDeselect();
    End(false);
}

// Arrows move the caret; above the first line and below the last one they leave.
void TextField::OnMove(Direction direction)
{
    const int way = direction == Direction::Up ? 1 : direction == Direction::Down ? -1 : 0;
    // Left and right are used up here during an edit, as Press has its own handling of those keys.
    if (!_hasFocus || (way != 0 && !MoveByLine(way))) Selectable::OnMove(direction);
}

bool TextField::MoveByLine(int way)
{
    const glm::vec2 caret = PlaceOf(_caret);
    // Looks 1.2 font sizes up or down; if the place found has the same height as the caret, there
    // is no further line.
    const uint32_t to = ByteAtPlace(caret + glm::vec2(0, float(way) * _text->FontSize() * 1.2f));
    if (PlaceOf(to).y == caret.y) return false;
    MoveCaret(to, false);
    return true;
}

void TextField::OnSubmit()
{
    if (_hasFocus)
        End(false);
    else
        Edit();
}

void TextField::OnCancel()
{
    // Without an edit this does nothing, as End checks the focus.
    End(true);
}
