#pragma once
#include "core/process/Process.h"
#include "engine/motion/AsyncOperation.h"
#include "engine/motion/Routine.h"
#include "engine/motion/Tween.h"

namespace core {

// Makes the kinds of single steps. Nothing runs before Execute.
namespace ProcessFactory {

std::shared_ptr<Process> CreateEmpty();
// Calls `make` when it is executed, and runs the process that it gives.
std::shared_ptr<Process> CreateLazy(std::function<std::shared_ptr<Process>()> make);
std::shared_ptr<Process> FromSyncAction(Action action);
// Completes when `done` is called, which may be inside the call. A kill stops nothing; a later `done` is ignored.
std::shared_ptr<Process> FromAsyncAction(std::function<void(Action done)> start);
std::shared_ptr<Process> FromCoroutine(std::function<engine::Routine()> make);  // runs the routine on the frame hub
std::shared_ptr<Process> FromAsyncOperation(std::function<std::shared_ptr<engine::AsyncOperation>()> make);
// Pauses the tween until it is executed, and takes over its completion callback.
std::shared_ptr<Process> FromSequence(engine::Tween sequence);

}  // namespace ProcessFactory

}  // namespace core
