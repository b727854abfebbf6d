#pragma once
#include <functional>
#include <type_traits>

#include "ui/framework/BasePanel.h"
#include "ui/framework/BaseWindow.h"

namespace ui {

// Lets others wait for a panel or window that they know only by its class: the one of its twins that the player has
// before him. It is a member of the twin, and follows its coming and going:
//
//     OnScreen<GamePanel> onScreen{this};
//
// Whoever is ready later or earlier than shown calls BeReady and BeBusy itself.
template <class T>
class OnScreen {
public:
    static T* CurrentInstance() { return _current.Get(); }  // the one that the player has before him; null: none
    static inline Event<> CurrentInstanceAssignedEvent;
    static bool IsReadyForInteraction() { return _isReady && _current; }
    // The same once it can be touched; until then null.
    static T* Ready() { return _isReady ? _current.Get() : nullptr; }
    static inline Event<> ReadyForInteractionEvent;
    // Calls the handler once: now, or as soon as there is one that can be touched.
    [[nodiscard]] static Subscription WhenReady(std::function<void(T&)> handler) {
        if (IsReadyForInteraction()) return handler(*_current), nullptr;
        return ReadyForInteractionEvent.Add([handler = std::move(handler)]() mutable {
            if (auto once = std::exchange(handler, nullptr)) once(*_current);
        });
    }

    explicit OnScreen(T* self) : _self(self) {
        if constexpr (std::is_base_of_v<BasePanel, T>) {
            _changes += self->OnShowing.Add([this](BasePanel&) { Come(); });
            _changes += self->OnShown.Add([this](BasePanel&) { BeReady(); });
            for (auto* leaving : {&self->OnHiding, &self->OnHided, &self->OnDisabling})
                _changes += leaving->Add([this](BasePanel&) { Leave(); });
        } else {
            _changes += self->OnOpened.Add([this](BaseWindow&) { BeReady(); });
            _changes += self->OnClosing.Add([this](BaseWindow&) { Leave(); });
        }
    }
    ~OnScreen() { Leave(); }
    OnScreen(const OnScreen&) = delete;

    void Come() {
        if (_current.Get() == _self) return;
        _current = _self;
        _isReady = false;
        CurrentInstanceAssignedEvent();
    }
    void BeReady() {
        Come();
        if (!std::exchange(_isReady, true)) ReadyForInteractionEvent();
    }
    void BeBusy() {
        if (_current.Get() == _self) _isReady = false;
    }
    void Leave() {
        if (_current.Get() == _self) _current = nullptr;
    }

private:
    static inline engine::Ref<T> _current;
    static inline bool _isReady = false;
    T* _self;
    Subscriptions _changes;
};

}  // namespace ui
