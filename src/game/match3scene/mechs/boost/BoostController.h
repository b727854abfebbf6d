#pragma once
#include "base/Event.h"
#include "base/Life.h"
#include "match3/core/Grid.h"
#include "match3/mechs/boost/Boost.h"
#include "match3/mechs/input/InputActions.h"

namespace game::match3scene {

class BoostMechView;

// Aims one booster: turns the player's touches into its action, and shows what it does. There is one from the moment in
// which the booster is picked until it has been used or put back.
class BaseBoostController {
public:
    virtual ~BaseBoostController() = default;

    Life life;
    Event<> OnApplayBoost;  // the booster works now, and can't be put back any more

    void Init(match3::Boost& boost, BoostMechView& parentView);
    virtual match3::Boost* Boost() const = 0;
    virtual void Start();  // begins to wait for touches

protected:
    virtual void SetBoost(match3::Boost& boost) = 0;           // throws if it is of another class
    virtual void OnTouched(const match3::GridCell& cell) = 0;  // a cell of the board was touched
    void StopWaiting() { _touches = nullptr; }
    static bool TryTrigger(std::shared_ptr<match3::BaseInputAction> action);

    // Both end the controller: nothing may follow them.
    void Finish();
    void FinishUnused();

private:
    void Update();

    BoostMechView* _parentView = nullptr;
    Subscription _touches;
};

template <class T>
class BoostController : public BaseBoostController {
public:
    T* Boost() const final { return _boost; }

protected:
    // For boosters that work on the touched cell. Refused ones go on waiting for a touch.
    bool TryApplyTo(const match3::GridCell& cell, int actionId) {
        return _boost->TestCellIsValidForApply(cell) &&
               TryTrigger(std::make_shared<match3::CellAction>(actionId, cell));
    }

private:
    void SetBoost(match3::Boost& boost) final { _boost = &dynamic_cast<T&>(boost); }

    T* _boost = nullptr;
};

}  // namespace game::match3scene
