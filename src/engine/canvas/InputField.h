#pragma once
#include "engine/canvas/Control.h"
#include "engine/canvas/Label.h"

namespace engine {

class Picture;

// One line of text that the player types. Its label may be longer than the room for it: a mask around the label cuts it
// off there, and it moves so that the caret is seen.
class InputField : public Control, public PointerClickHandler {
public:
    const std::string& Text() const { return _text; }
    void SetText(std::string_view text);  // sets the text, without characters that the field doesn't take
    int Limit() const { return _limit; }
    void SetLimit(int characters) { _limit = characters; }  // how many characters the text may have; 0: any number

    Event<> OnSelect;
    Event<const std::string&> OnChanged;  // told when the text has changed, also by code
    Event<const std::string&> OnEndEdit;
    // Told of Enter, in its place among the letters that come with it: who listens takes the text line by line.
    Event<> OnEnter;

    // One field at most is selected, and keys go to it until the editing ends: by Enter, which leaves it selected, or
    // by Escape or a press elsewhere, which don't. Where somebody listens to OnEnter, Enter ends nothing.
    static InputField* Selected() { return _selected.Get(); }
    static bool TakesKeys() { return _selected && _selected->_editing; }
    static void SelectNone();
    void Select();
    void SelectAll();  // what is typed next replaces the whole text
    void Activate();   // goes on with the editing if the field is selected

    void OnPointerClick(const PointerEvent& event) override;
    void Fields(FieldList& list) override;

private:
    void Created() override;
    void Update() override;
    void Disabled() override;

    void Mark(bool isMarked);
    void EndEdit();
    void TakeKeys();
    void Key(const InputEvent& event);
    void Insert(std::string_view text);
    void Replace(size_t from, size_t to, std::string_view with);
    size_t Step(size_t byte, int characters) const;  // the place in the text so many characters behind this byte
    std::string Taken(std::string_view text) const;
    void ShowText();
    void ShowCaret();

    static inline Ref<InputField> _selected;
    static inline int _keysFrame = 0;  // the last frame with keys, and how many of its events a field has taken
    static inline size_t _taken = 0;

    Ref<Label> _label;
    Ref<Object> _placeholder;  // an object that is seen while there is no text
    std::string _allowed;      // the characters that the field takes; empty: all
    int _limit = 0;
    bool _startsAnew = false;  // a tap marks the whole text: what is typed next replaces it

    std::string _text;
    Ref<Picture> _caret;
    size_t _at = 0;  // the byte of the text at which the caret stands
    bool _editing = false, _isMarked = false;
    float _blink = 0, _home = 0;  // _blink: the caret's time; _home: the label's place while the text isn't moved
    Subscription _presses;
};

}  // namespace engine
