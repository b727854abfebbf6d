#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

// The handler itself: drop it, and it is never called again.
using Subscription = std::shared_ptr<void>;

// What a class listens to: `_listeners += button.OnClick.Add(...)`; `_listeners.clear()` ends them all.
struct Subscriptions : std::vector<Subscription> {
    void operator+=(Subscription subscription) { push_back(std::move(subscription)); }
};

// Tells its subscribers in the order in which they came. Raising walks the list as it stood at the start, skips what
// has gone meanwhile, and survives the death of the event itself. Without subscribers it is one empty pointer.
template <class... Args>
class Event {
public:
    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    [[nodiscard]] Subscription Add(std::function<void(Args...)> handler) {
        auto kept = std::make_shared<Handler>(std::move(handler));
        if (!_list) _list = std::make_shared<List>();
        if (_list->raised == 0) _list->ForgetEnded();
        _list->handlers.push_back(kept);
        return kept;
    }

    void operator()(Args... args) const {
        struct Pass {
            std::shared_ptr<List> list;
            explicit Pass(std::shared_ptr<List> walked) : list(std::move(walked)) { ++list->raised; }
            ~Pass() {
                if (--list->raised == 0) list->ForgetEnded();
            }
        };
        if (!_list) return;
        Pass pass(_list);
        for (size_t i = 0, n = pass.list->handlers.size(); i < n; ++i)
            if (auto handler = pass.list->handlers[i].lock()) (*handler)(args...);
    }

    // Whether anybody listens: to skip the making of arguments.
    explicit operator bool() const {
        return _list && std::any_of(_list->handlers.begin(), _list->handlers.end(),
                                    [](auto& handler) { return !handler.expired(); });
    }

private:
    using Handler = std::function<void(Args...)>;
    struct List {
        std::vector<std::weak_ptr<Handler>> handlers;
        int raised = 0;
        void ForgetEnded() {
            std::erase_if(handlers, [](auto& handler) { return handler.expired(); });
        }
    };
    std::shared_ptr<List> _list;
};

// Something that happens once, such as "ready" or "loaded". A handler runs once: when it happens, or at once if it
// already has.
class Signal {
public:
    [[nodiscard]] Subscription Add(std::function<void()> handler) {
        if (!_happened) return _event.Add(std::move(handler));
        handler();
        return {};
    }
    void Raise() {
        if (std::exchange(_happened, true)) return;
        _event();
    }
    bool Happened() const { return _happened; }

private:
    Event<> _event;
    bool _happened = false;
};
