#pragma once
#include "core/process/Process.h"

namespace core {

// Makes the kinds of single steps. Nothing runs before Execute.
namespace ProcessFactory {

std::shared_ptr<Process> CreateEmpty();
std::shared_ptr<Process> CreateLazy(
    std::function<std::shared_ptr<Process>()> make);  // runs what it makes when executed
std::shared_ptr<Process> FromSyncAction(Action action);
// Completes when `done` is called, which may be inside the call. A kill stops nothing; a later `done` is ignored.
std::shared_ptr<Process> FromAsyncAction(std::function<void(Action done)> start);

}  // namespace ProcessFactory

}  // namespace core
