#pragma once
#include "core/Juggler.h"
#include "engine/motion/Frame.h"

// A started frame hub whose frames run when the test says so.
struct Hub {
    Hub() {
        engine::Clock::Instance().TakeInHand();
        object = &engine::World::Root().AddChild("Juggler");
        object->Add<core::Juggler>();
        core::Juggler::Execute();
    }
    ~Hub() { engine::Clock::Instance().FollowReal(); }
    void Run(int frames, float seconds = 0.1f) {
        for (int i = 0; i < frames; ++i) frame.Run(seconds);
    }

    engine::Frame frame;
    engine::Object* object = nullptr;
};
