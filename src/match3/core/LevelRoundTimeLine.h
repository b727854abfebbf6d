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
    void ExecuteNearestTasks();  // all that are due next; there must be one

    void AddAction(int delay, TaskAction action);  // a delay below 1: at once, inside the call
    void Clear();                                  // drops them; time begins anew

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
    std::deque<Task> _tasks;  // all that were ever needed at once
    Task* _spare = nullptr;   // those not in use, linked by next
};

}  // namespace match3
