#pragma once
#include <functional>
#include <vector>

#include "base/Event.h"

namespace engine {

// Raised at the start of each frame, before the game's hooks: devices tell now what has come from outside.
Event<>& OnPollDevices();

// Answers that are given in the next frame, on the main thread and never inside the call that asked.
class Later {
public:
    void Add(std::function<void()> answer) { _answers.push_back(std::move(answer)); }

private:
    void Poll();
    std::vector<std::function<void()>> _answers;
    Subscription _polling = OnPollDevices().Add([this] { Poll(); });
};

}  // namespace engine
