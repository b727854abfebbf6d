#pragma once
#include <deque>
#include <limits>

#include "match3/core/TaskAction.h"

namespace match3 {

// The round's tasks, by the model time at which they are due; those of one time in the order in which they came.
class LevelRoundTimeLine {
public:
    class IListener {
    public:
        virtual void OnTimeLineTaskListBecomeEmpty() = 0;
        virtual void OnTimeLineTaskListBecomeNotEmpty() = 0;

    protected:
        ~IListener() = default;
    };
    IListener* listener = nullptr;

    int PassedTime() const { return _passedTime; }
    void SetPassedTime(int value) { _passedTime = value; }

    bool HasTasks() const { return _first || _executionLoopInProgress; }
    int GetNearestTaskTimeStamp() const { return _first ? _first->timeStamp : std::numeric_limits<int>::max(); }
    void ExecuteNearestTasks();  // executes all tasks of the next time at which one is due; there must be one

    void AddAction(int delay, TaskAction action);  // after `delay` milliseconds; below 1 at once, inside this call
    void Clear();                                  // drops all tasks, and time begins anew

private:
    struct Task {
        int timeStamp = 0;
        TaskAction action;
        Task* previous = nullptr;
        Task* next = nullptr;
    };
    Task* TakeTask();
    void Release(Task* task);
    Task* RemoveFirst();

    int _passedTime = 0;
    Task* _first = nullptr;
    Task* _last = nullptr;
    bool _executionLoopInProgress = false;
    std::deque<Task> _tasks;  // memory for as many tasks as ever waited at once
    Task* _spare = nullptr;   // the first unused one of _tasks; the others follow by `next`
};

}  // namespace match3
