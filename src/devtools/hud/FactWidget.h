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
    virtual std::string Fact();  // asked for as often as the tool says; else what the tool itself tells
    void AskAnew() { _wait = 0; }
    engine::Button& Body() const { return *_body; }  // the whole line; nothing happens unless a tool wants it

private:
    int FreeLine() const;

    engine::Ref<engine::Label> _text;
    engine::Ref<engine::Button> _body;
    float _wait = 0;
    int _line = -1;
};

}  // namespace devtools
