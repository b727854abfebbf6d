#include "app/session/AskPanel.h"

#include "engine/canvas/Button.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/assets/IAssetFactory.h"

namespace app {

COMPONENT(AskPanel, Component, _title, _answers, _manyAnswers)

void AskPanel::AddAnswer(const engine::Template& button, const std::string& text, bool isOneOfMany,
                         std::function<void()> onClick) {
    engine::Object& made = button.Instantiate(isOneOfMany ? *_manyAnswers : *_answers);
    made.name = text;
    made.GetInChildren<engine::Label>()->SetText(text);
    listening += made.Get<engine::Button>()->OnClick.Add(std::move(onClick));
}

Questions::~Questions() {
    if (_shown) engine::Destroy(_shown.Get());
}

void Questions::TakeTemplates(game::assets::IAssetFactory& firstPicture) {
    _panel = firstPicture.GetTemplate("AskPanel");
    _answer = firstPicture.GetTemplate("AskPanelAnswer");
    ShowNext();
}

void Questions::Ask(const std::string& title, const std::vector<std::string>& answers,
                    std::function<void(int)> onAnswer) {
    _waiting.push_back({title, answers, std::move(onAnswer)});
    ShowNext();
}

void Questions::ShowNext() {
    if (_shown || _waiting.empty() || !_panel) return;
    _shown = &_panel->Instantiate(engine::World::Root());
    AskPanel& panel = *_shown->Get<AskPanel>();
    panel.SetTitle(_waiting.front().title);
    constexpr size_t Few = 6;
    const auto& answers = _waiting.front().answers;
    for (int number = 0; const std::string& answer : answers)
        panel.AddAnswer(*_answer, answer, answers.size() > Few, [this, number = number++] { Answer(number); });
}

void Questions::Answer(int number) {
    engine::Destroy(_shown.Get());
    const Question answered = std::move(_waiting.front());
    _waiting.pop_front();
    ShowNext();
    answered.onAnswer(number);
}

}  // namespace app
