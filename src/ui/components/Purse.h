#pragma once
#include "base/Event.h"
#include "base/InstanceOf.h"
#include "engine/canvas/Label.h"

namespace ui {

// The player's keys, lives and boosters, as far as they are shown and sold.
class Purse {
public:
    struct LivesState {
        int count = 5;
        bool areFull = true, areInfinite = false;
        int secondsLeft = 0;  // until the next one comes, or until they are no longer endless
        bool operator==(const LivesState&) const = default;
    };
    static Purse* Instance() { return InstanceOf<Purse>::Current(); }
    virtual ~Purse() = default;

    Event<> OnChanged;
    virtual int Keys() const = 0;
    virtual int ShownKeys() const { return Keys(); }  // fewer while a reward still flies
    virtual void Pay(int keys) = 0;
    virtual int BoostCount(int /*boostId*/) const { return 0; }
    virtual void AddBoosts(int boostId, int count) = 0;
    virtual LivesState Lives() const { return {}; }
    virtual void OfferLives() {}  // the player asks for more of them

private:
    InstanceOf<Purse> _instance{this};
};

// Shows how many there are.
class KeysCounter final : public engine::Component {
public:
    void Fields(engine::FieldList& list) override;

private:
    void Enabled() override;
    void Disabled() override { _changes = nullptr; }

    engine::Ref<engine::Label> _count;
    Subscription _changes;
};

}  // namespace ui
