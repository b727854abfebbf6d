#pragma once
#include <limits>
#include <optional>

#include "base/Ordered.h"
#include "core/process/ProcessFactory.h"
#include "core/util/PerfDebugUtil.h"

namespace core {

// What all composites share: items that report to it, a progress that weighs them, and their end when it is killed.
// Items are added before it is executed or while it runs. One that completes inside its own start is followed by the
// next in the same loop, so long chains don't deepen the stack. A composite and the item that it waits for hold each
// other: where that item never completes, a kill has to free both.
class CompositeProcess : public Process {
public:
    struct Item {
        explicit Item(std::shared_ptr<Process> what) : process(std::move(what)) {}

        const std::shared_ptr<Process> process;
        float weight = 1;
        std::string debugTag;
        PerfStamp startStamp;
    };

    int ItemCount() const { return static_cast<int>(_items.size()); }
    bool IsEmpty() const { return _items.empty(); }

protected:
    struct Kind {
        const char* stampPrefix;
        const char* stampColor;
    };
    CompositeProcess(Kind kind, bool perfDebugEnabled, std::string debugTag)
        : _kind(kind), _perfDebugEnabled(perfDebugEnabled), _debugTag(std::move(debugTag)) {}

    virtual void Continue() = 0;      // starts what can be started, and completes when all is done
    virtual void OnItemFinished() {}  // called when an item completes later than in its start; Continue follows

    // Starts the item and gives its state afterwards; this process may have been killed meanwhile.
    State Start(std::shared_ptr<Item> item);
    void Finish();

    void PerformExecute() override;
    void PerformCleanup() override { _items.clear(); }
    void PerformProgressionAbort() override;
    float PerformGetInProgressRatio() override;
    std::vector<std::string> ExtraDebugInfo() const override;

    std::vector<std::shared_ptr<Item>> _items;

private:
    PerfStamp LogStamp(const std::string& message, const PerfStamp& since = {}) const;

    Kind _kind;
    bool _perfDebugEnabled;
    std::string _debugTag;
    PerfStamp _startStamp;
    std::optional<float> _totalWeight;  // the weight of all items when the progress was first read
};

// An item whose settings can be chained: `process->AddItem(load).SetWeight(5).SetDebugTag("load")`.
template <class Self>
struct ChainedItem : CompositeProcess::Item {
    using Item::Item;
    Self& SetWeight(float value) { return weight = value, static_cast<Self&>(*this); }
    Self& SetDebugTag(std::string tag) { return debugTag = std::move(tag), static_cast<Self&>(*this); }
};

template <class ItemType>
class CompositeOf : public CompositeProcess {
public:
    ItemType& AddItem(std::shared_ptr<Process> process) {
        auto item = std::make_shared<ItemType>(std::move(process));
        _items.push_back(item);
        return *item;
    }
    // Weighs next to nothing, so that a progress bar follows the loads and waits.
    ItemType& AddSyncAction(Action action) {
        return AddItem(ProcessFactory::FromSyncAction(std::move(action))).SetWeight(0.01f);
    }
    ItemType& AddAsyncAction(std::function<void(Action done)> start) {
        return AddItem(ProcessFactory::FromAsyncAction(std::move(start)));
    }
    ItemType& AddLazyItem(std::function<std::shared_ptr<Process>()> make) {
        return AddItem(ProcessFactory::CreateLazy(std::move(make)));
    }
    ItemType& AddCoroutine(std::function<engine::Routine()> make) {
        return AddItem(ProcessFactory::FromCoroutine(std::move(make)));
    }
    ItemType& AddAsyncOperation(std::function<std::shared_ptr<engine::AsyncOperation>()> make) {
        return AddItem(ProcessFactory::FromAsyncOperation(std::move(make)));
    }
    ItemType& AddSequence(engine::Tween sequence) { return AddItem(ProcessFactory::FromSequence(sequence)); }

protected:
    using CompositeProcess::CompositeProcess;
};

struct PlainItem : ChainedItem<PlainItem> {
    using ChainedItem::ChainedItem;
};

// One item after another.
class SerialProcess final : public CompositeOf<PlainItem> {
public:
    explicit SerialProcess(bool perfDebugEnabled = false, std::string debugTag = {})
        : CompositeOf({"S-Proc (", "FF8822"}, perfDebugEnabled, std::move(debugTag)) {}

private:
    void Continue() override;
    size_t _next = 0;
};

// Items side by side, in the order in which they were added when there is a limit. One that is killed isn't waited for.
class ParallelProcess final : public CompositeOf<PlainItem> {
public:
    explicit ParallelProcess(bool perfDebugEnabled = false, std::string debugTag = {})
        : CompositeOf({"P-Proc (", "FF2288"}, perfDebugEnabled, std::move(debugTag)) {}

    void SetMaxActiveItemCount(int maxActiveItemCount);

private:
    void Continue() override;
    void OnItemFinished() override { --_activeItemCount; }
    void OnItemKilled();
    size_t _next = 0;
    int _maxActiveItemCount = std::numeric_limits<int>::max(), _activeItemCount = 0;
    Subscriptions _kills;  // told when an item that is in progress is killed
};

class ConditionalItem : public ChainedItem<ConditionalItem> {
public:
    using ChainedItem::ChainedItem;
    // The item starts when these have completed.
    template <class... Items>
    ConditionalItem& AddRequirements(const Items&... items) {
        (_required.insert(items.process), ...);
        return *this;
    }
    bool IsReady() const;                    // whether all have completed that this item requires
    void Skip(const ConditionalItem& item);  // from now on requires what the other item requires, in place of that item

private:
    OrderedSet<std::shared_ptr<Process>> _required;
};

// A graph: each item starts as soon as all that it requires have completed.
class ConditionalProcess final : public CompositeOf<ConditionalItem> {
public:
    explicit ConditionalProcess(bool perfDebugEnabled = false, std::string debugTag = {})
        : CompositeOf({"C-Proc (", "FF4444"}, perfDebugEnabled, std::move(debugTag)) {}

    // Takes an item out: items that required it require now what it required.
    void DisableItemForDebug(const ConditionalItem& item);

private:
    void Continue() override;
};

}  // namespace core
