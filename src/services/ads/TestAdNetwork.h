#pragma once
#include <set>

#include "engine/device/Later.h"
#include "services/ads/AdNetwork.h"

namespace services {

// Adverts for whoever builds the game. There is always one, and nobody pays for it.
class TestAdNetwork final : public AdNetwork {
public:
    enum class Answer { Watch, Skip, Fail, None, Ask };  // Ask: whoever sits in front of the screen

    explicit TestAdNetwork(Answer answer) : answer(answer) {}

    void Initialize(const std::string& sdkKey, const std::string& userId, std::function<void()> onDone) override;
    void Listen(std::function<void(const Report&)> listener) override { _listener = std::move(listener); }
    void Load(const std::string& unit, EAdType type) override;
    bool IsReady(const std::string& unit) const override { return _loaded.contains(unit); }
    void Show(const std::string& unit) override;
    void HideBanner(const std::string& unit) override { Tell({Report::What::Hidden, unit}); }

    Answer answer;

private:
    void End(const std::string& unit, Answer answer);
    void Tell(const Report& report) const;

    std::function<void(const Report&)> _listener;
    std::set<std::string> _loaded;
    engine::Later _later;
};

}  // namespace services
