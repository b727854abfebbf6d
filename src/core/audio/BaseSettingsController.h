#pragma once
#include "base/Event.h"

namespace core {

// The switches of this device that audio follows.
class BaseSettingsController {
public:
    virtual ~BaseSettingsController() = default;
    virtual bool IsMusicEnabled() const = 0;
    virtual void SetMusicEnabled(bool enabled) = 0;
    virtual bool IsSoundsEnabled() const = 0;
    virtual void SetSoundsEnabled(bool enabled) = 0;

    Event<> OnChanged;
    void CallOnChanged() { OnChanged(); }
};

}  // namespace core
