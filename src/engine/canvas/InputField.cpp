/*
 * Edits one line of text with a caret that is a child of the label. Keys reach the selected field
 * through TakeKeys(), from Update() or just before a press is handled, and go on to Insert() or
 * Key(). Edits by the player and by SetText() meet in Replace(), which shows the text before it
 * tells OnChanged. Positions such as _at are bytes, while limits and steps count characters. Being
 * selected and being edited are separate states: EndEdit() ends only the editing, SelectNone()
 * both.
 */
#include "engine/canvas/InputField.h"

#include <algorithm>
#include <cmath>

#include "base/Text.h"
#include "engine/Clock.h"
#include "engine/canvas/Picture.h"
#include "engine/motion/Frame.h"
#include "engine/scene/Fields.h"

namespace engine {

constexpr float CaretWidth = 0.07f;  // in parts of the letters' size
constexpr float BlinkSeconds = 0.5f;
constexpr float MarkOpacity = 0.35f;

void InputField::Created() {
    TextFormat format = _label->Format();
    format.rich = format.wrap = false;  // what a player types is no markup
    _label->SetFormat(format);
    _home = _label->rectangle.AnchoredPosition().x;
    // As a child of the label the caret moves along when ShowCaret() shifts the letters, and its
    // position is counted from their lower left corner.
    _caret = &_label->object.AddChild("Caret").Add<Picture>();
    _caret->SetTouchable(false);
    _caret->SetEnabled(false);
    _caret->rectangle.SetAnchors({}, {});
    _caret->rectangle.SetPivot({0.5f, 0});
    ShowText();
}

void InputField::Disabled() {
    if (Selected() == this) SelectNone();
}

void InputField::SetText(std::string_view text) {
    std::string taken = Taken(text);
    if (_limit > 0) taken.resize(text::Prefix(taken, static_cast<size_t>(_limit)).size());
    if (taken == _text) return;
    // Who types in front of letters that stay goes on there.
    const size_t stays = taken.ends_with(std::string_view(_text).substr(_at)) ? _text.size() - _at : 0;
    Replace(0, _text.size() - stays, taken.substr(0, taken.size() - stays));
    if (_editing) Mark(_startsAnew);  // what code has written meanwhile isn't what the player wants to say
}

void InputField::Mark(bool isMarked) {
    _isMarked = isMarked;
    if (_isMarked) _at = _text.size();
    ShowCaret();
}

std::string InputField::Taken(std::string_view text) const {
    std::string taken;
    while (!text.empty()) {
        const std::string_view character = text::Prefix(text, 1);
        // Without the cast, bytes above 127 would be negative where char is signed, and letters
        // beyond ASCII would count as control characters.
        const bool control = static_cast<unsigned char>(character[0]) < ' ';
        if (!control && (_allowed.empty() || _allowed.find(character) != _allowed.npos)) taken += character;
        text.remove_prefix(character.size());
    }
    return taken;
}

void InputField::Select() {
    if (Selected() == this && _editing) return Activate();
    // Ends the editing of the field selected before, so its OnEndEdit comes before this field's
    // OnSelect. It also renews a field that Enter left selected.
    SelectNone();
    _selected = this;
    _at = _text.size();
    _presses = Pointers::Instance().onPress.Add([this](Object* hit) {
        // Letters typed before the press still belong to this field, so they are taken before it
        // may lose the selection.
        TakeKeys();
        if (!hit || !hit->IsBelow(object)) SelectNone();
    });
    Activate();
    OnSelect();
}

void InputField::SelectAll() {
    Select();
    Mark(true);
}

void InputField::SelectNone() {
    InputField* field = Selected();
    // Cleared before EndEdit(), so that a listener of OnEndEdit finds no field selected and may
    // select one itself.
    _selected = nullptr;
    if (!field) return;
    field->_presses = nullptr;
    field->EndEdit();
}

void InputField::Activate() {
    if (Selected() != this) return;
    _editing = true;
    ShowCaret();
}

void InputField::EndEdit() {
    if (!std::exchange(_editing, false)) return;
    Mark(false);
    OnEndEdit(_text);
}

void InputField::OnPointerClick(const PointerEvent& event) {
    if (!IsInteractive()) return;
    // Read before Select(), which starts the editing. The first click can thus mark the whole
    // text, and a later one just places the caret.
    const bool begins = !_editing;
    Select();
    const Rectangle& letters = _label->rectangle;
    _at = _label->Laid().ByteAt(letters.ScreenToLocal(event.position) - letters.Area().Min());
    Mark(begins && _startsAnew);
}

void InputField::Update() {
    if (!_editing) return;
    TakeKeys();
    // A key may have ended the editing, and the caret must then stay hidden.
    if (!_editing) return;
    const float before = std::exchange(_blink, _blink + Clock::Instance().UnscaledDelta());
    // Toggles when the time passes a multiple of BlinkSeconds: from 0.45 to 0.55 the quotient goes
    // from 0.9 to 1.1.
    if (std::floor(before / BlinkSeconds) != std::floor(_blink / BlinkSeconds) && _caret && !_isMarked)
        _caret->SetEnabled(!_caret->IsEnabled());
}

// Where a frame takes long, the press that sends a text comes in the same one as its last letters.
void InputField::TakeKeys() {
    const auto& events = Frame::Instance().input.Events();
    const int frame = Clock::Instance().Frame();
    // The count is shared by all fields, so a field selected in the middle of a frame goes on
    // behind the events that another has taken.
    if (std::exchange(_keysFrame, frame) != frame) _taken = 0;
    while (_editing && _taken < Pointers::Instance().Told()) {
        const InputEvent& event = events[_taken++];
        if (event.kind == InputEvent::Kind::Typed) Insert(event.text);
        if (event.kind == InputEvent::Kind::KeyDown) Key(event);
    }
}

void InputField::Key(const InputEvent& event) {
    using enum engine::Key;
    switch (event.key) {
        case Backspace: return _isMarked ? Replace(0, _text.size(), {}) : Replace(Step(_at, -1), _at, {});
        case Delete: return _isMarked ? Replace(0, _text.size(), {}) : Replace(_at, Step(_at, 1), {});
        case Left: _at = Step(_at, -1); break;
        case Right: _at = Step(_at, 1); break;
        case Home: _at = 0; break;
        case End: _at = _text.size(); break;
        case Enter:
            if (!OnEnter) return EndEdit();
            if (Frame::Instance().input.WentDown(Enter)) OnEnter();  // once, however long it is held
            return;
        case Escape: return SelectNone();
        default: return;
    }
    Mark(false);
}

size_t InputField::Step(size_t byte, int characters) const {
    const size_t now = text::Length(std::string_view(_text).substr(0, byte));
    if (characters < 0 && now == 0) return 0;
    // A step of -1 wraps around as size_t, and the sum wraps back to now - 1; at 0 it would become
    // huge, hence the check above.
    return text::Prefix(_text, now + static_cast<size_t>(characters)).size();
}

void InputField::Insert(std::string_view text) {
    std::string taken = Taken(text);
    if (_limit > 0) {
        // Marked text is about to go and doesn't count. With a limit of 10 and 8 characters there,
        // 2 of 4 typed ones are kept.
        const int kept = _isMarked ? 0 : static_cast<int>(text::Length(_text));
        taken.resize(text::Prefix(taken, static_cast<size_t>(std::max(0, _limit - kept))).size());
    }
    if (!taken.empty()) Replace(_isMarked ? 0 : _at, _isMarked ? _text.size() : _at, taken);
}

// The caret stands behind what is new.
void InputField::Replace(size_t from, size_t to, std::string_view with) {
    if (from == to && with.empty()) return;
    _isMarked = false;
    _text.replace(from, to - from, with);
    _at = from + with.size();
    ShowText();
    OnChanged(_text);
}

void InputField::ShowText() {
    if (!_caret) return;  // before it is created
    _label->SetText(_text);
    if (_placeholder) _placeholder->SetActive(_text.empty());
    ShowCaret();
}

void InputField::ShowCaret() {
    if (!_caret) return;
    _blink = 0;
    _caret->SetEnabled(_editing);
    Rectangle& letters = _label->rectangle;
    const Rect place = _label->Laid().Caret(_at);
    // A marked text has its caret at the end, so this is the width of all letters. The caret is
    // then stretched over them as the mark; an empty text keeps the thin caret.
    const float marked = _isMarked ? place.x - _label->Laid().Caret(0).x : 0;
    const Color color = _label->Color();
    _caret->rectangle.SetSizeDelta({marked > 0 ? marked : place.height * CaretWidth, place.height});
    _caret->rectangle.SetAnchoredPosition({place.x - marked / 2, place.y});
    _caret->SetColor(marked > 0 ? color.WithAlpha(color.a * MarkOpacity) : color);
    const float moved = letters.AnchoredPosition().x - _home, width = letters.Size().x;
    const float begin = _label->Laid().Caret(0).x, end = _label->Laid().Caret(_text.size()).x;
    // Moves the letters no further than the caret needs: in a width of 100, a caret at 130 gives a
    // shift of -30, and moving it back to 50 leaves that as it is.
    float shift = std::clamp(moved, -place.x, std::max(-place.x, width - place.x));
    // No letter is hidden beside free room.
    shift = std::clamp(shift, std::min(0.f, width - end), std::max(0.f, -begin));
    letters.SetAnchoredPosition({_home + (_editing ? shift : 0), letters.AnchoredPosition().y});
}

COMPONENT(InputField, Control, _label, Optional(_placeholder), _allowed, _limit, _startsAnew, _text)

}  // namespace engine
