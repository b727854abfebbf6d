#pragma once
#include <string>
#include <string_view>

#include "base/InstanceOf.h"
#include "game/library/prompts/RateUsWindowLibrary.h"
#include "game/player/PlayerSubcontroller.h"

namespace game::meta {

// When the player is asked how the game is: after certain levels, not too often, and never again once he gave five
// stars. It names the window; the map opens it.
class RateUsController final : public player::PlayerSubcontroller {
public:
    using RateUsWindowLibItem = library::RateUsWindowLibItem;

    static RateUsController* Instance() { return InstanceOf<RateUsController>::Current(); }

    bool CanShowRateWindow() const;
    // Chooses a window that fits, if it is time for one; the map opens it.
    void OpenRateUsWindow(std::string_view triggerType);
    void OnRateUsWindowOpened();

    const std::string& WindowToOpen() const { return _windowToOpen; }
    library::Row<RateUsWindowLibItem> SuitableItem() const { return _suitableItem; }
    library::Row<RateUsWindowLibItem> LastSuitableItem() const { return _lastSuitableItem; }

    void OnRateClick(int rating, bool isNative);  // `isNative`: the store's own review was asked for
    void OnCancelClick();                         // the window was closed without a rating

    bool IsNativeShowsLimitReached() const;
    bool IsCurrentVersionRated() const;
    bool IsIntervalToShowPassed() const;
    bool IsSessionIntervalReached() const;

    void ReloadData(player::PlayerData& newData) override;
    void Clear() override;
    void Init() override;
    void Dispose() override { Clear(); }

private:
    InstanceOf<RateUsController> _instance{this};
    player::PlayerData* _document = nullptr;
    std::string _windowToOpen;
    library::Row<RateUsWindowLibItem> _suitableItem, _lastSuitableItem;
    Subscription _levels;
};

}  // namespace game::meta
