#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/scene/World.h"

// Writes down which of its hooks run, in the form "name.Hook ", and can do something inside one of them.
class Probe : public engine::Component {
public:
    static std::string Heard() { return std::exchange(heard, {}); }

    std::map<std::string, std::function<void()>> inside;  // hook: what is done there

protected:
    void Created() override { Tell("Created"); }
    void Enabled() override { Tell("Enabled"); }
    void Disabled() override { Tell("Disabled"); }
    void Start() override { Tell("Start"); }
    void Update() override { Tell("Update"); }
    void LateUpdate() override { Tell("LateUpdate"); }
    void Destroyed() override { Tell("Destroyed"); }

private:
    void Tell(const std::string& hook) {
        heard += object.name + "." + hook + " ";
        if (auto action = inside.find(hook); action != inside.end()) action->second();
    }
    static inline std::string heard;
};
