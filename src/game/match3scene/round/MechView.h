#pragma once
#include "base/Life.h"
#include "match3/core/BaseMech.h"

namespace game::match3scene {

// Shows one mechanic of the round, as its listener. There is a new one for each level.
class BaseMechView {
public:
    virtual ~BaseMechView() = default;

    Life life;
    virtual match3::BaseMech* Mech() const = 0;
    virtual void SetMech(match3::BaseMech* mech) = 0;  // takes the mech to show; throws if it is of another class

    virtual void PerformLoad() = 0;   // called once every tile has its view
    virtual void PerformClear() = 0;  // gives back what it shows, and drops what waits

    // An undo changes the whole board: most views build anew what they show.
    virtual void OnRevertTurnIsAboutToApply() { PerformClear(); }
    virtual void OnRevertTurnApplied() { PerformLoad(); }
};

template <class T>
class MechView : public BaseMechView {
public:
    T* Mech() const override { return _mech; }
    void SetMech(match3::BaseMech* mech) override { _mech = &dynamic_cast<T&>(*mech); }

private:
    T* _mech = nullptr;
};

// Shows only what the mech tells of: an undo changes nothing for it.
template <class T, class Listener>
class ListeningMechView : public MechView<T>, public Listener {
public:
    void PerformLoad() override { this->Mech()->listener = this; }
    void PerformClear() override { this->Mech()->listener = nullptr; }
    void OnRevertTurnIsAboutToApply() override {}
    void OnRevertTurnApplied() override {}
};

}  // namespace game::match3scene
