/*
 * Shows questions and adverts one at a time from a single queue. Ask and ShowAdvert put an entry
 * at the back, ShowNext builds a panel for the front one, and Answer removes it, brings up the
 * next and calls back.
 */
#include "app/session/Questions.h"

#include "app/session/AdvertPanel.h"
#include "app/session/AskPanel.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/assets/IAssetFactory.h"

namespace app {

Questions::~Questions() {
    // The panel hangs on the root of the world, not on this object, so it has to be ended by hand.
    if (_shown) engine::Destroy(_shown.Get());
}

void Questions::TakeTemplates(game::assets::IAssetFactory& firstPicture) {
    _panel = firstPicture.GetTemplate("AskPanel");
    _answer = firstPicture.GetTemplate("AskPanelAnswer");
    _advert = firstPicture.GetTemplate("AdvertPanel");
    ShowNext();
}

void Questions::Ask(const std::string& title, const std::vector<std::string>& answers,
                    std::function<void(int)> onAnswer) {
    _waiting.push_back({title, answers, std::move(onAnswer)});
    ShowNext();
}

void Questions::ShowAdvert(std::function<void(services::Outside::AdvertEnd)> onEnd) {
    _waiting.push_back(
        {.onAnswer = [onEnd = std::move(onEnd)](int end) { onEnd(AdvertPanel::AdvertEnd{end}); }, .isAdvert = true});
    ShowNext();
}

void Questions::ShowNext() {
    // One panel at a time. The three templates are taken together, so _panel stands for all of
    // them.
    if (_shown || _waiting.empty() || !_panel) return;
    const Question& next = _waiting.front();
    _shown = &(next.isAdvert ? _advert : _panel)->Instantiate(engine::World::Root());
    if (!next.isAdvert) return ShowQuestion(next);
    _shown->Get<AdvertPanel>()->onEnd = [this](auto end) { Answer(static_cast<int>(end)); };
}

void Questions::ShowQuestion(const Question& question) {
    AskPanel& panel = *_shown->Get<AskPanel>();
    panel.SetTitle(question.title);
    constexpr size_t Few = 6;
    // Each button keeps its own copy of the number, counted from 0. The flag for many answers is
    // set from the seventh on.
    for (int number = 0; const std::string& answer : question.answers)
        panel.AddAnswer(*_answer, answer, question.answers.size() > Few, [this, number = number++] { Answer(number); });
}

void Questions::Answer(int number) {
    engine::Destroy(_shown.Get());
    // The entry is moved out before it is popped, as its callback is still needed. The callback
    // runs last, when the queue is in order again, so it may ask the next question itself.
    const Question answered = std::move(_waiting.front());
    _waiting.pop_front();
    ShowNext();
    answered.onAnswer(number);
}

}  // namespace app
