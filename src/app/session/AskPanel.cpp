/*
 * Fills a question's panel with answer buttons made from a template, in one of two containers.
 */
#include "app/session/AskPanel.h"

#include "engine/canvas/Button.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"

namespace app {

COMPONENT(AskPanel, Component, _title, _answers, _manyAnswers)

void AskPanel::AddAnswer(const engine::Template& button, const std::string& text, bool isOneOfMany,
                         std::function<void()> onClick) {
    engine::Object& made = button.Instantiate(isOneOfMany ? *_manyAnswers : *_answers);
    made.name = text;
    // The template needs a label on itself or below, and its button on the outermost object.
    made.GetInChildren<engine::Label>()->SetText(text);
    listening += made.Get<engine::Button>()->OnClick.Add(std::move(onClick));
}

}  // namespace app
