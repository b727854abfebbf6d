/*
 * Runs the items of a composite and completes it when they are done. PerformExecute calls
 * Continue, which each kind implements in its own way to pick items for Start. An item that
 * completes later calls OnItemFinished and then Continue again, so the work moves on from one
 * completion to the next. A kill of a running composite is passed on to its items.
 */
#include "core/process/CompositeProcess.h"

#include <stdexcept>

namespace core {

void CompositeProcess::PerformExecute() {
    _startStamp = LogStamp("start");
    Continue();
}

Process::State CompositeProcess::Start(std::shared_ptr<Item> item) {
    std::string tag = _perfDebugEnabled ? "Item (" + item->debugTag + ") " : "";
    item->startStamp = LogStamp(tag + "start");
    Process& process = *item->process;
    // An instant completion is reported by the returned state alone. With the callback as well,
    // Continue would be entered again from within its own loop, and ParallelProcess would count
    // the item off twice.
    process.skipExecutionCallbackIfCompletedInstantly = true;
    process.Execute([this, self = shared_from_this(), item, tag] {
        if (CurrentState() != State::InProgress) return;
        LogStamp(tag + "complete", item->startStamp);
        OnItemFinished();
        Continue();
    });
    if (process.CurrentState() == State::Complete) LogStamp(tag + "sync-complete", item->startStamp);
    return process.CurrentState();
}

void CompositeProcess::Finish() {
    LogStamp("complete", _startStamp);
    SetComplete();
}

void CompositeProcess::PerformProgressionAbort() {
    for (auto& item : _items) item->process->KillIfIncomplete();
}

float CompositeProcess::PerformGetInProgressRatio() {
    float total = 0, done = 0;
    for (auto& item : _items) {
        total += item->weight;
        done += item->process->GetProgress() * item->weight;
    }
    if (!_totalWeight) _totalWeight = total;
    // Weights 1 and 3, with the first item done and the second half done, give (1 + 1.5) / 4 =
    // 0.625. A total of 0 gives 0 instead of a division by it.
    return *_totalWeight > 0 ? done / *_totalWeight : 0;
}

std::vector<std::string> CompositeProcess::ExtraDebugInfo() const {
    std::vector<std::string> lines;
    for (auto& item : _items)
        if (item->process->CurrentState() == State::InProgress) lines.push_back(item->process->GetDebugInfo());
    return lines;
}

PerfStamp CompositeProcess::LogStamp(const std::string& message, const PerfStamp& since) const {
    if (!_perfDebugEnabled) return {};
    return PerfDebugUtil::LogStamp(_kind.stampPrefix + _debugTag + ") " + message, _kind.stampColor, since);
}

void SerialProcess::Continue() {
    // The size is read anew each time, so items added by a running one are still reached. If a
    // start kills this process, the items are cleared and the state check below prevents Finish.
    while (_next < _items.size())
        if (Start(_items[_next++]) != State::Complete) return;
    if (CurrentState() == State::InProgress) Finish();
}

void ParallelProcess::SetMaxActiveItemCount(int maxActiveItemCount) {
    if (maxActiveItemCount < 1) throw std::invalid_argument("invalid maxActiveItemCount!");
    _maxActiveItemCount = maxActiveItemCount;
}

void ParallelProcess::Continue() {
    while (_next < _items.size() && _activeItemCount < _maxActiveItemCount) {
        // Counted before the start, so that a Continue called from inside it already sees the
        // place as taken.
        ++_activeItemCount;
        auto item = _items[_next++];
        State state = Start(item);
        if (state == State::InProgress) {
            _kills += item->process->OnKill.Add([this] { OnItemKilled(); });
            continue;
        }
        --_activeItemCount;
        if (state == State::Aborted) return;
    }
    if (CurrentState() == State::InProgress && _next >= _items.size() && _activeItemCount == 0) Finish();
}

void ParallelProcess::OnItemKilled() {
    if (CurrentState() != State::InProgress) return;  // this process kills its items itself
    OnItemFinished();
    Continue();
}

void ConditionalProcess::Continue() {
    bool allComplete = false, anySyncComplete = true;
    // An item that completes at once may free one earlier in the list, so another pass follows. If
    // the first requires the second, pass one runs the second and pass two the first.
    while (anySyncComplete && !allComplete) {
        allComplete = true;
        anySyncComplete = false;
        // By index, because a start may add items, and a growing vector would invalidate
        // iterators.
        for (size_t i = 0; i < _items.size(); ++i) {
            auto item = std::static_pointer_cast<ConditionalItem>(_items[i]);
            if (item->IsReady() && Start(item) == State::Complete) anySyncComplete = true;
            if (CurrentState() != State::InProgress) return;
            if (item->process->CurrentState() != State::Complete) allComplete = false;
        }
    }
    if (allComplete) Finish();
}

bool ConditionalItem::IsReady() const {
    return process->CurrentState() == Process::State::Standby &&
           std::all_of(_required.begin(), _required.end(),
                       [](auto& other) { return other->CurrentState() == Process::State::Complete; });
}

void ConditionalItem::Skip(const ConditionalItem& item) {
    if (!_required.erase(item.process)) return;
    for (auto& process : item._required) _required.insert(process);
}

void ConditionalProcess::DisableItemForDebug(const ConditionalItem& item) {
    // Copied first, since erasing the item may destroy what the reference points to.
    auto process = item.process;
    for (auto& other : _items) static_cast<ConditionalItem&>(*other).Skip(item);
    std::erase_if(_items, [&](auto& other) { return other.get() == &item; });
    process->KillIfIncomplete();
}

}  // namespace core
