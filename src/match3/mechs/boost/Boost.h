#pragma once

namespace match3 {

class GridCell;
class MechApi;

// A booster that the player may use while the board rests. The player's stock of them is none of its business.
class Boost {
public:
    explicit Boost(int id) : Id(id) {}
    virtual ~Boost() = default;

    const int Id;
    bool isEnabled = true;  // whether this level allows the booster

    virtual void Load(MechApi* hub) { api = hub; }
    virtual bool CanUseBoost() const { return true; }

protected:
    // Counts a use, unless the booster is off or the tutorial forbids it. The aimed ones name their target.
    bool TryRecordUse();
    bool TryRecordUse(const GridCell& atPos);
    void SignalBoostAction();  // the board changes, and a later revert may come back to this
    void DispatchNeedCheckBoostCanUse();

    MechApi* api = nullptr;
};

}  // namespace match3
