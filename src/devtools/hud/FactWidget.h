#pragma once
#include "devtools/hud/HUDWidget.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"

namespace devtools {

// A line of text that stays beside the game, below those that are there already.
class FactWidget : public HUDWidget {
public:
    void Initialize() override;
    void Draw() override;
    void Fields(engine::FieldList& list) override;

protected:
    // The line's text, asked for as often as the tool says; by default what the tool itself tells.
    virtual std::string Fact();
    void AskAnew() { _wait = 0; }
    // The whole line as a button; a tap does nothing unless the tool wants it.
    engine::Button& Body() const { return *_body; }

private:
    int FreeLine() const;

    engine::Ref<engine::Label> _text;
    engine::Ref<engine::Button> _body;
    float _wait = 0;
    int _line = -1;
};

}  // namespace devtools
