#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/InstanceOf.h"
#include "engine/scene/Object.h"
#include "services/Outside.h"

namespace engine {
class Template;
}
namespace game::assets {
class IAssetFactory;
}

namespace app {

// The questions that wait for an answer, and adverts, one after the other. They outlive the game that asked: nothing
// here hangs on it, and what is shown keeps what it is made of.
class Questions {
public:
    static Questions* Instance() { return InstanceOf<Questions>::Current(); }
    ~Questions();
    // Brings the templates of questions; until then all questions wait.
    void TakeTemplates(game::assets::IAssetFactory& firstPicture);
    void Ask(const std::string& title, const std::vector<std::string>& answers, std::function<void(int)> onAnswer);
    void ShowAdvert(std::function<void(services::Outside::AdvertEnd)> onEnd);
    bool AreInFront() const { return static_cast<bool>(_shown); }

private:
    struct Question {
        std::string title;
        std::vector<std::string> answers;
        std::function<void(int)> onAnswer;
        bool isAdvert = false;
    };
    void ShowNext();
    void ShowQuestion(const Question& question);
    void Answer(int number);

    InstanceOf<Questions> _instance{this};
    std::deque<Question> _waiting;  // questions that wait; the first one is shown
    std::shared_ptr<const engine::Template> _panel, _answer, _advert;
    engine::Ref<engine::Object> _shown;
};

}  // namespace app
