/*
 * Keeps the waiting tasks in a doubly linked list sorted by due time, and the used-up ones in a
 * second list from which AddAction takes them again. It doesn't move time itself: the owner sets
 * the passed time, from which delays count, before it executes the tasks due then.
 */
#include "match3/core/LevelRoundTimeLine.h"

namespace match3 {

void LevelRoundTimeLine::ExecuteNearestTasks() {
    const int timeStamp = _first->timeStamp;
    _executionLoopInProgress = true;
    while (_first && _first->timeStamp == timeStamp) {
        Task* task = RemoveFirst();
        // The action is moved out and the task released before the call, since the action may add
        // tasks that reuse this one.
        TaskAction action = std::move(task->action);
        Release(task);
        action();  // may add tasks, but none for this time
    }
    _executionLoopInProgress = false;
    if (!_first && listener) listener->OnTimeLineTaskListBecomeEmpty();
}

void LevelRoundTimeLine::AddAction(int delay, TaskAction action) {
    if (delay < 1) return action();
    Task* task = TakeTask();
    task->timeStamp = _passedTime + delay;
    task->action = std::move(action);
    const bool wasEmpty = !_first;
    // Searching from the back puts a task behind those of equal time: with 10, 20, 20 waiting, a
    // new 20 goes last and a 15 goes after the 10.
    Task* before = _last;
    while (before && before->timeStamp > task->timeStamp) before = before->previous;
    task->previous = before;
    task->next = before ? before->next : _first;
    (before ? before->next : _first) = task;
    (task->next ? task->next->previous : _last) = task;
    if (wasEmpty && !_executionLoopInProgress && listener) listener->OnTimeLineTaskListBecomeNotEmpty();
}

void LevelRoundTimeLine::Clear() {
    while (_first) {
        Task* task = RemoveFirst();
        task->action = {};
        Release(task);
    }
    _passedTime = 0;
    _executionLoopInProgress = false;  // an error may have ended it halfway
}

LevelRoundTimeLine::Task* LevelRoundTimeLine::TakeTask() {
    // A deque doesn't move its items when it grows at the end, so pointers to older tasks stay
    // valid.
    if (!_spare) return &_tasks.emplace_back();
    return std::exchange(_spare, _spare->next);
}

void LevelRoundTimeLine::Release(Task* task) { task->next = std::exchange(_spare, task); }

LevelRoundTimeLine::Task* LevelRoundTimeLine::RemoveFirst() {
    Task* task = std::exchange(_first, _first->next);
    (_first ? _first->previous : _last) = nullptr;
    return task;
}

}  // namespace match3
