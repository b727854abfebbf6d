#pragma once
#include "base/Event.h"
#include "base/InstanceOf.h"
#include "engine/canvas/Label.h"

namespace ui {

// The player's keys and boosters, as far as windows sell something.
class Purse {
public:
    static Purse* Instance() { return InstanceOf<Purse>::Current(); }
    virtual ~Purse() = default;

    Event<> OnChanged;
    virtual int Keys() const = 0;
    virtual void Pay(int keys) = 0;
    virtual void AddBoosts(int boostId, int count) = 0;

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
